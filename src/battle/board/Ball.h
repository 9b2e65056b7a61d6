#pragma once
#include "config/level/Direction.h"
#include "scene/SceneObject.h"

// Charges the towers it passes. It hops from cell to cell, is turned by the pieces it meets, and rides the ring of
// pipes back to the entry pipe, where its next lap begins.
class Ball : public Component {
public:
    static void Describe(Description& ball);

    void Initialize(class GridManager& gridManager, class Cell& startingCell);
    void StartMove();
    void StopMovement();
    float GetFillAmount() const;  // how much it charges a tower
    int BounceValue() const { return _ballBounceValue; }
    float CurrentSpeed() const { return _currentSpeed; }

    Ref<class GridManager> GridManager;
    Ref<class Cell> CurrentCell, TargetCell;
    Direction MyDirection = Direction::Down;

private:
    void Move();
    float SpeedOfHop() const;
    Vector EndOfHop();
    void Arrive(Direction bounceDirection);
    void Turn(Direction bounceDirection);
    void SetBounceValue(int value);

    int _ballBounceValue = 0;  // its power, earned from pieces and lost in the ring
    float _currentSpeed = 1;   // units a second
    int _launchSpeedBoostCellCount = 2;
    float _launchSpeedMultiplier = 3;
    int _launchBoostRemainingCells = 0;
    int _moveCount = 0;                                     // hops of this lap before the ring
    bool _isReturn = false;                                 // the lap has reached the ring
    std::vector<Ref<class TrailRenderer>> _trailParticles;  // by bounce value
    Ref<class ParticleEffect> _spawnVfx;
    Tween _hop, _punch;
};
