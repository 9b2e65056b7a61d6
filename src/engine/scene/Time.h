#pragma once

// The game's clocks. They move only when World::Frame is called, so tests hold them in their hands.
class Time {
public:
    static double Game() { return _game; }  // stands still at scale 0
    static double Real() { return _real; }  // since the start; never scaled
    static double Utc() { return _utc; }    // seconds since 1970 by the device's clock, which may jump
    static void SetUtc(double seconds) { _utc = seconds; }
    static void Skip(double seconds) { _real += seconds; }  // the device slept: clocks go on, nothing has moved
    static float Step() { return _step; }                   // game seconds of this frame, or of this fixed step
    static float RealStep() { return _realStep; }           // real seconds of this frame
    static long long Frame() { return _frame; }
    static long long FixedSteps() { return _fixedSteps; }                      // done so far
    static bool IsFixedStep() { return _isFixedStep; }                         // one runs at the moment
    static bool HasCome(double due, double now) { return now + 1e-6 >= due; }  // what is due but for rounding is due

    static float Scale() { return _scale; }
    static float FixedStep() { return _fixedStep; }  // in game seconds
    static void SetScale(float scale) { _scale = scale; }
    static void SetFixedStep(float seconds) { _fixedStep = seconds; }

private:
    friend class World;
    static inline double _game = 0, _real = 0, _utc = 0;
    static inline float _step = 0, _realStep = 0, _scale = 1, _fixedStep = 0.02f;
    static inline long long _frame = 0, _fixedSteps = 0;
    static inline bool _isFixedStep = false;
};

enum class Clock { Game, Real };
enum class Phase { Frame, FixedStep, FrameEnd };  // where in a frame routines go on; tweens only in the first two
