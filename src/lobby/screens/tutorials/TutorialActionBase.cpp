#include "lobby/screens/tutorials/TutorialActionBase.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabController.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "toolkit/Signal.h"
#include "toolkit/screen/CommonStuffs.h"

void TutorialActionBase::Describe(Description& tutorial) {
    using Self = TutorialActionBase;
    tutorial.Fields<&Self::TutorialType, &Self::OnTutorialStartEvent, &Self::OnTutorialCompleteEvent,
                    &Self::_clickAudio, &Self::_patience, &Self::_coveredPatience>();
}

static void ToggleInput(bool state) {
    if (LobbyManager* lobby = LobbyManager::Instance()) lobby->ToggleAllGraphicRaycasts(state);
}

static UIFocus* Spotlight() { return CommonStuffs::Instance() ? CommonStuffs::Instance()->UIFocus.Get() : nullptr; }

bool TutorialActionBase::IsComplete() const {
    return NakamaManager::GetData<CloudTutorialData>().IsTutorialCompleted(static_cast<int>(TutorialType));
}

bool TutorialActionBase::IsAnotherRunning() {
    const TutorialManager* manager = TutorialManager::Instance();
    return manager && manager->CurrentTutorialStep != TutorialStepType::None;
}

bool TutorialActionBase::IsOnTab(TabType tab) { return TabController::instance->CurrentTabType == tab; }

void TutorialActionBase::Init() {
    if (_state != State::Waiting || !IsPending() || IsAnotherRunning() || !IsRunning() || !Spotlight()) return;
    const Need need = GetNeed();
    if (need == Need::Learned) End(State::Learned);
    if (need != Need::Due) return;
    TutorialManager::Instance()->StopTutorials();  // one may still show the way back
    StartTutorial();
}

Routine TutorialActionBase::StartTutorial() {
    _state = State::Pointing;
    TutorialManager::Instance()->CurrentTutorialStep = TutorialType;
    OnTutorialStartEvent.Raise();
    State end = State::Learned;
    try {
        co_await Teach();
    } catch (const std::exception& reason) {
        Log::Warning("The tutorial ", ToNode(TutorialType).text, " can't go on: ", reason.what());
        end = AtDeadEnd();
    }
    if (_state != State::GivenUp) End(end);
}

void TutorialActionBase::End(State state) {
    const State last = std::exchange(_state, state);
    const bool hasScreen = last == State::Pointing || (last == State::Parting && !IsAnotherRunning());
    if (hasScreen && state != State::Parting) GiveScreenBack();
    TutorialManager* manager = TutorialManager::Instance();
    if (last == State::Parting || !manager) return;
    if (state == State::Waiting || state == State::GivenUp) return manager->OnTutorialGivenUp();
    manager->OnTutorialStepComplete(TutorialType);
    OnTutorialCompleteEvent.Raise();
}

// The spotlight outlives the lobby, so it must not be left on.
void TutorialActionBase::Stop() {
    Routines::StopAll(*this);
    if (HoldsScreen() || _state == State::Watching) End(State::Waiting);
}

void TutorialActionBase::GiveScreenBack() {
    if (Spotlight()) Spotlight()->HideUIFocus();
    ToggleInput(true);
}

static bool IsUsable(const SceneObject* control) {
    const auto* selectable = control ? control->GetInParents<Selectable>() : nullptr;
    return selectable && control->IsActiveInScene() && selectable->IsInteractable();
}

static void ScrollTo(const SceneObject& control) {
    ScrollView* list = control.GetInParents<ScrollView>();
    if (!list || !list->isVertical) return;
    constexpr float Margin = 60;
    const auto own = control.Get<Rectangle>()->WorldCorners(), window = list->viewport->WorldCorners();
    if (own[0].y >= window[0].y + Margin && own[1].y <= window[1].y - Margin) return;
    const float room = list->content->Size().y - list->viewport->Size().y;
    if (room <= 0) return;
    const float offCentre = control.Get<Rectangle>()->WorldMiddle().y - list->viewport->WorldMiddle().y;
    list->StopMovement();
    list->SetPosition({0, std::clamp(list->Position().y + offCentre / room, 0.f, 1.f)});
}

// What lies over the control is the player's to close, so the lobby hears him meanwhile.
Task<Ref<SceneObject>> TutorialActionBase::Reach(Target target) {
    const double latest = Time::Real() + _coveredPatience;
    while (Time::Real() < latest) {
        if (!co_await Comes([target] { return IsUsable(target()); }, _patience)) throw DeadEnd("a control is missing");
        ToggleInput(true);
        ScrollTo(*target());
        if (Interface::IsUncovered(*target())) co_return target();
        co_await NextFrame();
    }
    throw DeadEnd("a control stays covered");
}

void TutorialActionBase::ShowFocus(SceneObject& control, Vector margin, AlignmentType arrow) {
    control.Get<Rectangle>()->GetOrAdd<UIFocusTarget>().Reset();
    UIFocus& spotlight = *Spotlight();
    // It follows the control for as long as it shines: that moves when an event beside it ends.
    spotlight.ShowUIFocus(*control.Get<Rectangle>(), {.sizeDeltaAddition = margin, .updateForTime = INFINITY});
    spotlight.ShowArrow(arrow, -30);
    _isTapped = false;
    spotlight.OnClickUIFocusTargetEvent = {this, [this] { OnTargetTapped(); }};
}

void TutorialActionBase::OnTargetTapped() {
    _isTapped = true;
    Spotlight()->HideUIFocus();
    ToggleInput(false);
    Emit(_clickAudio);
}

Routine TutorialActionBase::Point(float delay, Target target, Vector margin, AlignmentType arrow) {
    if (_state == State::Watching) _state = State::Pointing;
    ToggleInput(false);
    co_await RealSeconds(delay);
    do {
        Spotlight()->HideUIFocus();
        const Ref<SceneObject> control = co_await Reach(target);
        ShowFocus(*control, margin, arrow);
        co_await Until([this, control] { return _isTapped || !IsUsable(control); });
    } while (!_isTapped);
}

Task<bool> TutorialActionBase::Comes(std::function<bool()> hasCome, float seconds) {
    const double latest = Time::Real() + seconds;
    while (!hasCome()) {
        if (Time::Real() >= latest) co_return false;
        co_await NextFrame();
    }
    co_return true;
}

Routine TutorialActionBase::WatchPanel(std::function<bool()> isOpen) {
    _state = State::Watching;
    GiveScreenBack();
    if (!co_await Comes(isOpen, _patience)) throw DeadEnd("a panel doesn't open");
    co_await Until([isOpen] { return !isOpen(); });
}
