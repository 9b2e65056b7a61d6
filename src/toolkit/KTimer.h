#pragma once
#include "toolkit/Singletons.h"

// A gameplay timer on game time, a field of whoever needs it:
//     KTimer _frozen{*this};
//     _frozen.Finished.Add<&Enemy::Unfreeze>(this);
//     _frozen.Start(2);
// One that is stopped still elapses in the next frame, and its handlers must expect that.
class KTimer : public Tracked {
public:
    explicit KTimer(Tracked& owner) : _owner(owner) {}  // it ends silently with its owner
    ~KTimer() override;

    void Start() { Start(WaitTime); }  // while it runs: only resets its time
    void Start(float waitTime);
    void Pause();
    void UnPause();
    void Stop(bool invokeFinished);
    float TimeLeft() const;
    bool IsFinished() const { return TimeLeft() <= 0; }

    Event<> Finished;
    bool IsOneShot = true;  // otherwise it restarts itself
    float WaitTime = 1;     // seconds

private:
    friend class KTimerManager;
    void SetTimeLeft(float seconds);

    Ref<Tracked> _owner;
    int _place = -1;      // among the running ones; -1: it doesn't run
    float _timeLeft = 0;  // only while it rests or is paused
    bool _isPaused = false;
};

// Moves all running timers on, once a frame.
class KTimerManager : public SingletonPersistent<KTimerManager> {
private:
    friend class KTimer;
    void OnFrame() override;
    void OnDestroy() override;
    static void Register(KTimer& timer);
    static void Release(KTimer& timer);
    static void DropEmptyPlaces();

    // In the order in which they were started.
    static inline std::vector<float> _timesLeft;  // endless for those that are paused or gone
    static inline std::vector<KTimer*> _timers;   // none: an empty place
    static inline size_t _emptyPlaces = 0;
    std::vector<Ref<KTimer>> _finished;  // in this frame
};
