#pragma once
#include "config/Mentions.h"
#include "config/level/PredefinedCellblockInfo.h"
#include "scene/SceneObject.h"

// A piece of the board: pipe, bouncer, tower or obstacle. It tells a ball in its cell where to go next.
class CellBlock : public Component {
public:
    static void Describe(Description& block);

    virtual void OnSelect();    // the player lifts it
    virtual void OnUnselect();  // and lets it go
    virtual void OnPlaceOnCell(class Cell& cell);
    virtual void OnBounceBall(class Ball& ball);  // a ball is leaving its cell
    virtual void OnGetMerged();                   // into another piece
    void GiveWay();                               // under the finger
    void OnPurchase();
    void SetColor(const std::string& colorString, float duration);
    void SetColliderState(bool state);

    virtual const class UniqueKey* UniqueKey() const { return _uniqueKey; }  // its kind
    bool CanBallEnter(Direction ballDirection) const;
    bool FacesBall(Direction ballDirection) const;  // as a bouncer whose slope looks against the ball
    Vector Middle() const;                          // where balls pass a pipe
    Direction GetBounceDirectionFromNeighborCell(const class Cell* neighborCell) const;
    bool IsBouncer() const { return blockType == BlockType::Bouncer; }
    bool IsPipe() const { return blockType == BlockType::Pipe; }

    Event<> OnSelectEvent, OnUnSelectEvent, OnPurchaseEvent, OnMergeEvent;
    Event<class Cell&> OnPrePlaceEvent, OnPlaceEvent;
    Event<CellBlock&> OnDestroyEvent;

    BlockType blockType = BlockType::Other;
    Ref<class Cell> MyCell;
    Ref<class MergableItem> MergableItem;  // only on pieces that merge
    // Where a ball leaves that came from the neighbour on each side (up, right, down, left); None lets it go on.
    std::vector<Direction> BounceDirection{4, Direction::None};
    Direction ReferenceDirection = Direction::None;  // a bouncer's diagonal
    Direction FlowDirection = Direction::None;       // taken by balls that the table does not turn
    bool IsPurchased = false;                        // it belongs to the player
    TextName Hint;                                   // what it does to balls

protected:
    void OnDestroy() override { OnDestroyEvent.Raise(*this); }
    Ref<class UniqueKey> _uniqueKey;
    Ref<SceneObject> _visualHolder;
    Ref<class ParticleEffect> _hitVFX;

private:
    void ShowHit() const;
    void SetSortingOrder(int order) const;

    Ref<SceneObject> _bend;  // the middle of a pipe that is bent
    Ref<class Signal> _hitSfx;
    Ref<class SpriteRenderer> _hitFlash;  // laid over the piece for a moment
};
