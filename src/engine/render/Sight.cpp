#include "render/Sight.h"
#include "render/Renderer.h"
#include <algorithm>

// From the highest bit: over the screen or in the world, layer, order, place in the tree.
static constexpr int OrderBits = 24, TreeBits = 31, MiddleOrder = 1 << (OrderBits - 1);
static constexpr uint64_t Overlay = uint64_t(1) << 63;

static uint64_t RankOf(Name layer, int order) {
    const int inBounds = std::clamp(order + MiddleOrder, 0, 2 * MiddleOrder - 1);
    return static_cast<uint64_t>(SortingLayers::Rank(layer)) << (OrderBits + TreeBits) | static_cast<uint64_t>(inBounds)
                                                                                             << TreeBits;
}

static Placement PlacementOf(const SceneObject& object) {
    const Rotation& turned = object.rotation;
    if (turned == Rotation{}) return {object.position, {object.scale.x, 0}, {0, object.scale.y}};
    return {object.position, turned.Turn({object.scale.x, 0, 0}), turned.Turn({0, object.scale.y, 0})};
}

void Sight::Add(const Renderer& renderer, uint64_t rank) {
    _items.push_back({rank | _items.size(), &renderer, static_cast<uint32_t>(_settings.size())});
}
void Sight::Show(const Renderer& renderer) {
    Add(renderer, _setting.isOverlay ? _setting.canvas : RankOf(renderer.layer, renderer.order));
}
void Sight::ShowOnCanvas(const Renderer& renderer) {
    Add(renderer, _setting.canvas ? _setting.canvas : RankOf(renderer.layer, renderer.order));
}
void Sight::Hide() { _isHidden = true; }
void Sight::Fade(float alpha, bool ignoresParents) { _setting.alpha = ignoresParents ? alpha : _setting.alpha * alpha; }

void Sight::Clip(Area area) {
    _clips.push_back({_setting.placement, area, _setting.clip});
    _setting.clip = static_cast<int>(_clips.size()) - 1;
}

void Sight::Group(Name layer, int order) {
    _isGroup = true;
    _group = _setting.isOverlay ? _setting.canvas : RankOf(layer, order);
}

void Sight::BeginCanvas(Name layer, int order) {
    if (!_setting.isOverlay) _setting.canvas = RankOf(layer, order);
}
void Sight::BeginOverlay(int order) {
    _setting.isOverlay = true;
    _setting.canvas = Overlay | RankOf({}, order);
}

void Sight::Collect(const SceneObject& root) {
    _items.clear();
    _settings.clear();
    _clips.clear();
    _setting = {};
    Visit(root);
    SortFrom(0);
}

void Sight::Visit(const SceneObject& object) {
    const Setting outer = _setting;
    const size_t first = _items.size();
    _setting.placement = outer.placement * PlacementOf(object);
    for (const auto& component : object.Components())
        if (component->IsRunning()) component->OnShow(*this);
    if (_items.size() > first) _settings.push_back(_setting);

    const bool isGroup = std::exchange(_isGroup, false);
    const uint64_t group = _group;
    if (std::exchange(_isHidden, false)) _items.resize(first);
    else
        for (const auto& child : object.Children())
            if (child->IsActive()) Visit(*child);

    if (isGroup) {  // it lies in one piece, so that a common rank keeps it together
        SortFrom(first);
        for (size_t i = first; i < _items.size(); ++i) _items[i].rank = group | i;
    }
    _setting = outer;
}

void Sight::SortFrom(size_t first) {
    const auto start = _items.begin() + static_cast<std::ptrdiff_t>(first);
    if (!std::ranges::is_sorted(start, _items.end(), {}, &Item::rank))
        std::ranges::sort(start, _items.end(), {}, &Item::rank);
}

void Sight::PushClips(Painter& painter, int innermost, const Placement& view) const {
    for (int i = innermost; i >= 0; i = _clips[static_cast<size_t>(i)].outer) {
        painter.PushPlacement(view * _clips[static_cast<size_t>(i)].placement);
        painter.PushClip(_clips[static_cast<size_t>(i)].area);
        painter.PopPlacement();
    }
}
void Sight::PopClips(Painter& painter, int innermost) const {
    for (int i = innermost; i >= 0; i = _clips[static_cast<size_t>(i)].outer) painter.PopClip();
}

void Sight::Draw(Painter& painter, const Placement* camera) const {
    int clip = -1;
    for (const Item& item : _items) {
        const Setting& setting = _settings[item.setting];
        if (setting.alpha <= 0 || (!camera && !setting.isOverlay)) continue;
        const Placement view = setting.isOverlay ? Placement{} : *camera;
        if (setting.clip != clip) {
            PopClips(painter, clip);
            PushClips(painter, clip = setting.clip, view);
        }
        painter.PushPlacement(item.renderer->IsDrawnInWorld() ? view : view * setting.placement);
        if (setting.alpha != 1) painter.PushTint(White.WithAlpha(setting.alpha));
        item.renderer->Draw(painter);
        if (setting.alpha != 1) painter.PopTint();
        painter.PopPlacement();
    }
    PopClips(painter, clip);
}
