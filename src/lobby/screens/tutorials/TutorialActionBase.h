#pragma once
#include "lobby/screens/tutorials/TutorialManager.h"
#include "lobby/ui/TabEventManager.h"
#include "scene/WiredEvent.h"
#include "toolkit/screen/UIFocus.h"

// A tutorial of the lobby. An heir says when it is due and tells its lesson as a routine, one spotlight after another:
//     co_await Point(1, _shopTabRect, {-60, -70}, AlignmentType::TOP);
// The lobby is deaf between the spotlights. Whatever way a lesson ends, the lobby hears again afterwards.
class TutorialActionBase : public Component {
public:
    static void Describe(Description& tutorial);
    void Init();  // begins, if it is due
    void Stop();
    bool IsComplete() const;
    bool IsPending() const { return !IsComplete() && IsFeatureOn(); }  // it may still be long until its time has come
    bool HoldsScreen() const { return _state == State::Pointing || _state == State::Parting; }

    TutorialStepType TutorialType = TutorialStepType::None;
    WiredEvent<> OnTutorialStartEvent, OnTutorialCompleteEvent;

protected:
    enum class Need { NotYet, Due, Learned };  // Learned: the player found it out by himself
    // What becomes of the lesson at this visit of the lobby.
    enum class State {
        Waiting,   // for its time, or for its turn
        Pointing,  // it has the screen: the lobby hears nothing but taps on what the spotlight shows
        Watching,  // it has left the lobby to the player
        Parting,   // it is recorded, and points on until another lesson wants the screen
        Learned,
        GivenUp,  // unrecorded: the next visit tries again
    };
    // A control; asked for when its turn has come, and again until it is there.
    struct Target : std::function<SceneObject*()> {
        using function::function;
        Target(Ref<SceneObject> control) : function([control] { return control.Get(); }) {}
    };
    // Thrown where a lesson can't go on.
    struct DeadEnd : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // After so many real seconds the spotlight shows the control; it is over when that has been tapped and has acted.
    // The light is so much larger than the control, or smaller.
    Routine Point(float delay, Target target, Vector margin, AlignmentType arrow);
    // Leaves the lobby to the player until a panel has come and gone.
    Routine WatchPanel(std::function<bool()> isOpen);
    Task<bool> Comes(std::function<bool()> hasCome, float seconds);  // whether it does within so many real seconds
    void End(State state);  // a lesson calls it only to go on as Parting, or to come again at the next visit
    static bool IsAnotherRunning();
    static bool IsOnTab(TabType tab);

private:
    virtual bool IsFeatureOn() const { return true; }  // off: switched off for everybody, and nothing to wait for
    virtual Need GetNeed() = 0;
    virtual Routine Teach() = 0;
    virtual State AtDeadEnd() const { return State::GivenUp; }

    void OnDisable() override { Stop(); }
    Routine StartTutorial();
    Task<Ref<SceneObject>> Reach(Target target);
    void ShowFocus(SceneObject& control, Vector margin, AlignmentType arrow);
    void OnTargetTapped();
    void GiveScreenBack();

    Ref<class Signal> _clickAudio;
    float _patience = 4;          // real seconds that a control or a panel may take to come
    float _coveredPatience = 30;  // and that the player may take to close what lies over it
    State _state = State::Waiting;
    bool _isTapped = false;  // what the spotlight shows
};
