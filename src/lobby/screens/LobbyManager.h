#pragma once
#include "toolkit/Singletons.h"

// The lobby. It brings its screens up, starts the announcements, and is the way from one screen to another.
class LobbyManager : public SingletonNonpersistent<LobbyManager> {
public:
    static void Describe(Description& lobby);

    void InitLobbyFlow();
    bool IsBusy() const;  // it is announcing or teaching something: whatever else wants the screen waits
    // Off: none of the lobby's canvases hears a touch. The last call counts; whoever switches off switches on again.
    void ToggleAllGraphicRaycasts(bool state);

    Ref<class UIBattleTab> UIBattleTab;
    Ref<class DailyLoginRewardManager> DailyLoginRewardManager;
    Ref<class FeatureUnlockManager> FeatureUnlockManager;
    Ref<class UiLevelUpManager> UiLevelUpManager;
    Ref<class StarterOfferPackPanel> StarterOfferPackPanel;
    Ref<class VIPUserOfferPackMenu> VIPUserOfferPackMenu;

private:
    void OnWake() override;
    void OnStart() override;
    void GetAllGraphicRaycasts();

    std::vector<Ref<class Canvas>> allGraphicRaycasters;
};
