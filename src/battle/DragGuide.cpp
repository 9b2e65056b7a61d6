#include "battle/DragGuide.h"
#include "battle/PlacementSystem.h"
#include "battle/board/Cell.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/TutorialHand.h"
#include "units/PlacableItem.h"

void DragGuide::Describe(Description& guide) {
    guide.Required<&DragGuide::_tutorialHand, &DragGuide::_bubble, &DragGuide::_sentence>();
    guide.Fields<&DragGuide::_saySFX, &DragGuide::_glideSeconds>();
}

Routine DragGuide::ShowDragDropItemOnCellTut(PlacableItem* piece, Cell* cell) {
    _targetItem = piece;
    _targetCell = cell;
    _drag = ShowDrag();
    return _drag;
}

Routine DragGuide::ShowDrag() {
    PlacementSystem::Instance()->AllowOnly(_targetItem, _targetCell);
    while (_targetItem && _targetCell && !_targetItem->IsPurchased) {
        _targetCell->ToggleHighlight(true);
        if (IsWaitingForFinger()) co_await MoveHand();
        else co_await NextFrame();
    }
    Unmark();
    PlacementSystem::Instance()->AllowOnly(nullptr, nullptr);
}

void DragGuide::Unmark() {
    if (_targetCell) _targetCell->ToggleHighlight(false);
    _targetItem = nullptr;
    _targetCell = nullptr;
}

bool DragGuide::IsWaitingForFinger() const {
    return _targetItem && _targetCell && !_targetItem->IsPurchased && !PlacementSystem::Instance()->DraggedItem();
}

// Once from the slot to the cell, wherever the camera has them at the moment; it rests a little at both ends.
Routine DragGuide::MoveHand() {
    SceneObject* hand = &_tutorialHand->HandHolder();
    _tutorialHand->KillTutorial();
    _tutorialHand->ShowHand();
    hand->scale = {};
    Tween::Scale(*hand, 1, 0.2f).Along(OutBack);
    for (float seconds = 0; seconds < _glideSeconds && IsWaitingForFinger(); seconds += Time::Step()) {
        hand->SetWorldPosition(Mixed(Canvas::ScreenPlaceOf(_targetItem->Object()),
                                     Canvas::ScreenPlaceOf(_targetCell->Object()),
                                     SmoothStep(0.2f, 0.8f, seconds / _glideSeconds)));
        co_await NextFrame();
    }
    _tutorialHand->KillTutorial();
}

void DragGuide::PointAt(const SceneObject& button) { _tutorialHand->SetTap(button); }

void DragGuide::Say(std::string_view textKey) {
    _sentence->text = Translated(textKey);
    _bubble->SetActive(true);
    _bubble->scale = {0.85f, 0.85f, 1};
    Tweens::KillAll(*_bubble);
    Tween::Scale(*_bubble, 1, 0.22f).Along(OutBack.By(2.6f));
    Emit(_saySFX);
}

// No dialog can open while the spotlight takes all touches.
void DragGuide::SayAboveSpotlight(std::string_view textKey) {
    Say(textKey);
    Get<Canvas>()->level = Canvas::Level::Message;
}

void DragGuide::Hide() {
    Get<Canvas>()->level = Canvas::Level::Hud;
    _drag.Stop();
    Unmark();
    _tutorialHand->KillTutorial();
    _bubble->SetActive(false);
}
