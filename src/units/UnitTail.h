#pragma once
#include "config/level/Direction.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"

// Reaches from a unit into a neighbouring cell and feels the balls there. Where no ball could ever count it is drawn
// back.
class UnitTail : public Component {
public:
    static void Describe(Description& tail);

    void SetDirection(Direction direction);
    void SetTailSprite(Sprite* sprite);
    void OnPlaceOnCell(class Cell& cell);  // wired to the piece
    void UpdateTailExtendState();
    bool CanTriggerWithCell(const Cell& cell) const;
    void SetExtendedState(bool state);
    void OnPassthrough(class Ball& ball);  // a ball has come into its cell
    void TriggerTail(Ball& ball);
    void Freeze();
    void Unfreeze();

    Ref<class PlacableItem> PlacableItem;  // of an unsold unit no tail counts
    Ref<Cell> MyCell, TailCell;
    bool IsExtended = false;
    Direction TailDirection = Direction::None;
    Event<Ball&> OnPassthroughEvent;  // it counts

private:
    void OnWake() override;
    bool DoesCount(const Ball& ball) const;

    Ref<SceneObject> _tailPivot;  // turned and punched
    Ref<SceneObject> _center;     // moved in and out
    Ref<SpriteRenderer> _tailSprite;
    Ref<Signal> _audioTrigger;
    Ref<ParticleEffect> _triggerVfx;
    bool _canTriggerWithBall = false, _isFrozen = false;
};
