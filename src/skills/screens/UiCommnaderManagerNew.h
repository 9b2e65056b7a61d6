#pragma once
#include "toolkit/Singletons.h"

class CommanderData;
class Image;
class Label;
class UiAlertTracker;
enum class TabType;

// One commander on the lobby's page: who he is, and how near his next level. A tap opens his panel.
class UiCommanderCardInfoNew : public Component {
public:
    static void Describe(Description& card);
    void InIt(::CommanderData& data);
    void RefreshCardState();
    void OnClickSelf();

private:
    Ref<Label> levelNoText, commanderNameText, unlockInfoText, _descriptionText;
    Ref<Image> commanderIcon, commanderFrame, commanderBg;
    Ref<SceneObject> lockRoot, unlockRoot, selectedRoot;
    Ref<UiAlertTracker> upAlertTracker;
    Ref<class CommanderProgress> _progress;
    Ref<::CommanderData> _commanderData;
};

// The commanders' page of the tower tab, and the red dots that lead there. It also sees to it that the first commander
// comes as soon as he may, and that no locked one is selected.
class UiCommnaderManagerNew : public SingletonNonpersistent<UiCommnaderManagerNew> {
public:
    static void Describe(Description& page);
    static int GetSelectedCommanderId();            // -1: none
    class Rectangle* GetGirlCardTransform() const;  // the second card, for the tutorial

private:
    void OnStart() override;
    void OnTabSelected(TabType tab);
    static void UnlockFirstCommander();
    void InItCommanderInfoCards();
    void Refresh();
    void CheckForAlert();

    Ref<UiAlertTracker> alertTracker;     // on the tab's button, while another tab is open
    Ref<UiAlertTracker> alertTrackerBtn;  // on the switch to this page
    Ref<Label> _storageCountText;
    Ref<class Rows> cardsHolder;
    bool _isTabActive = false;
};
