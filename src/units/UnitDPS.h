#pragma once
#include "scene/SceneObject.h"

// What a unit would do in a second, as far as the board can tell: shown while the player arranges it.
class UnitDPS : public Component {
public:
    static void Describe(Description& readout);
    float CalculateDPS(float loopsPerSecond);        // one loop is a ball's whole way through the board
    float GetDpsByMergeLevel(int mergeLevel) const;  // for as many loops as last time
    void ShowDps(bool state);                        // only of a unit that is bought
    void ShowDps();
    bool ShouldShowDPS() const;
    float currentDps() const { return _dps; }

private:
    void OnStart() override;
    void OnPurchase() { ShowDps(true); }

    Ref<class UnitCommon> _unitCommon;
    Ref<SceneObject> _dpsHolder;
    Ref<class Label> _dpsText;
    float _dps = 0;
    float _loopsPerSecond = 0;
};
