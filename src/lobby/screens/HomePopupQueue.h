#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

// What the lobby has to tell a player who comes home, strictly one thing after another. Play waits until it is through.
class HomePopupQueue : public SingletonNonpersistent<HomePopupQueue> {
public:
    // A step calls what it is given when it is done, on every path. A second call counts for nothing.
    using Step = Callback<Callback<>>;

    void StartLobbyQueue(Step firstStep = {});  // does nothing while it runs
    void Enqueue(Step step);
    bool IsQueueRunning() const { return _isRunning || _isProcessing; }
    static bool HasPendingGuide();

    Event<> OnQueueFinished;

private:
    void EnqueueOwn(void (HomePopupQueue::*step)(Callback<>));
    void TryProcessNext();
    void OnStepComplete(int stepNumber);

    void LetBoxBeOpened(Callback<> onComplete);
    Routine WaitForBox(Callback<> onComplete);
    void ShowDailyLogin(Callback<> onComplete);
    void ShowFeatureUnlocks(Callback<> onComplete);
    void ShowUnitUnlocks(Callback<> onComplete);
    void ShowCommanderUnlocks(Callback<> onComplete);
    void ShowGuide(Callback<> onComplete);
    Routine WaitForGuides(Callback<> onComplete);
    void ShowStarterPack(Callback<> onComplete);
    void ShowPackagePopups(Callback<> onComplete);
    void ShowVipOfferAd(Callback<> onComplete);

    std::vector<Step> _queue;
    bool _isRunning = false, _isProcessing = false;
    int _stepNumber = 0;  // of the open step; what an earlier one still calls comes too late
};
