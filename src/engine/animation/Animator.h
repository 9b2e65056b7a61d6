#pragma once
#include "assets/Content.h"
#include "base/Event.h"
#include "scene/SceneObject.h"
#include "scene/Time.h"
#include "tween/Curve.h"

// What happens to an object and its children while one animation runs: values that change along keys, and operations of
// a component beside the animator that are called at their moment.
struct Clip {
    static void Describe(Description& clip);

    struct Key {
        static void Describe(Description& key);
        float at = 0;                     // seconds from its start
        std::vector<float> value;         // as many numbers as the property has
        Curve curve;                      // on the way to this key
    };
    struct Track {
        static void Describe(Description& track);
        std::string object;               // "Lid/Lock"; empty for the animator's own
        std::string property;             // "position", "rotation" (degrees), "scale", "alpha", "active"
        std::vector<Key> keys;
    };
    struct Moment {
        static void Describe(Description& moment);
        float at = 0;
        std::string call;                 // an operation of any component on the animator's object, or the name of an event
    };

    std::string name;
    float seconds = 0;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<Moment> moments;
};

// The animations of one kind of figure, and how they follow each other.
class Animation : public Asset {
public:
    static void Describe(Description& animation);

    struct Transition {
        static void Describe(Description& transition);
        std::string from, to;             // states; an empty "from" means any
        std::string when;                 // "Open", "isDead", "!isDead", "attack == 2", "velocity > 0.1"; empty: when its clip is over
    };

    std::vector<Clip> clips;              // a state is called like its clip; the first one is where it begins
    std::vector<Transition> transitions;

    const Clip* FindClip(std::string_view name) const;
};

// Moves a figure through its states. Its time runs, and its moments come, with or without a display.
class Animator : public Component {
public:
    static void Describe(Description& animator);

    void Play(std::string_view state);           // from its start
    bool HasState(std::string_view state) const;
    std::string_view State() const;              // the one that runs
    bool IsPlaying() const;                      // false once a clip that doesn't loop is over
    float ClipLength(std::string_view state, float otherwise = 0) const;
    void Evaluate();                             // shows the present moment at once

    void SetTrigger(Name name);                  // until a transition takes it
    void SetFloat(Name name, float value);       // what is no number counts as 0
    void SetInt(Name name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetBool(Name name, bool value) { SetFloat(name, value); }
    float GetFloat(Name name) const;

    Event<std::string> OnMoment;                 // those that name no operation: "iteam", "glowfx"
    Event<> OnEnd;                               // of a clip that doesn't loop

    Ref<Animation> animation;
    float speed = 1;
    Clock clock = Clock::Game;

private:
    void OnEnable() override;
    void OnFrame() override;
    const Clip* _clip = nullptr;
    float _time = 0;
    std::vector<std::pair<Name, float>> _values;
};
