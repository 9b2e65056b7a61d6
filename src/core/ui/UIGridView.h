#pragma once
#include "ui/Widgets.h"
#include <deque>

// What a grid shows. The view shows an item once the routine that fills its cell is over.
class UIGridViewController {
public:
    virtual ~UIGridViewController() = default;
    virtual const TemplateFile& GetItemPrefab() const = 0;
    virtual int GetItemCount() const = 0;
    virtual Routine OnItemShown(SceneObject& cell, int index) = 0;
};

// A long list of equal cells. Only those near the visible part exist; they are used again as others scroll into view.
class UIGridView : public ScrollView {
public:
    static void Describe(Description& grid);

    enum class Axis { Horizontal, Vertical };         // along which a line of cells runs; the view scrolls across it
    enum class ItemAdpter { FixedSize, FixedCount };  // of the cells, or of the cells in a line

    template <class T> void SetController(T& controller) { SetController(controller, controller); }  // a component
    void ReloadContent(bool resetPosition);  // after its data changed, or when its screen opens
    void DestroyAllItems();
    bool IsStickBottom() const { return Position().y <= 0 || IsShort(); }
    bool IsStickTop() const { return Position().y >= 1 || IsShort(); }
    Vector ItemSize() const { return _itemSize; }
    SceneObject* ItemAt(int index) const;  // while it has a cell

    WiredEvent<> OnScrollToBottom;
    void OnDragBegin(Vector place) override;

private:
    using Part = float Vector::*;
    void OnWake() override;
    void OnDisable() override;
    void OnLateFrame() override;

    void SetController(UIGridViewController& controller, Tracked& owner);
    void CalculateLayout();
    void UpdateItems(bool isForced);
    int CenterLine() const;
    int NextMissing() const;
    Routine LoadItems();
    SceneObject& TakeCell(int index);
    Vector PlaceOf(int index) const;
    void ReturnItems(int keepFrom, int keepTo);
    void CheckToBottom();
    bool IsShort() const { return content->Size().y < viewport->Size().y; }
    Part Along() const { return _startAxis == Axis::Horizontal ? &Vector::x : &Vector::y; }
    Part Across() const { return _startAxis == Axis::Horizontal ? &Vector::y : &Vector::x; }

    ItemAdpter _itemAdapter = ItemAdpter::FixedSize;
    Axis _startAxis = Axis::Horizontal;
    int _constraintCount = 1;  // cells in a line
    bool _flipY = false;       // grows upward from the bottom
    Vector _itemSize{50, 50}, _spacing;
    Area _padding;
    float _diffDistanceToBottom = 10;  // from the end, in which it counts as reached

    Ref<Tracked> _owner;
    UIGridViewController* _controller = nullptr;  // as long as its owner lives
    std::vector<Ref<SceneObject>> _visibleItems;  // one place for each item
    std::deque<Ref<SceneObject>> _itemQueue;      // cells that show none
    int _centerLineIndex = -1, _startIndex = 0, _endIndex = -1;
    Routine _loading;
    Vector _lastContentSize, _lastScroll;
    bool _checkToBottom = false;  // the end has not been told of since the last drag or change
};
