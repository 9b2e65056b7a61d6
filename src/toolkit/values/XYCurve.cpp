/*
 * Reads levels and progress off a drawn curve, where x is the level and y the experience at which
 * it begins.
 */
#include "toolkit/values/XYCurve.h"

void XYCurve::Describe(Description& curve) { curve.Fields<&XYCurve::_xyCurve>(); }

int XYCurve::GetXMax() const { return _xyCurve.keys.empty() ? 0 : static_cast<int>(std::ceil(_xyCurve.keys.back().x)); }

float XYCurve::GetInterpolation(int a, int b, float y) const {
    if (b >= GetXMax()) return 1;
    if (b == 0) return 0;
    const float from = GetYFromX(static_cast<float>(a));
    return (y - from) / (GetYFromX(static_cast<float>(b)) - from);
}

// A search from where it was before: a lower experience takes back one level at most.
void XpVisualizer::SetXp(float xp) {
    _xp = xp;
    const int top = _levelXpCurve->GetXMax();
    while (_currentLevel < top && _levelXpCurve->GetYFromX(static_cast<float>(_currentLevel)) <= xp) ++_currentLevel;
    // The loop stops at the first level that begins above xp, so the one before it is the current
    // one. If levels 1 and 2 begin at 100 and 300, an xp of 150 stops at 2 and gives 1.
    if (_currentLevel < top) _currentLevel = std::max(_currentLevel - 1, 0);
}

void XYCurve::ApplyCurveToList() {
    xyList.clear();
    for (int x = 1; x <= GetXMax(); ++x) xyList.push_back(GetYFromX(static_cast<float>(x)));
    xyList.push_back(GetYMax());
}
