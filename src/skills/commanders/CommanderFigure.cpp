/*
 * Replaces the commander's figure under this object and keeps its animator, through which later
 * calls strike a pose.
 */
#include "skills/commanders/CommanderFigure.h"
#include "animation/Animator.h"
#include "skills/collection/CommanderData.h"
#include "ui/Graphic.h"

void CommanderFigure::Show(const CommanderData& commander) {
    Object().DestroyChildren();
    _animator = commander.SpineInfo ? commander.SpineInfo->Make(Object()).Get<Animator>() : nullptr;
}

// Some figures have clips of their own for a pose.
void CommanderFigure::Strike(Pose pose) {
    // A commander without SpineInfo leaves no animator, so there is nothing to pose.
    if (!_animator) return;
    const auto play = [this](std::string_view own, std::string_view usual) {
        // A figure that has "allset" plays it for Ready; one without it plays "Ready".
        _animator->Play(_animator->HasState(own) ? own : usual);
    };
    switch (pose) {
    case Pose::Idle: return _animator->Play("idle");
    case Pose::Ready: return play("allset", "Ready");
    case Pose::Releasing: return play("attack", "Releasing");
    }
}

void CommanderFigure::SetGrey(bool isGrey) {
    for (Image* image : Object().GetAllInChildren<Image>(false)) image->isGrey = isGrey;
}
