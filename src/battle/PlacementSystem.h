#pragma once
#include "base/Name.h"
#include "base/Vector.h"
#include "toolkit/Singletons.h"

enum class GameState;

// Lets the finger tap pieces, and drag them while the shop is open or the idle board is arranged: onto a free cell,
// into an equal piece, in exchange for another one, or into the recycle bin. What can't stay where it was dropped
// shakes its head and flies back.
class PlacementSystem : public SingletonNonpersistent<PlacementSystem> {
public:
    static void Describe(Description& system);

    void SetInputState(bool state);  // whether touches count at all; a piece in the air goes back when they don't
    void UpdateDragEnabled(bool isEnabled);                      // in a battle it follows the phases by itself
    void AllowOnly(class PlacableItem* item, class Cell* cell);  // a lesson's one drag; or none at all
    void AllowAll() { _onlyDrag.reset(); }
    class PlacableItem* DraggedItem() const { return _isDragging ? _currentPlacableItem.Get() : nullptr; }
    Vector GetTouchPoint(float offset) const;  // in the world, so much above the finger
    void SetOverlayState(bool state);          // the board behind a dragged piece is dimmed
    void PlacePlacableItem(class PlacableItem& item, class Cell& cell);
    void MergePlacableItem(class MergableItem& existingItem, class PlacableItem& draggingItem);

    Event<class PlacableItem&> OnTapPlacableItemEvent;
    Event<class PlacableItem&> OnSelectPlacableItemEvent;    // a drag began
    Event<class PlacableItem&> OnUnSelectPlacableItemEvent;  // a drag ended; what becomes of the piece is still open

private:
    struct AllowedDrag {
        Ref<class PlacableItem> item;
        Ref<class Cell> cell;
    };

    void OnStart() override;
    void OnFrame() override;
    void OnGameStateChange(GameState state);
    void OnGameEnd();
    void OnGamePaused(bool isPaused);
    void OnPopUpPanelHide();

    void Press();
    float DragOffset() const;                // of a dragged piece: a mouse hides nothing
    class Cell* CellAt(float offset) const;  // so much above the finger
    void Drag();
    void FollowFinger();
    void FindTarget();
    void Highlight(class Cell* cell);
    bool IsInRecycleBin() const;
    void Release();
    void Drop(class PlacableItem& item);
    void Swap(class PlacableItem& item, class CellBlock& other, class Cell& cell);
    void Refuse(class PlacableItem& item);
    static void Explain(SceneObject& refuser, const std::string& hint);
    void FlyBack(class PlacableItem& item);
    void CancelDrag();
    void Settle(class PlacableItem& item, std::function<void(class PlacableItem&)> place);

    const Name _placableLayer = "Placable", _cellLayer = "Cell", _recycleBinLayer = "RecycleBin";
    Ref<class SpriteRenderer> _overlay;
    Ref<class Signal> _touchSFX, _liftSFX;
    float _dragOffset = 1;          // units above the finger, so that it doesn't hide the piece
    float _minDragDistance = 0.1f;  // before that it may become a tap; a share of the screen

    bool _hasControl = true, _hasDragControl = false;
    bool _isDragging = false;
    std::optional<AllowedDrag> _onlyDrag;
    Vector _touchStartPoint;  // share of the screen
    Ref<class PlacableItem> _currentPlacableItem;
    Ref<class Cell> _highlightedCell;
    Ref<class PlacableItem> purchasePlaceableItem;  // waits until the player has bought gems
};
