#pragma once
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class Button;
class CommanderData;
class Image;
class Label;
class Sprite;

// The cards that the player has of a commander, against those that his next level needs.
class CommanderProgress : public Component {
public:
    static void Describe(Description& progress);
    void Show(const CommanderData& commander);

private:
    Ref<Image> fragmentsIcon;
    Ref<Label> fragmentsCountText;
    Ref<class Bar> fragmentsProgressImage;
};

// One step of a commander's ability, in his panel.
class UiCommanderAbilityItem : public Component {
public:
    static void Describe(Description& row);
    void Init(int unlockLevel, const std::string& description, bool isLocked);

private:
    Ref<Image> bg;
    Ref<SceneObject> lockObject;
    std::vector<Ref<Sprite>> bgSprites;  // unlocked, locked
    Ref<Label> _attributeInfo, _levelText;
};

// All about one commander, and where the player raises his level or takes him into battle. Real time.
class UiCommanderAbilityPanel : public SingletonNonpersistent<UiCommanderAbilityPanel> {
public:
    static void Describe(Description& panel);
    void ShowPanel(CommanderData& commanderData);
    void HidePanel();
    void OnClickSelected();
    void OnClickUpgrade();

    Ref<Button> selectedBtn;

private:
    void OnStart() override;
    void Refresh();
    void UpdateAttributes();
    void InItAscendState();
    void UpdateSelectedBtn();
    void OnUpgrade();

    Ref<class CanvasGroup> canvasGroup;
    Ref<SceneObject> panelHolder;
    Ref<Image> commanderImage, _frame, _window;
    Ref<Label> commanderName, commanderLevel, commanderDescription, lockText, upgradeNeedGold;
    Ref<CommanderProgress> commanderProgress;
    Ref<class Rows> _attributeList;
    Ref<SceneObject> selectedRoot, selectRoot, upgradeBtn, maxLevelRoot, lockRoot, unlockRoot;
    Ref<Image> upgradeBtnImage, upgradeNeedResourceIcon, arrowImage;
    Ref<class Shine> _upgradeShine;
    Ref<Signal> _openAudio, _closeAudio, _upgradeAudio;
    Colour _shortColour;  // of a price that can't be paid

    Ref<CommanderData> _commanderData;  // while it is open
};
