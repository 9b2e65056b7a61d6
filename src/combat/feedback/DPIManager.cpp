#include "combat/feedback/DPIManager.h"
#include "battle/GameManager.h"
#include "core/DevicePerformanceClassifier.h"
#include "toolkit/EzPool.h"
#include "ui/Canvas.h"

void DPIManager::Describe(Description& manager) {
    manager.Fields<&DPIManager::canvas, &DPIManager::_numberPool, &DPIManager::_textPool,
                   &DPIManager::_numberPoolHolder, &DPIManager::_textPoolHolder, &DPIManager::ShowNumerber,
                   &DPIManager::minShowInterval, &DPIManager::maxPerFrame, &DPIManager::maxActive,
                   &DPIManager::minDamageToShow, &DPIManager::_leastShare, &DPIManager::_farthestFromHit,
                   &DPIManager::_hit, &DPIManager::_critical, &DPIManager::_frost, &DPIManager::_poison>();
}

void DPIManager::OnStart() {
    ApplyTierLimits(DevicePerformanceClassifier::GetTier());
    GameManager::OnShopShowEvent.Add<&DPIManager::OnShopShow>(this);
    GameManager::OnShopHideEvent.Add<&DPIManager::OnShopHide>(this);
}

void DPIManager::ApplyTierLimits(PerformanceTier tier) {
    struct Limits {
        int perFrame, active;
        float interval;
    };
    const Limits limits = tier == PerformanceTier::High     ? Limits{12, 160, 0.02f}
                          : tier == PerformanceTier::Medium ? Limits{8, 80, 0.05f}
                                                            : Limits{4, 40, 0.1f};
    maxPerFrame = limits.perFrame;
    maxActive = limits.active;
    minShowInterval = limits.interval;
}

void DPIManager::ShowDPI(float damage, Vector hitPoint, DamageKind kind, DamageSums& sums) {
    const auto place = static_cast<size_t>(kind);
    const IndicatorLook& look = *std::array{&_hit, &_critical, &_frost, &_poison}[place];
    Ref<DamagePointIndicator>& number = sums.latest[place];
    if (number && number->Gathers(sums, look)) return number->Add(damage);
    if (!MayShow(damage)) return;

    number = _numberPool->GetPoolObject<DamagePointIndicator>(_numberPoolHolder);
    if (!number) return;
    number->Init(*this, hitPoint, look, 1);
    number->Count(damage, sums);
    if (MakeRoom(*number)) Show(*number);
    else ReturnToPool(*number);
}

bool DPIManager::MayShow(float damage) {
    if (!ShowNumerber || damage < minDamageToShow || static_cast<int>(ActiveIndicators.size()) >= maxActive)
        return false;
    if (_lastShowFrame != Time::Frame()) _shownThisFrame = 0;
    _lastShowFrame = Time::Frame();
    if (_shownThisFrame >= maxPerFrame || !Time::HasCome(_lastShowTime + minShowInterval, Time::Real())) return false;
    if (damage < _leastShare * LargestShown()) return false;
    _lastShowTime = Time::Real();
    ++_shownThisFrame;
    return true;
}

float DPIManager::LargestShown() const {
    float largest = 0;
    for (const DamagePointIndicator& number : Living(ActiveIndicators)) largest = std::max(largest, number._sum);
    return largest;
}

void DPIManager::ShowText(std::string text, Vector hitPoint, Colour colour, float extraSize, float timescale) {
    auto* word = _textPool->GetPoolObject<DamagePointIndicator>(_textPoolHolder);
    if (!word) return;
    word->Init(*this, hitPoint, {.colour = colour, .extraSize = extraSize}, timescale);
    word->Say(std::move(text));
    MakeRoom(*word);
    Show(*word);
}

static bool LiesIn(const DamagePointIndicator* indicator, const Area& room) {
    return indicator && !indicator->Room().Cut(room).IsEmpty();
}

static Area RoomAt(const DamagePointIndicator& indicator, Vector offset) {
    const Area room = indicator.Room();
    return Area::Around(room.Middle() + offset, room.Size());
}

// How far it has to slide that way, past all that don't give way to it; more than the farthest if that is too far.
float DPIManager::WayToRoom(const DamagePointIndicator& newcomer, Vector direction) const {
    constexpr float Gap = 0.01f;
    float way = 0;
    while (way <= _farthestFromHit) {
        const Area room = RoomAt(newcomer, direction * way);
        const auto holder = std::ranges::find_if(ActiveIndicators, [&](const DamagePointIndicator* other) {
            return LiesIn(other, room) && !other->GivesWayTo(newcomer);
        });
        if (holder == ActiveIndicators.end()) break;
        const Area held = (*holder)->Room();
        const Vector past =
            (held.Middle() - room.Middle()) * direction + (held.Size() + room.Size()) / 2 * direction * direction;
        way += past.x + past.y + Gap;
    }
    return way;
}

// Moves it to the nearest free place beside or below its hit; above, it might end behind the top bar. Those that give
// way to it there are gone.
bool DPIManager::MakeRoom(DamagePointIndicator& newcomer) {
    std::optional<Vector> offset;
    float shortest = _farthestFromHit;
    for (const Vector direction : {Vector{1, 0}, Vector{-1, 0}, Vector{0, -1}}) {
        const float way = WayToRoom(newcomer, direction);
        if (way >= shortest) continue;
        shortest = way;
        offset = direction * way;
    }
    if (!offset) return false;

    newcomer.MoveBy(*offset);
    const Area room = newcomer.Room();
    for (size_t i = ActiveIndicators.size(); i-- > 0;)
        if (LiesIn(ActiveIndicators[i], room)) ReturnToPool(*ActiveIndicators[i]);
    return true;
}

void DPIManager::Show(DamagePointIndicator& indicator) {
    indicator.Object().SetActive(true);
    indicator.c_Update();
    ActiveIndicators.emplace_back(indicator);
}

void DPIManager::OnFixedStep() {
    for (size_t i = ActiveIndicators.size(); i-- > 0;)
        if (DamagePointIndicator* indicator = ActiveIndicators[i]) indicator->c_Update();
}

void DPIManager::ReturnToPool(DamagePointIndicator& indicator) {
    std::erase(ActiveIndicators, &indicator);
    indicator._sums = nullptr;
    indicator.canvasGroup->alpha = 0;
    indicator._poolObject->ReturnToPool();
}

void DPIManager::OnShopShow() { canvas->isVisible = false; }
void DPIManager::OnShopHide() { canvas->isVisible = true; }
