#include "scene/SceneObject.h"
#include "scene/World.h"
#include "tween/Tween.h"
#include <algorithm>

void Component::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    if (_isAwake) World::Current().ApplyEnabled(*this);
}
Tween Component::After(float seconds, std::function<void()> action) {
    return Tween::Delay(*this, seconds, std::move(action));
}
Tween Component::AfterReal(float seconds, std::function<void()> action) {
    return After(seconds, std::move(action)).InRealTime();
}
void Component::OnFixedStep() { _hasFixedStep = false; }
void Component::OnFrame() { _hasFrame = false; }
void Component::OnLateFrame() { _hasLateFrame = false; }

void SceneObject::Describe(Description& object) {
    object.Fields<&SceneObject::name, &SceneObject::position, &SceneObject::rotation, &SceneObject::scale,
                  &SceneObject::layer, &SceneObject::tag>();
    object.FieldNamed<&SceneObject::_isActive>("active");
}

// Most things are neither turned nor scaled, and thousands ask for their place in each frame.
static Vector TurnedBy(const Rotation& rotation, Vector place) {
    return rotation.x == 0 && rotation.y == 0 && rotation.z == 0 ? place : rotation.Turn(place);
}
static Vector Unscaled(Vector place, Vector scale) {
    if (scale == Vector{1, 1, 1}) return place;
    const auto divided = [](float value, float factor) { return factor == 0 ? 0 : value / factor; };
    return {divided(place.x, scale.x), divided(place.y, scale.y), divided(place.z, scale.z)};
}

Vector SceneObject::ToWorld(Vector place) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        place = object->position + TurnedBy(object->rotation, place * object->scale);
    return place;
}
Vector SceneObject::ToLocal(Vector worldPlace) const {
    return Unscaled(TurnedBy(rotation.Inverse(), (_parent ? _parent->ToLocal(worldPlace) : worldPlace) - position),
                    scale);
}

Vector SceneObject::WorldPosition() const { return _parent ? _parent->ToWorld(position) : position; }
void SceneObject::SetWorldPosition(Vector place) { position = _parent ? _parent->ToLocal(place) : place; }

Rotation SceneObject::WorldRotation() const { return _parent ? _parent->WorldRotation() * rotation : rotation; }
void SceneObject::SetWorldRotation(Rotation turned) {
    rotation = _parent ? _parent->WorldRotation().Inverse() * turned : turned;
}

Vector SceneObject::WorldScale() const {  // a turned child in a stretched parent is taken as if it weren't turned
    return _parent ? _parent->WorldScale() * scale : scale;
}

size_t SceneObject::SiblingIndex() const {
    if (_parent)
        for (size_t i = 0; i < _parent->_children.size(); ++i)
            if (_parent->_children[i].get() == this) return i;
    return 0;
}

void SceneObject::SetSiblingIndex(size_t index) {
    if (!_parent || _isDying) return;
    auto& siblings = _parent->_children;
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
}

bool SceneObject::IsChildOf(const SceneObject& other) const {
    return this == &other || (_parent && _parent->IsChildOf(other));
}

SceneObject& SceneObject::AddChild(std::string childName) {
    auto child = std::make_unique<SceneObject>();
    child->name = std::move(childName);
    Attach(std::move(child));
    return *_children.back();
}

void SceneObject::Attach(std::unique_ptr<SceneObject> child) {
    child->_parent = this;
    _children.push_back(std::move(child));
    _children.back()->ApplyActivity();
}

std::unique_ptr<SceneObject> SceneObject::Detach() {
    if (!_parent) return nullptr;
    auto& siblings = _parent->_children;
    for (size_t i = siblings.size(); i-- > 0;) {  // the youngest usually go first
        if (siblings[i].get() != this) continue;
        auto self = std::move(siblings[i]);
        siblings.erase(siblings.begin() + static_cast<std::ptrdiff_t>(i));
        return self;
    }
    return nullptr;  // taken out before
}

bool SceneObject::IsDying() const { return _isDying || (_parent && _parent->IsDying()); }

void SceneObject::SetParent(SceneObject& parent) {
    assert(!parent.IsChildOf(*this) && "nothing can be its own parent");
    if (IsEnding()) return;
    if (auto self = Detach()) parent.Attach(std::move(self));
}

void SceneObject::SetParentKeepingPlace(SceneObject& parent) {
    const Vector place = WorldPosition(), size = WorldScale();
    const Rotation turned = WorldRotation();
    SetParent(parent);
    SetWorldPosition(place);
    SetWorldRotation(turned);
    scale = Unscaled(size, parent.WorldScale());
}

void SceneObject::SetActive(bool isActive) {
    _isActive = isActive;
    ApplyActivity();
}

void SceneObject::Collect(std::vector<Ref<Component>>& changed) {
    const bool isActiveNow = _isActive && !_isEnding && _parent && _parent->_isActiveInScene;
    if (isActiveNow == _isActiveInScene) return;
    _isActiveInScene = isActiveNow;
    if (!isActiveNow) ++_rests;
    for (const auto& component : _components) changed.emplace_back(component.get());
    for (const auto& child : _children) child->Collect(changed);
}

void SceneObject::ApplyActivity() {
    std::vector<Ref<Component>> changed;
    Collect(changed);
    if (!changed.empty()) World::Current().WakeAndEnable(changed);
}

void SceneObject::EndLives() {
    for (const auto& child : _children) child->EndLives();
    for (const auto& component : _components) component->EndLife();
    EndLife();
}

Component& SceneObject::Add(const Description& type, std::unique_ptr<Component> component) {
    Component& added = *component;
    added._object = this;
    added._type = &type;
    _components.push_back(std::move(component));
    if (_isActiveInScene) {
        std::vector<Ref<Component>> changed{added};
        World::Current().WakeAndEnable(changed);
    }
    return added;
}

void SceneObject::DestroyChildren() {
    while (!_children.empty()) Destroy(*_children.back());
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    if (path.empty()) return const_cast<SceneObject*>(this);
    const size_t end = std::min(path.find('/'), path.size());
    for (const auto& child : _children)
        if (child->name == path.substr(0, end)) return child->FindChild(path.substr(std::min(end + 1, path.size())));
    return nullptr;
}
