#pragma once

class Rectangle;

// The heap of coins that grows with each cycle of the idle board, and the gold that a claim would pay.
class OfflineGoldShowRoot : public Component {
public:
    static void Describe(Description& heap);

    void UpdateGoldCount(int stage);  // the run's cycles so far
    void UpdateGoldText() const;
    void Clear();

private:
    Vector RandomPointInside() const;
    void SpawnOneUI(Vector end) const;

    Ref<Rectangle> _goldShowRoot;
    Template<Rectangle> _goldItem;
    Ref<class Label> _goldSpawnText;
    Ref<class Signal> _coinSfx;
    int _showCountEveryStage = 3;
    bool useThrowAnimation = false;  // from the area's middle; otherwise they pop up where they lie
    float popupDuration = 0.35f, throwDuration = 0.45f;
    float throwArcHeight = 80;
    Vector popupScaleRange{0.6f, 1.1f}, randomDelayRange{0, 0.12f}, randomRotateRange{-20, 20};

    int _showStage = 0;
};
