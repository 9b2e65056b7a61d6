#include "combat/bosses/FieldMark.h"

void FieldMark::Show(Vector place, float seconds) {
    _place = place;
    Object().SetActive(true);
    Object().SetWorldPosition(place);
    Tweens::KillAll(Object());
    Tween::Scale(Object(), 1, seconds).Along(OutBack);
}

void FieldMark::Hide(float seconds) {
    Tweens::KillAll(Object());
    Tween::Scale(Object(), 0, seconds).Along(InBack).Then(this, [this] { Object().SetActive(false); });
}
