#pragma once
#include "lobby/screens/tutorials/TutorialActionBase.h"

// The tutorials that lead to something that waits to be collected.

// Opens the first chapter box that is full.
class ChapterBoxTutorial : public TutorialActionBase {
    bool IsFeatureOn() const override;
    Need GetNeed() override;
    Routine Teach() override;
};

// Opens the shop's one free chest.
class ChestOpenTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;
    void OnChestPanelShow(bool shown) { _isPanelOpen = shown; }

    Ref<SceneObject> _shopTabRect;
    Ref<class ChestBoxShopButton> _chestBoxShopButton;
    bool _isPanelOpen = false;
};

// Collects the fund's first reward.
class BasicFundTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    bool IsFeatureOn() const override;
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _battleTab, _fundButton;
    Ref<class FundMenu> _fundMenu;
};

// Shows the way to the idle board, which has a lesson of its own.
class BasicOfflineTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    bool IsFeatureOn() const override;
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _battleTabRect, _offlineButton;
};
