#include "core/ui/UIGridView.h"

void UIGridView::Describe(Description& grid) {
    ScrollView::Describe(grid);
    grid.Fields<&UIGridView::_itemAdapter, &UIGridView::_startAxis, &UIGridView::_constraintCount, &UIGridView::_flipY,
                &UIGridView::_itemSize, &UIGridView::_spacing, &UIGridView::_padding,
                &UIGridView::_diffDistanceToBottom, &UIGridView::OnScrollToBottom>();
}

void UIGridView::OnWake() {
    ScrollView::OnWake();
    const Vector corner{0, _flipY ? 0.f : 1.f};
    content->SetAnchor({corner, corner});
    content->SetPivot(corner);
    content->SetPlace({});
    isHorizontal = _startAxis == Axis::Vertical;
    isVertical = !isHorizontal;
}

void UIGridView::OnDisable() {
    ScrollView::OnDisable();
    _loading.Stop();
}

void UIGridView::SetController(UIGridViewController& controller, Tracked& owner) {
    if (_owner && _controller == &controller) return;
    _controller = &controller;
    _owner = owner;
    DestroyAllItems();
    ReloadContent(false);
}

void UIGridView::DestroyAllItems() {
    ReturnItems(0, -1);
    for (const Ref<SceneObject>& cell : _itemQueue)
        if (cell) Destroy(*cell);
    _itemQueue.clear();
}

void UIGridView::ReloadContent(bool resetPosition) {
    if (!_owner) return;
    CalculateLayout();
    if (resetPosition) SetPosition(isVertical ? Vector{Position().x, 1} : Vector{0, Position().y});
    ReturnItems(0, -1);
    _visibleItems.assign(static_cast<size_t>(_controller->GetItemCount()), {});
    UpdateItems(true);
    for (const Ref<SceneObject>& cell : _itemQueue)
        if (cell) cell->SetActive(false);
}

void UIGridView::CalculateLayout() {
    const Part along = Along(), across = Across();
    const Vector margins{_padding.left + _padding.right, _padding.bottom + _padding.top},
        inner = viewport->Size() - margins;
    const float gap = _spacing.*along;
    if (_itemAdapter == ItemAdpter::FixedSize)
        _constraintCount = static_cast<int>((inner.*along + gap) / (_itemSize.*along + gap));
    _constraintCount = std::max(_constraintCount, 1);
    const float perLine = static_cast<float>(_constraintCount);
    if (_itemAdapter == ItemAdpter::FixedCount) _itemSize.*along = (inner.*along - gap * (perLine - 1)) / perLine;

    Vector cells;
    cells.*along = perLine;
    cells.*across = std::ceil(static_cast<float>(_controller->GetItemCount()) / perLine);
    content->SetSize(_itemSize * cells + _spacing * (cells - Vector{1, 1}) + margins);
}

int UIGridView::CenterLine() const {
    const Vector middle = content->Object().ToLocal(viewport->WorldMiddle()), step = _itemSize + _spacing;
    const float way = isHorizontal ? middle.x - _padding.left : (_flipY ? middle.y : -middle.y) - _padding.top;
    return static_cast<int>(std::floor(way / step.*Across()));
}

void UIGridView::UpdateItems(bool isForced) {
    const int centre = CenterLine();
    if (std::exchange(_centerLineIndex, centre) == centre && !isForced) return;
    const Part across = Across();
    const float visibleLines = std::ceil(viewport->Size().*across / (_itemSize.*across + _spacing.*across));
    const int half = static_cast<int>(std::ceil(visibleLines / 2));
    _startIndex = std::max(0, _constraintCount * (centre - half));
    _endIndex = std::min(static_cast<int>(_visibleItems.size()) - 1, _constraintCount * (centre + half + 1) - 1);
    ReturnItems(_startIndex, _endIndex);
    if (Object().IsActiveInScene() && !_loading.IsRunning()) _loading = LoadItems();
}

int UIGridView::NextMissing() const {
    for (int index = _startIndex; index <= _endIndex; ++index)
        if (!ItemAt(index)) return index;
    return -1;
}

// One after another, each when the one before it is filled. The view may be scrolled meanwhile.
Routine UIGridView::LoadItems() {
    for (int index = NextMissing(); index >= 0 && _owner; index = NextMissing())
        co_await _controller->OnItemShown(TakeCell(index), index);
}

SceneObject& UIGridView::TakeCell(int index) {
    std::erase(_itemQueue, nullptr);
    SceneObject& cell = _itemQueue.empty() ? _controller->GetItemPrefab().Make(content->Object()) : *_itemQueue.front();
    if (!_itemQueue.empty()) _itemQueue.pop_front();
    auto& rectangle = *cell.Get<Rectangle>();
    rectangle.SetAnchor(content->Anchoring());
    rectangle.SetPivot(content->Pivot());
    rectangle.SetSize(_itemSize);
    rectangle.SetPlace(PlaceOf(index));
    cell.SetActive(true);
    _visibleItems[static_cast<size_t>(index)] = cell;
    return cell;
}

Vector UIGridView::PlaceOf(int index) const {
    Vector cell;
    cell.*Along() = static_cast<float>(index % _constraintCount);
    cell.*Across() = static_cast<float>(index / _constraintCount);
    const Vector way = (_itemSize + _spacing) * cell + Vector{_padding.left, _padding.top};
    return {way.x, _flipY ? way.y : -way.y};
}

void UIGridView::ReturnItems(int keepFrom, int keepTo) {
    for (int index = 0; index < static_cast<int>(_visibleItems.size()); ++index) {
        if (index >= keepFrom && index <= keepTo) continue;
        if (SceneObject* cell = std::exchange(_visibleItems[static_cast<size_t>(index)], nullptr))
            _itemQueue.emplace_back(cell);
    }
}

SceneObject* UIGridView::ItemAt(int index) const {
    const bool isThere = index >= 0 && index < static_cast<int>(_visibleItems.size());
    return isThere ? _visibleItems[static_cast<size_t>(index)].Get() : nullptr;
}

void UIGridView::OnDragBegin(Vector place) {
    _checkToBottom = true;
    ScrollView::OnDragBegin(place);
}

void UIGridView::OnLateFrame() {
    ScrollView::OnLateFrame();
    if (!_owner || std::exchange(_lastScroll, Position()) == Position()) return;
    UpdateItems(false);
    CheckToBottom();
}

void UIGridView::CheckToBottom() {
    if (std::exchange(_lastContentSize, content->Size()) != content->Size()) _checkToBottom = true;
    const float left = isHorizontal ? 1 - Position().x : Position().y;  // until the end
    if (!_checkToBottom || left * content->Size().*Across() > _diffDistanceToBottom) return;
    _checkToBottom = false;
    OnScrollToBottom.Raise();
}
