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
        float at = 0;              // seconds from its start
        std::vector<float> value;  // as many numbers as the property has
        Curve curve = Linear;      // on the way to this key
    };
    struct Track {
        static void Describe(Description& track);
        std::string object;    // "Lid/Lock"; empty for the animator's own
        std::string property;  // "position", "rotation" (degrees), "scale", "alpha", "active"
        std::vector<Key> keys;
    };
    struct Moment {
        static void Describe(Description& moment);
        float at = 0;
        std::string call;  // an operation of any component on the animator's object, or the name of an event
    };

    std::string name;
    float seconds = 0;  // 0: until its last key or moment
    bool loops = false;
    Name startsAt;  // a parameter: at which share of it it begins, so that a crowd doesn't walk in step
    std::vector<Track> tracks;
    std::vector<Moment> moments;
};

// The animations of one kind of figure, and how they follow each other.
class Animation : public Asset {
public:
    static void Describe(Description& animation);

    // "Open", "isDead", "!isDead", "attack == 2", "velocity > 0.1"; empty: when its clip is over.
    struct Condition {
        Name name;
        enum class Test { ClipIsOver, IsSet, IsNotSet, Equals, Differs, IsMore, IsLess } test = Test::ClipIsOver;
        float value = 0;
        friend void ReadValue(Condition& condition, const Node& node, Reading& reading);
        friend void WriteValue(const Condition& condition, Node& node, const Writing& writing);
    };
    struct Transition {
        static void Describe(Description& transition);
        std::string from, to;  // states; an empty "from" means any other
        Condition when;
    };

    std::vector<Clip> clips;              // a state is called like its clip; the first one is where it begins
    std::vector<Transition> transitions;  // the first one whose time has come counts

    const Clip* FindClip(std::string_view name) const;

private:
    void OnLoad() override;
};

// Moves a figure through its states. Its time runs, and its moments come, with or without a display. Switched off it
// forgets where it was.
class Animator : public Component {
public:
    static void Describe(Description& animator);

    void Play(std::string_view state);  // from its start
    bool HasState(std::string_view state) const;
    std::string_view State() const;                       // the one that runs
    bool IsPlaying() const { return _clip && !_isOver; }  // false once a clip that doesn't loop is over
    float ClipLength(std::string_view state, float otherwise = 0) const;
    void Evaluate();  // shows the present moment at once

    void SetTrigger(Name name);             // until a transition takes it
    void SetFloat(Name name, float value);  // what is no number counts as 0
    void SetInt(Name name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetBool(Name name, bool value) { SetFloat(name, value); }
    float GetFloat(Name name) const;

    Event<std::string> OnMoment;  // those that name no operation: "iteam", "glowfx"
    Event<> OnEnd;                // of a clip that doesn't loop

    Ref<Animation> animation;
    float speed = 1;
    Clock clock = Clock::Game;

private:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void Play(const Clip& clip);
    void Advance(float seconds);
    void Tell(const std::string& moment);
    void TakeTransition();
    bool HasCome(const Animation::Condition& condition) const;

    const Clip* _clip = nullptr;
    std::vector<Ref<SceneObject>> _targets;  // of its tracks
    float _time = 0;
    size_t _nextMoment = 0;
    int _plays = 0;  // moments may start another clip
    bool _isOver = false;
    std::vector<std::pair<Name, float>> _values;
    std::vector<Name> _triggers;
};
