#pragma once
#include "battle/run/KeptInRun.h"
#include "scene/SceneObject.h"

class Cell;
class SpriteRenderer;

// Lets a bouncer earn: every few balls that pass it in a wave it pays as many coins as its merge level.
class BounceShape : public Component, public KeptInRun {
public:
    static void Describe(Description& shape);
    void Keep(RunRecord& run) override { run.Fields<&BounceShape::_currentRequiredFillToGetCoin>(*this); }
    void OnLevelChange(int level);  // wired to the merge level
    int BouncerFillCount() const { return _currentRequiredFillToGetCoin; }
    int CoinCount() const { return _currentLevel; }
    SpriteRenderer* VisualSprite() const { return _visualSprite; }
    class MergableItem* MergableItem() const { return _mergableItem; }

private:
    void OnWake() override;
    void OnStart() override;
    void OnPlaceOnCell(Cell& cell);
    void OnPassthrough();
    void OnWaveStart() { Restart(0); }
    void OnWaveEnd() { Restart(1); }
    void Restart(float shownFill);
    void ShowFill(float share);
    void SetVisual(int level);

    Ref<class PlacableItem> _placableItem;
    Ref<class MergableItem> _mergableItem;
    Ref<class TierData> _tierData;
    Ref<SpriteRenderer> _visualSprite, _fillSprite;
    Ref<class Label> _levelText;  // coins fly from it
    Ref<Cell> _myCell;
    int _currentBounceCount = 0;  // since it last paid
    int _currentLevel = 1;
    int _currentRequiredFillToGetCoin = 0;  // grows with each payment, up to a limit
};
