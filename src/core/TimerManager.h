#pragma once
#include "base/Ref.h"
#include <functional>
#include <vector>

// Calls that wait for their time, the earliest first; of those due at the same moment, the youngest first.
class DelayCallBack {
public:
    int Add(float seconds, Tracked* owner, std::function<void()> callback);    // its number, counted from 1
    void Remove(int id);
    void Update();                  // runs what is due. One that throws leaves the others for the next time

private:
    struct ActionEvent {
        int ID;
        double TimeStamp;           // real time at which it is due
        bool hasOwner;
        Ref<Tracked> owner;
        std::function<void()> Handler;
    };
    std::vector<ActionEvent> _actions;    // latest first
    int _counter = 0;
};

// Calls somebody back after so many real seconds, whatever becomes of the scenes, and also while the game is paused.
// A call is forgotten with its owner; without one it always comes.
struct TimerManager {
    static int SetupInvoke(float seconds, Tracked* owner, std::function<void()> callback);
    static void CancelInvoke(int id);
};
