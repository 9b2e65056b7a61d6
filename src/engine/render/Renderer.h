#pragma once
#include "base/Event.h"
#include "render/Painter.h"
#include "render/Sight.h"
#include "scene/SceneObject.h"

class Sprite;

// Something that can be seen. In the world, higher layers cover lower ones, then higher orders, then what comes later
// in the tree. On a canvas that lies over the screen only the tree counts.
class Renderer : public Component {
public:
    static void Describe(Description& renderer);
    virtual void Draw(Painter& painter) const = 0;  // in its object's own coordinates, or in the world's
    virtual bool IsDrawnInWorld() const { return false; }

    Name layer;  // one of SortingLayers; empty is "Default"
    int order = 0;

protected:
    void OnShow(Sight& sight) const override { sight.Show(*this); }
};

// Layers from the back to the front, named once by the game. "Default" is always there.
struct SortingLayers {
    static void Set(std::vector<Name> backToFront);
    static int Rank(Name layer);
};

// What is below it is drawn together: its own layer and order count outside, theirs only among each other.
class SortingGroup : public Component {
public:
    static void Describe(Description& group);
    Name layer;
    int order = 0;

private:
    void OnShow(Sight& sight) const override { sight.Group(layer, order); }
};

// A picture in the world: 100 of its pixels are one unit unless a size is given.
class SpriteRenderer : public Renderer {
public:
    static void Describe(Description& renderer);
    void Draw(Painter& painter) const override;
    Vector Size() const;

    Ref<Sprite> sprite;
    Colour colour;
    Vector size;  // in units; 0 in one direction follows from the other
    Vector pivot{0.5f, 0.5f};
    Colour flash = Clear;  // laid over the light parts, by its alpha: frozen, poisoned, hit
    float fill = 1;        // the lower part that is shown
    bool isGrey = false, isMirrored = false, isSliced = false, isGlowing = false;
};

// A line through points in the world, wherever its object is.
class LineRenderer : public Renderer {
public:
    static void Describe(Description& renderer);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }

    std::vector<Vector> points;
    float width = 0.1f;
    Colour from, to;
    bool isGlowing = false;
};

// What a moving object leaves behind for a moment.
class TrailRenderer : public Renderer {
public:
    static void Describe(Description& renderer);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }
    void Clear() { _points.clear(); }

    float seconds = 0.15f, width = 0.2f;
    Colour from, to = ::Clear;
    bool isEmitting = true, isGlowing = false;

private:
    void OnEnable() override { Clear(); }
    void OnLateFrame() override;
    struct Point {
        Vector place;
        double at;
    };
    std::vector<Point> _points;
};

// Sparks, smoke, hearts: many small pictures that fly, turn, grow and fade. They live in the world, wherever their
// object goes, and have no objects of their own.
class ParticleEffect : public Renderer {
public:
    static void Describe(Description& effect);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }

    void Play();
    void Stop();   // no new ones; those that fly go on
    void Clear();  // all are gone
    void Restart() {
        Clear();
        Play();
    }
    bool IsPlaying() const;  // or still flying
    Event<> OnStopped;       // the last one is gone

    struct Range {  // a number, or [low, high]
        float low = 0, high = 0;
    };
    Ref<Sprite> sprite;                // none: soft discs
    int burst = 0;                     // at once
    float perSecond = 0, seconds = 1;  // of emission; 0 is endless
    // Seconds, units a second, units, degrees.
    Range life{0.5f, 0.5f}, speed, size{0.2f, 0.2f}, direction{0, 360}, turning;
    float gravity = 0, drag = 0, spread = 0;  // spread: radius around the object in which they begin
    Colour from, to = ::Clear;
    float endSize = 0;  // a share of their size at the end of their life
    bool playsOnEnable = true, isGlowing = false, isRealTime = false;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    struct Particle {
        Vector place, velocity;
        float age, life, size, angle, turning;
    };
    std::vector<Particle> _particles;
    void Emit(int count);
    float _time = 0, _owed = 0;  // since Play; a part of the next particle
    bool _isEmitting = false, _isRunning = false;
};
void ReadValue(ParticleEffect::Range& value, const Node& node, Reading& reading);
void WriteValue(const ParticleEffect::Range& value, Node& node, const Writing& writing);
