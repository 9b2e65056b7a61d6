#pragma once
#include "config/level/Direction.h"
#include "toolkit/Singletons.h"

// One step of the lap that a ball will take.
struct BallPathInfo {
    Ref<class Cell> BallCell;
    Direction BallDirection;  // in which it comes into the cell
    float MoveTime;           // seconds
    float TotalMoveTime;      // up to and with this step
    int BounceValue;
};

// Knows what the board is worth without waiting for balls: it walks one lap in thought, asks each tower what it makes
// of that, and shows the damage per second. While the shop is open it also draws the road of the balls.
class DPSManager : public SingletonNonpersistent<DPSManager> {
public:
    static void Describe(Description& manager);

    void OnGridUpdate();
    void ShowRoad(bool isShown);
    std::vector<BallPathInfo> BallPathInfoList;
    float TotalDPS = 0;  // damage a second; on the offline board gold a minute
    Event<float> OnDPSChangeEvent;

private:
    void OnStart() override;
    void CalculateBallPathInfo();
    void AddToBallInfoList(class Cell& cell, Direction direction, int bounceValue);
    float LoopsPerSecond() const;
    void CalculateTotalDPS();
    void CalculateOfflineRate();
    void Show(float total, const char* unit);
    void MoveReadout(Vector position, Vector scale, Curve curve);

    void CalculateBallPathVisual();
    Routine GrowPath();
    Routine HidePath();

    int _activeBounceCount = 0;  // levels of the bouncers on the road
    float _offlineRewardR = 0;
    Tween _delayedDPSCalculation;

    Ref<SceneObject> _dpsHolder;
    Ref<class Label> _dpsText;
    Vector _dpsShopPosition, _dpsShopScale{1, 1, 1}, _intialDPSPosition, _initialDPSScale;

    Ref<class RoadLine> _pathLineRend;
    float _pathVisualSpeed = 5;  // units a second by which it grows and shrinks
    Routine _pathAnimation;
};
