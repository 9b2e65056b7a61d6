#pragma once
#include "toolkit/Singletons.h"

class Cell;
class PlacableItem;

// The hand and the sentence with which a board is taught. While it shows a drag, no other one is possible.
class DragGuide : public SingletonNonpersistent<DragGuide> {
public:
    static void Describe(Description& guide);

    // Until the offered piece stands there, or has gone into the one that does. Afterwards no piece can be lifted.
    Routine ShowDragDropItemOnCellTut(PlacableItem* piece, Cell* cell);
    void PointAt(const SceneObject& button);
    void Say(std::string_view textKey);
    void SayAboveSpotlight(std::string_view textKey);
    void Hide();  // hand and sentence; a drag that it shows is called off

    PlacableItem* TargetItem() const { return _targetItem; }  // of the drag that it shows
    Cell* TargetCell() const { return _targetCell; }

private:
    Routine ShowDrag();
    void Unmark();
    Routine MoveHand();
    bool IsWaitingForFinger() const;

    Ref<class TutorialHand> _tutorialHand;
    Ref<SceneObject> _bubble;
    Ref<class Label> _sentence;
    Ref<class Signal> _saySFX;
    float _glideSeconds = 1.5f;

    Ref<PlacableItem> _targetItem;
    Ref<Cell> _targetCell;
    Routine _drag;
};
