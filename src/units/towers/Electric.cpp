#include "units/towers/Electric.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "units/UnitCommon.h"
#include "units/towers/FireEntity.h"

constexpr float RebuildDelay = 0.25f;  // seconds after a death in the chain
constexpr double FlickersASecond = 18;

void ElectricLineColorSetter::Describe(Description& setter) {
    setter.Fields<&ElectricLineColorSetter::line, &ElectricLineColorSetter::levelWiseMaterial>();
}
void ElectricLineColorSetter::SetLevel(int level) const {
    if (levelWiseMaterial.empty()) return;
    const int known = std::clamp(level, 1, static_cast<int>(levelWiseMaterial.size()));
    line->from = line->to = levelWiseMaterial[static_cast<size_t>(known) - 1];
}

void ElectricLine::Describe(Description& line) {
    line.Required<&ElectricLine::lineColorSetters, &ElectricLine::midSparks, &ElectricLine::endSparks>();
    line.Fields<&ElectricLine::_kinkLength, &ElectricLine::_kinkWidth>();
}

void ElectricLine::SetLevel(int level) const {
    for (const ElectricLineColorSetter& setter : lineColorSetters) setter.SetLevel(level);
}

void ElectricLine::Shoot(const SceneObject& source, EnemyEntity& enemy, Vector offset, float speed) {
    Aim(source, enemy, offset);
    _grown = 0;
    _speed = speed;
    for (const ElectricLineColorSetter& setter : lineColorSetters) setter.line->points.clear();
}

void ElectricLine::Aim(const SceneObject& source, EnemyEntity& enemy, Vector offset) {
    Source = source;
    TargetEnemy = enemy;
    _targetOffset = offset;
    _grown = 1;
    Object().SetActive(true);
}

void ElectricLine::OnFrame() {
    if (!Source || !TargetEnemy) return;
    const bool wasGrowing = !HasReachedEnd();
    _grown = std::min(_grown + _speed * Time::Step(), 1.f);
    const Vector start = Source->WorldPosition() + SourceOffset;
    SetLine(start, Mixed(start, TargetEnemy->WorldPosition() + _targetOffset, _grown));
    if (wasGrowing && HasReachedEnd()) ReachedEnd.Raise();
}

// Its kinks are not drawn from the game's chance: what can only be seen must not change what happens.
void ElectricLine::SetLine(Vector start, Vector end) {
    const Vector way = end - start, across = Turned(way.Normalized(), 90) * _kinkWidth;
    const int parts = 2 + static_cast<int>(way.Length() / _kinkLength);
    const auto flicker = static_cast<float>(std::fmod(std::floor(Time::Game() * FlickersASecond), 1000));
    std::vector<Vector>& points = lineColorSetters.front().line->points;
    points.assign(1, start);
    for (int i = 1; i < parts; ++i) {
        const auto kink = static_cast<float>(i);
        const float swing = (0.65f + 0.35f * std::sin(kink * kink * 3.1f + flicker * 2.3f)) * (i % 2 ? 1.f : -1.f);
        const float slide = 0.3f * std::sin(kink * 5.7f + flicker * 4.1f);
        points.push_back(Mixed(start, end, (kink + slide) / static_cast<float>(parts)) + across * swing);
    }
    points.push_back(end);
    for (const ElectricLineColorSetter& setter : lineColorSetters) setter.line->points = points;
    PositionSparks(start, end);
}

void ElectricLine::PositionSparks(Vector start, Vector end) const {
    midSparks->Object().SetWorldPosition(Mixed(start, end, 0.5f));
    endSparks->Object().SetWorldPosition(end);
}

void UnitEntityElectric::Describe(Description& unit) {
    using Tower = UnitEntityElectric;
    UnitBase::Describe(unit);
    unit.Required<&Tower::_line, &Tower::spawnPoint, &Tower::muzzleVfx>();
    unit.Fields<&Tower::damageTicks, &Tower::tickDuration, &Tower::travelSpeed, &Tower::enemyOffset, &Tower::chainCount,
                &Tower::_spreadFreezeDuration>();
}

void UnitEntityElectric::MakeLines() {
    for (int i = 0; i <= chainCount; ++i) {
        ElectricLine& line = _line.Make(Object());
        line.Stop();
        if (i == 0) line.ReachedEnd.Add<&UnitEntityElectric::OnReachedEnd>(this);
        else line.SourceOffset = enemyOffset;
        _electricLines.emplace_back(line);
    }
}

void UnitEntityElectric::RefreshLineLevels() const {
    for (const ElectricLine& line : Living(_electricLines)) line.SetLevel(UnitCommon->MergeLevel());
}

void UnitEntityElectric::OnReadyFill() {
    if (_isHitting || !BeginChain()) return;
    if (_electricLines.empty()) MakeLines();
    RefreshLineLevels();
    _isHitting = true;
    _currentTick = 0;
    _currentTickTimer = 0;
    muzzleVfx->Play();
    _electricLines[0]->Shoot(*spawnPoint, *_firstEnemy, enemyOffset, travelSpeed);
    OnActivate(nullptr);
}

// The chain

bool UnitEntityElectric::BeginChain() {
    if (!FindTarget() || TargettedEnemy->IsDead) return false;
    _firstEnemy = TargettedEnemy;
    Affect(*_firstEnemy);
    _nextEnemies = EnemyManager::Instance()->GetClosestEnemiesFromPoint(_firstEnemy->WorldPosition());
    std::erase(_nextEnemies, _firstEnemy);
    return true;
}

// A star around the first enemy, not a path from one to the next.
void UnitEntityElectric::Branch(bool isAtOnce) {
    size_t used = 1;
    for (EnemyEntity& enemy : Living(_nextEnemies)) {
        if (used == _electricLines.size()) break;
        if (enemy.IsDead) continue;
        Affect(enemy);
        ElectricLine& line = *_electricLines[used++];
        if (isAtOnce) line.Aim(_firstEnemy->Object(), enemy, enemyOffset);
        else line.Shoot(_firstEnemy->Object(), enemy, enemyOffset, travelSpeed);
    }
    StopAllElectricLines(used);
}

void UnitEntityElectric::Affect(EnemyEntity& enemy) {
    _affectedEnemies.emplace_back(enemy);
    enemy.OnLifeEndEvent.Add<&UnitEntityElectric::OnAnyEnemyDied>(this);
}

void UnitEntityElectric::OnAnyEnemyDied(EnemyEntity& enemy) {
    std::erase(_affectedEnemies, &enemy);
    for (ElectricLine& line : Living(_electricLines)) line.TargetEnemy = nullptr;
    _recalculateEnemiesTimer.Kill();
    _recalculateEnemiesTimer = After(RebuildDelay, [this] { RecalculateEnemies(); });
}

void UnitEntityElectric::RecalculateEnemies() {
    ForgetChain();
    if (!BeginChain()) return EndDischarge();
    _electricLines[0]->Aim(*spawnPoint, *_firstEnemy, enemyOffset);
    Branch(true);
}

void UnitEntityElectric::ForgetChain() {
    for (EnemyEntity& enemy : Living(_affectedEnemies))
        enemy.OnLifeEndEvent.Remove<&UnitEntityElectric::OnAnyEnemyDied>(this);
    _affectedEnemies.clear();
    _nextEnemies.clear();
    _firstEnemy = nullptr;
}

// The discharge

void UnitEntityElectric::OnFixedStep() {
    if (!_isHitting) return;
    _currentTickTimer += Time::Step();
    if (!Time::HasCome(tickDuration, _currentTickTimer)) return;
    _currentTickTimer = 0;
    Tick();
    if (++_currentTick >= damageTicks) EndDischarge();
}

bool UnitEntityElectric::AnyHas(StatusEffects status) const {
    return std::ranges::any_of(_affectedEnemies,
                               [status](const EnemyEntity* enemy) { return enemy && enemy->HasStatus(status); });
}

void UnitEntityElectric::Tick() {
    RefreshLineLevels();
    const bool burns = CanBurn(), freezes = CanFreeze();
    const HitData hit = DrawRunHit(Damage(), 1, UnitCommon);
    const std::vector struck(_affectedEnemies.rbegin(), _affectedEnemies.rend());  // those who die leave the list
    for (EnemyEntity& enemy : Living(struck)) {
        if (enemy.IsDead) continue;
        enemy.TakeHit(hit);
        if (burns) FireEntity::Ignite(enemy, Damage());
        if (freezes) enemy.Freeze(_spreadFreezeDuration);
        UnitCommon->OnHitEnemyEvent.Raise(&enemy, nullptr);
    }
}

void UnitEntityElectric::StopAllElectricLines(size_t startIdx) const {
    for (size_t i = startIdx; i < _electricLines.size(); ++i) _electricLines[i]->Stop();
}

void UnitEntityElectric::EndDischarge() {
    _isHitting = false;
    _recalculateEnemiesTimer.Kill();
    ForgetChain();
    muzzleVfx->Stop();
    StopAllElectricLines(0);
}

void UnitEntityElectric::OnWaveEnd() {
    UnitBase::OnWaveEnd();
    EndDischarge();
}
