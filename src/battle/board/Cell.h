#pragma once
#include "config/level/Direction.h"
#include "scene/SceneObject.h"

// One square of the board. Balls pass through it; a piece may stand on it. Each slot of the shop has one, too, without
// neighbours.
class Cell : public Component {
public:
    static void Describe(Description& cell);

    void Initialize(int row, int column);
    void OnPassthrough(class Ball& ball);
    Cell* GetCellInDirection(Direction direction) const;
    void AddPlacalbeItem(class CellBlock& item);
    void RemovePlacalbeItem();
    void JoinRing();                   // balls run here at the speed of the pipes, and no piece may be dropped
    void SetVisualState(bool state);   // of the floor, hidden under pipes
    void ToggleHighlight(bool state);  // a piece hovers over it

    // The unit that stands here deals only a share of its damage, for so many waves.
    void ApplyDamageDebuff(float multiplier, int waveDuration = 1);
    void ClearDamageDebuff();

    Event<class Ball&> OnPassthroughEvent;  // a ball has arrived

    int Row = 0, Column = 0;               // from the top left
    float Speed = 1;                       // a ball's speed is multiplied by this
    std::vector<Ref<Cell>> NeighborCells;  // up, right, down, left; empty beyond the board
    Ref<class CellBlock> CellBlock;
    bool IsPlacable = true;  // the player may drop a piece here
    bool IsOccupied = false;
    bool isBoundingCell = false;  // of the ring or the entry pipe
    bool IsEntryPipe = false;
    bool HasDamageDebuff = false;
    float DamageDebuffMultiplier = 1;  // 0 to 1

private:
    void OnWaveEnd();
    void TellUnit(float multiplier) const;

    Ref<SceneObject> VisualHolder;
    Ref<class SpriteRenderer> _floor;
    Ref<class Sprite> _darkFloor;  // of every second cell
    Ref<SceneObject> _highlght;
    Ref<class ParticleEffect> _attackDebuffParticle;
    int _remainingDebuffWaves = 0;
};
