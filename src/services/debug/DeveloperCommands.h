#pragma once
#include "core/Singletons.h"

// The developer commands that concern the whole game: where the player stands, what is saved, and what is shown.
class DeveloperCommands : public Singleton<DeveloperCommands> {
public:
    static void Register();
    void DeleteData();
    void SetChapterAndStage();
    void ShowUI(bool isShown);

    static inline int ChapterIndex = 0, Stage = 1;  // the stage counts from 1
    bool IsUIShown = true;
    Event<bool> OnShowUIEvent;
};

// On a canvas that goes when a developer hides the interface, for pictures of the bare game.
class MasterCanvasGroup : public Component {
    void OnWake() override;
    void Show(bool isShown);
};
