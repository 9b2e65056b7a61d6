#pragma once
#include "assets/Content.h"
#include "tween/Curve.h"

// A line that a designer draws, as a file of its own.
class XYCurve : public Asset {
public:
    static void Describe(Description& curve);
    float GetYFromX(float x) const { return _xyCurve.At(x); }
    int GetXMax() const;  // of its last point, rounded up
    float GetYMax() const { return GetYFromX(static_cast<float>(GetXMax())); }
    float GetInterpolation(int a, int b, float y) const;  // how far y has come from the value at a to that at b
    void ApplyCurveToList();                              // its values at 1, 2 and so on, the last one twice

    std::vector<float> xyList;

private:
    KeyedCurve _xyCurve;
};

// Levels and progress, read from a curve that gives the experience at which each level begins.
class XpVisualizer {
public:
    explicit XpVisualizer(XYCurve& levelXpCurve) : _levelXpCurve(levelXpCurve) {}

    void SetXp(float xp);
    int GetPreviousLevel(float xp) {
        Update(xp);
        return _currentLevel > 0 ? _currentLevel - 1 : 0;
    }
    int GetCurrentLevel(float xp) {
        Update(xp);
        return _currentLevel;
    }
    int GetNextLevel(float xp) {
        Update(xp);
        return _currentLevel + 1;
    }
    float GetCurrentLevelXp(float xp) { return _levelXpCurve->GetYFromX(static_cast<float>(GetCurrentLevel(xp))); }
    float GetNextLevelXp(float xp) { return _levelXpCurve->GetYFromX(static_cast<float>(GetNextLevel(xp))); }
    float GetProgress(float xp) {
        Update(xp);
        return _levelXpCurve->GetInterpolation(_currentLevel, _currentLevel + 1, _xp);
    }
    float GetMaxXp() const { return _levelXpCurve->GetYMax(); }

private:
    void Update(float xp) {
        if (xp != _xp) SetXp(xp);
    }
    Ref<XYCurve> _levelXpCurve;
    float _xp = -1;
    int _currentLevel = 0;
};
