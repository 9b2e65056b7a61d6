#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class ExpOrbLobbyItem;

// The row of the day's boxes. When the player comes home his orbs are poured into them; when all are open it tells him
// how long it is until there are new ones.
class ExperienceOrbInLobby : public SingletonNonpersistent<ExperienceOrbInLobby> {
public:
    static void Describe(Description& row);
    void Init();
    void ExpOrbBoxAnimation(Callback<> onComplete = {});  // pours, after a moment
    void Pour();                                          // at once
    float GetLastOrbStartDelay(int count) const;          // seconds until the last of so many sets off
    ExpOrbLobbyItem* FindFullBox() const;
    void OnCountdownEnd();

private:
    void OnWake() override;
    void OnExpAdd() { ExpOrbBoxAnimation(); }
    void Refresh();
    float FlyOrb(ExpOrbLobbyItem& box, float delay);  // answers when it arrives

    Ref<class CanvasGroup> canvasGroup;
    Ref<class Rows> boxSpawnPoint;
    Ref<SceneObject> _shelf, timeLeftRoot, expSpawnPoint;
    Ref<class Countdown> timeLeft;
    Template<class Image> expOrb;
    Ref<Signal> orbCollectSignal;
    // Real seconds, and pixels.
    float _expOrbStartDelay = 1.5f;
    float _spawnPopDuration = 0.18f, _spawnPopScale = 1.1f, _spawnPopFromScale = 0.5f, _spawnRadius = 120;
    float _holdDelay = 0.1f, _flyDuration = 0.15f, _orbInterval = 0.08f;

    Tween _startDelay;
    std::vector<Callback<>> _waiting;  // for the next pouring to be over
};
