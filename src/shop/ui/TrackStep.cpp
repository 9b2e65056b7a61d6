#include "shop/ui/TrackStep.h"
#include "ui/Graphic.h"

void TrackStep::Describe(Description& step) {
    step.Required<&TrackStep::_numberText, &TrackStep::_star, &TrackStep::_line, &TrackStep::_lockedBg,
                  &TrackStep::_bottomBar>();
}

void TrackStep::Show(int number, bool isReached, bool isLatest) {
    _numberText->text = Text(number);
    _star->isGrey = !isReached;
    _line->SetActive(isReached);
    _lockedBg->SetActive(!isReached);
    _bottomBar->SetActive(isLatest);
}
