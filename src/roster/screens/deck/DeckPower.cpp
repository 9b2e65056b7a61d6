#include "roster/screens/deck/DeckPower.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "roster/UnitPowerCalculator.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/unit/UnitShows.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"

void DeckPowerText::Describe(Description& text) {
    text.Required<&DeckPowerText::cpCountText>();
    text.Fields<&DeckPowerText::cpReqText, &DeckPowerText::_enoughColour, &DeckPowerText::_shortColour>();
}

float DeckPowerText::InItCpCountText() {
    UnitPowerCalculator::Instance().CalculateCurrentPower();
    const float power = UnitPowerCalculator::Instance().GetCurrentPower();
    cpCountText->text = FormatNumber(power, "F0");
    if (!cpReqText) return power;

    const float required = APSManager::Instance()->RequiredPower();
    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    // Repeated stages ask for more than their rows know.
    cpReqText->Object().SetActive(progress.CurrentChapterIndex > 1 && progress.LoopCount == 0);
    cpReqText->text = Translated("Deck.RequiredPower", {FormatNumber(required, "F0")});
    cpReqText->colour = power < required ? _shortColour : _enoughColour;
    return power;
}

void UiCpToastNotification::Describe(Description& toast) {
    using Self = UiCpToastNotification;
    toast.Required<&Self::_content, &Self::_total, &Self::_difference>();
    toast.Fields<&Self::_gainColour, &Self::_lossColour>();
}

void UiCpToastNotification::OnStart() {
    UIDeckBuildingManager::Instance()->ShowCpCountTextAnim.Add<&UiCpToastNotification::Show>(this);
}

void UiCpToastNotification::Show(float previous, float current) {
    _count.Kill();
    Tweens::KillAll(*_content);
    _content->Object().SetActive(true);
    Tween::To<&CanvasGroup::alpha>(*_content, 1, 0.3f).InRealTime();
    UnitShows::Punch(_content->Object(), 0.15f, 0.15f);

    const int from = ToInt(RoundHalfAway(previous)), to = ToInt(RoundHalfAway(current));
    _difference->text = Text(current >= previous ? "+" : "", FormatNumber(current - previous, "F2"));
    _difference->colour = current >= previous ? _gainColour : _lossColour;
    const auto show = [this](int power) { _total->text = Text(power); };
    show(from);
    const Tween count = Tween::Count(*this, from, to, 1, show).Along(Linear);
    _count = Sequence(*this).Wait(0.5f).Append(count).Wait(0.5f).Call(this, [this] { Hide(); }).Play().InRealTime();
}

void UiCpToastNotification::Hide() {
    Tween::To<&CanvasGroup::alpha>(*_content, 0, 0.2f).InRealTime().Then(this, [this] {
        _content->Object().SetActive(false);
    });
}
