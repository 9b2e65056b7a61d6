#pragma once
#include "base/Mention.h"
#include "config/RewardCells.h"
#include "scene/SceneObject.h"

class Image;
class Label;
class Rows;
class Sprite;
class UnitData;

// A stage on the chapter's track, with the way to the next one. The last way ends at the boss, who is the last stage.
class UIAreaItem : public Component {
public:
    static void Describe(Description& item);
    void SetInfo(int index, int currentIndex, bool isLast);
    void SetBoss(Sprite* boss);

    Ref<class Button> areaRewardInfoButton, BossRewardInfoButton;  // only while there are no chapter boxes

private:
    Ref<Image> _bgImage, _progressBar, _bossPortrait;
    std::vector<Ref<Sprite>> _bgImageSprite;  // reached, ahead
    Ref<Sprite> _currentSprite;
    Ref<Label> _indexText;
    Ref<SceneObject> _uiEffect, _bossIcon, _bossUiEffect;
};

// What the next stage pays.
class UiStageRewardInfoPanel : public Component {
public:
    static void Describe(Description& panel);
    void InIt(const class LevelData& currentLevelData);
    void Show();

private:
    Ref<class Popup> _popup;
    Ref<Rows> _rewardHolder;
    std::vector<RewardInfo> _rewards;
};

// A tower that this chapter brings. It fills with colour as the player comes nearer.
class UINextUnlockingTowerItem : public Component {
public:
    static void Describe(Description& item);
    void Setup(UnitData& unitData, float unlockValue);
    void OnClick();

private:
    Ref<Image> _icon, _slider;
    Ref<UnitData> _unitData;
};

// The towers that this chapter's enemies resist and those they fear, once the campaign repeats.
class UIChapterResistWeakPanel : public Component {
public:
    static void Describe(Description& panel);

private:
    void OnStart() override;
    Ref<Rows> ResistHolder, WeaknessHolder;
};

// The lobby's home page: the chapter that lies ahead, its boss, and how far the player has come in it.
class UIBattleTab : public Component {
public:
    static void Describe(Description& tab);
    void ChangeWallState(bool state);

private:
    void OnStart() override { SetupChapterInfo(); }
    void SetupChapterInfo();
    void NewSetupAreaUI();
    void InItTowerInfo();

    Ref<Label> _chapterText, _nameText, _areaText;
    std::vector<TextName> _chapterNames;  // by chapter
    Ref<Image> _bossHolder;
    Ref<Rows> _areaItemList, _nextUnlockingTowers;
    Ref<SceneObject> _nextUnlockingTowerHolder;
    Ref<SceneObject> wall;  // none where it is painted into the backdrop
    Ref<UiStageRewardInfoPanel> uiStageRewardInfoPanel;
};
