#pragma once
#include "toolkit/Callback.h"

// Calls that wait for their time, the earliest first; of those due at the same moment, the youngest first.
class DelayCallBack {
public:
    int Add(float seconds, Callback<> callback);  // its number, counted from 1
    void Remove(int id);
    void Update();  // runs what is due. One that throws leaves the others for the next time

private:
    struct ActionEvent {
        int ID;
        double TimeStamp;  // real time at which it is due
        Callback<> Handler;
    };
    std::vector<ActionEvent> _actions;  // latest first
    int _counter = 0;
};

// Calls somebody back after so many real seconds, also while the game is paused.
struct TimerManager {
    static int SetupInvoke(float seconds, Callback<> callback);
    static void CancelInvoke(int id);
    static DelayCallBack& NewDelayCallback();  // a list with numbers of its own, run after those before it
};
