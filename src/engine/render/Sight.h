#pragma once
#include "base/Name.h"
#include "render/Painter.h"

class Component;
class Renderer;
class SceneObject;

// All that is to be seen in one picture. It walks through the tree, parents first, and each component says in its
// OnShow what it adds, or what it means for its own object and all below it.
class Sight {
public:
    void Show(const Renderer& renderer);  // by its own layer and order, except on a canvas over the screen
    // Where its canvas is, in the order of the tree; without one like all others.
    void ShowOnCanvas(const Renderer& renderer);
    void Hide();  // the object and all below it
    void Fade(float alpha, bool ignoresParents = false);
    void Clip(Area area);               // in the object's own coordinates
    void Group(Name layer, int order);  // sorted among each other first, then together as one
    void BeginCanvas(Name layer, int order);
    void BeginOverlay(int order);  // over the screen, where one unit is a pixel

    void Collect(const SceneObject& root);
    // From the world to the screen; none: only what lies over the screen.
    void Draw(Painter& painter, const Placement* camera) const;

private:
    struct Setting {
        Placement placement;  // of the object, in the world
        float alpha = 1;
        int clip = -1;
        uint64_t canvas = 0;  // the place of its canvas in the order, without what the tree adds
        bool isOverlay = false;
    };
    struct Item {
        uint64_t rank;  // overlay, layer, order, place in the tree
        const Renderer* renderer;
        uint32_t setting;
    };
    struct ClipArea {
        Placement placement;
        Area area;
        int outer;
    };

    void Add(const Renderer& renderer, uint64_t rank);
    void Visit(const SceneObject& object);
    void SortFrom(size_t first);
    void PushClips(Painter& painter, int innermost, const Placement& view) const;
    void PopClips(Painter& painter, int innermost) const;

    std::vector<Item> _items;
    std::vector<Setting> _settings;
    std::vector<ClipArea> _clips;
    Setting _setting;  // of the object that is being visited
    uint64_t _group = 0;
    bool _isGroup = false, _isHidden = false;
};
