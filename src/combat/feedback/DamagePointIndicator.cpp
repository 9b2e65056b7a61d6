#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/DPIManager.h"
#include "toolkit/EzPool.h"
#include "toolkit/VNTExtension.h"
#include "tween/Curve.h"
#include "ui/Graphic.h"

constexpr Vector LetterShare{0.6f, 0.9f};  // of the font's size that a letter covers, with its outline
constexpr size_t MostLetters = 8;          // that room is kept for; other scripts take several bytes for one
constexpr float PopSeconds = 0.14f, PopPeak = 1.25f;

void IndicatorLook::Describe(Description& look) {
    look.Fields<&IndicatorLook::colour, &IndicatorLook::lowerColour, &IndicatorLook::extraSize, &IndicatorLook::tilt,
                &IndicatorLook::shouts>();
}

void DamagePointIndicator::Describe(Description& indicator) {
    indicator.Fields<&DamagePointIndicator::DamageAmountText, &DamagePointIndicator::canvasGroup,
                     &DamagePointIndicator::FontSize, &DamagePointIndicator::_poolObject,
                     &DamagePointIndicator::fadeOutDuration, &DamagePointIndicator::moveDuration,
                     &DamagePointIndicator::yAxisMoveThreshold, &DamagePointIndicator::yAxisMoveThresholdOffset,
                     &DamagePointIndicator::xzAxisMoveThreshold, &DamagePointIndicator::fadeOutBeginningDelay,
                     &DamagePointIndicator::_gatherSeconds>();
}

// Looks like chance, but takes no draw from the game's: how many numbers a device shows must not change a battle.
static float ShareByFrame(double step) {
    return static_cast<float>(std::fmod(static_cast<double>(Time::Frame()) * step, 1));
}

void DamagePointIndicator::Init(DPIManager& manager, Vector hitPoint, const IndicatorLook& look, float timescale) {
    dpiManager = manager;
    _look = look;
    TextStyle& style = DamageAmountText->style;
    style.colour = look.colour;
    style.lowerColour = look.lowerColour;
    style.size = FontSize + look.extraSize;
    _letterSize = LetterShare * (style.size * Object().Parent()->WorldScale().x);
    Object().rotation = Rotation::AboutZ(look.tilt);

    _hitPoint = hitPoint;
    _way.x = Mixed(-xzAxisMoveThreshold, xzAxisMoveThreshold, ShareByFrame(0.618));
    _way.y = yAxisMoveThreshold * Mixed(yAxisMoveThresholdOffset, 1.f, ShareByFrame(0.755));
    _timescale = timescale;
    _startTime = Time::Game();
    _sums = nullptr;
    _sum = _shownSum = _lastHitAge = 0;
}

void DamagePointIndicator::Say(std::string text) { DamageAmountText->text = std::move(text); }

void DamagePointIndicator::Count(float damage, const DamageSums& sums) {
    _sums = &sums;
    _sum = damage;
    ShowSum();
}

bool DamagePointIndicator::Gathers(const DamageSums& sums, const IndicatorLook& look) const {
    return _sums == &sums && _look == look && Age() < _gatherSeconds;
}

void DamagePointIndicator::Add(float damage) { _sum += damage; }

void DamagePointIndicator::ShowSum() {
    _shownSum = _sum;
    std::string& text = DamageAmountText->text;
    text = VNTExtension::ToStringWhole(_sum);
    if (_look.shouts) text += '!';
}

Area DamagePointIndicator::Room() const {
    const auto letters = static_cast<float>(std::min(DamageAmountText->text.size(), MostLetters));
    const float width = _letterSize.x * (letters + 0.5f) + std::abs(_way.x);  // a sum may grow by a digit
    return Area::Around(_hitPoint + _way / 2, {width, _letterSize.y + _way.y});
}

bool DamagePointIndicator::GivesWayTo(const DamagePointIndicator& newcomer) const {
    const bool isHalfGone = Age() - _lastHitAge > fadeOutBeginningDelay + fadeOutDuration / 2;
    return isHalfGone || (newcomer._look.shouts && _sums && !_look.shouts);
}

static float ShareOf(float age, float seconds) { return seconds > 0 ? std::clamp(age / seconds, 0.0f, 1.0f) : 1; }

static float PopScale(float age, float from) {
    const float share = 2 * ShareOf(age, PopSeconds);
    return share < 1 ? Mixed(from, PopPeak, share) : Mixed(PopPeak, 1, share - 1);
}

void DamagePointIndicator::c_Update() {
    const float age = Age();
    if (_sum != _shownSum) {
        ShowSum();
        _lastHitAge = age;
    }
    const float sinceHit = age - _lastHitAge;
    const float fading = ShareOf(sinceHit - fadeOutBeginningDelay, fadeOutDuration);
    if (fading >= 1) return dpiManager->ReturnToPool(*this);

    const Vector along{OutQuad.At(ShareOf(age, moveDuration / 2)), OutQuad.At(ShareOf(age, moveDuration))};
    Object().SetWorldPosition(_hitPoint + _way * along);
    const float gone = fading * fading * fading;  // late and quickly: half-clear letters are only a smudge
    const float size = PopScale(sinceHit, _lastHitAge > 0 ? 1 : 0.4f) * (1 - gone / 2);
    Object().scale = {size, size, 1};
    canvasGroup->alpha = 1 - gone;
}
