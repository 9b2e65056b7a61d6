#pragma once
#include "assets/Content.h"
#include "scene/SceneObject.h"

// A scene object in a file. Small letters are its own fields, capitals its components:
//     {"name": "Ball", "scale": [2, 2], "Ball": {"trail": "@Trail"}, "children": [{"name": "Trail"}]}
// "template": "board/Ball" starts from another file, so that only the differences are written; {"name": "Body/Label",
// ...} among the children means one that is there already.
class TemplateFile : public Asset {
public:
    SceneObject& Make(SceneObject& parent, const Vector* worldPosition = nullptr) const;  // awake when it comes back
    SceneObject& Sample() const;         // one that never wakes, to read from
    void Fill(SceneObject& root) const;  // makes all of it on an object that is there already, and switched off
    void ReportUnwired() const;          // required fields that it leaves empty, as mistakes

private:
    struct Entry;
    void Load(Node file) override { _tree = std::move(file); }
    std::unique_ptr<SceneObject> Build() const;
    bool Place(SceneObject& root, std::vector<Entry>& entries) const;  // refused when it is inside itself
    void AddEntries(SceneObject& object, const Node& node, SceneObject& root, std::vector<Entry>& entries,
                    bool isThere = false) const;

    Node _tree;
    mutable bool _isBeingPlaced = false;
    mutable std::unique_ptr<SceneObject> _sample;
};

// A template whose root has a T. It can be read like a T without making one: _rock->CoinReward.
template <class T>
class Template {
public:
    Template() = default;
    Template(Ref<TemplateFile> file) : _file(file) {}  // whose root is known to have a T

    T& Make(SceneObject& parent) const { return *File().Make(parent).template Get<T>(); }
    T& MakeAt(Vector worldPosition, SceneObject& parent) const {
        return *File().Make(parent, &worldPosition).template Get<T>();
    }

    // By another component that its root is known to have.
    template <class Other> Template<Other> As() const { return {_file}; }

    explicit operator bool() const { return _file; }
    const T* operator->() const { return File().Sample().template Get<T>(); }

    friend void ReadValue(Template& value, const Node& node, Reading& reading) {
        ReadValue(value._file, node, reading);
        if (!value || value._file->Sample().template Get<T>()) return;
        Mistake(node, Text("'", node.text, "' has no ", TypeName<T>()));
        value._file = nullptr;
    }
    friend void WriteValue(const Template& value, Node& node, const Writing& writing) {
        WriteValue(value._file, node, writing);
    }

private:
    const TemplateFile& File() const {
        return _file ? *_file : throw std::runtime_error(Text("a template of ", typeName<T>, " is missing"));
    }
    Ref<TemplateFile> _file;
};

// "@Holder/Fight" is found from the root of its own file; "@" is that root.
SceneObject* FindReferred(const Node& node, Reading& reading);

template <class T>
    requires std::derived_from<T, Component> || std::same_as<T, SceneObject>
void ReadValue(Ref<T>& value, const Node& node, Reading& reading) {
    if (node.text.empty()) {
        value = nullptr;
        return;
    }
    SceneObject* object = FindReferred(node, reading);
    if (!object) return;  // reported; what a template below had set stays
    if constexpr (std::same_as<T, SceneObject>) value = object;
    else if (T* found = object->Get<T>()) value = found;
    else Mistake(node, Text("'", node.text, "' has no ", TypeName<T>()));
}
template <class T>
    requires std::derived_from<T, Component> || std::same_as<T, SceneObject>
void WriteValue(const Ref<T>& value, Node& node, const Writing& writing) {
    if constexpr (std::same_as<T, SceneObject>) {
        if (value) WriteValue(value->name, node, writing);
    } else if (value) WriteValue(value->Object().name, node, writing);
}
