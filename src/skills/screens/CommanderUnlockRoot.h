#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class CommanderData;

// Unlocks the commanders whose time has come and presents them, one after the other. The device remembers whom the
// player has welcomed; a presentation that was cut short comes again.
class CommanderUnlockRoot : public SingletonNonpersistent<CommanderUnlockRoot> {
public:
    static void Describe(Description& overlay);
    Routine Initialize(Callback<> onComplete);                                                   // finds them by itself
    void InitializeByCommanderIds(const std::vector<int>& commanderIds, Callback<> onComplete);  // also known ones
    void Hide();                                                                                 // he is welcomed

    static std::string GetCommanderAnnouncementShownKey(int commanderId);
    static bool IsCommanderAnnouncementShown(int commanderId);

private:
    static void MarkCommanderAnnouncementShown(int commanderId);
    static void BackfillPastCommanderAnnouncements();
    static CommanderData* GetUnlockCommander();
    CommanderData* GetUnlockCommanderFromQueue();
    void ShowNextUnlockCommander();
    void SetContentShown(bool isShown);
    Routine Show();
    void ShowCommanderContent();
    void CompleteFlow();

    Ref<class CanvasGroup> holder;
    Ref<SceneObject> collectButton;
    Ref<class Label> commanderText, _nameText;
    Ref<class CommanderFigure> _skeletonData;
    float _figureScale = 1;
    Ref<Signal> _showSFX;

    Callback<> _onComplete;
    Ref<CommanderData> _commanderData;                    // who is presented
    std::optional<std::vector<int>> _queuedCommanderIds;  // none while it finds them by itself
    Routine _show;
};
