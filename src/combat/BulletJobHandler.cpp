#include "combat/BulletJobHandler.h"
#include "combat/HittableTargetManager.h"

void BulletJobHandler::Describe(Description& handler) {
    handler.Fields<&BulletJobHandler::PoolInfoList, &BulletJobHandler::EnemyBulletPool, &BulletJobHandler::ArcaneEnemyBulletPool>();
}

void BulletJobHandler::Register(RPGBullet& bullet) {
    BulletJobHandler* handler = Instance();
    if (!handler || bullet._isRegistered) return;
    bullet._isRegistered = true;
    handler->_bullets.emplace_back(bullet);
}

RPGBullet* BulletJobHandler::GetBullet(const UniqueKey& uniqueKey) {
    const BulletJobHandler* handler = Instance();
    if (handler && handler->PoolInfoList.ContainsKey(uniqueKey)) return handler->PoolInfoList.GetValue(uniqueKey)->GetPoolObject<RPGBullet>();
    Log::Error("there is no pool for the bullets of ", uniqueKey.path);
    return nullptr;
}

// All move and touch first. Only then others are told, from the last bullet to the first, as they may start or end any bullet.
void BulletJobHandler::OnFixedStep() {
    _hits.clear();
    _collided.clear();
    _spent.clear();
    for (const Team team : {Team::Player, Team::Enemy}) {
        Side& side = _sides[static_cast<size_t>(team)];
        side.field = &HittableTargetManager::Field(team);
        side.lastHits.assign(side.field->Count(), -1);
    }
    size_t kept = 0;
    for (size_t i = 0; i < _bullets.size(); ++i) {
        FetchAhead(i);
        RPGBullet* bullet = _bullets[i];
        if (!bullet) continue;
        if (!bullet->isAlive || !bullet->IsRunning()) {
            bullet->_isRegistered = false;
            continue;
        }
        _bullets[kept++] = _bullets[i];
        Move(*bullet);
    }
    _bullets.resize(kept);
    for (size_t i = _collided.size(); i-- > 0;)
        if (_collided[i]) TellCollision(*_collided[i]);
    for (const Side& side : _sides) Deliver(side);
    for (size_t i = _spent.size(); i-- > 0;)
        if (RPGBullet* bullet = _spent[i]; bullet && bullet->isAlive && !bullet->CanStayAlive()) bullet->Die();
}

static void Fetch(const void* place) {
    __builtin_prefetch(place);
    __builtin_prefetch(static_cast<const char*>(place) + 64);
}

// Bullets lie scattered in memory. What the next ones need is on its way while this one moves.
void BulletJobHandler::FetchAhead(size_t number) const {
    if (number + 12 < _bullets.size()) Fetch(_bullets[number + 12].Get());
    const RPGBullet* next = number + 6 < _bullets.size() ? _bullets[number + 6].Get() : nullptr;
    if (!next) return;
    Fetch(&next->Object().position);
    Fetch(next->Collider.Get());
}

void BulletJobHandler::Move(RPGBullet& bullet) {
    if (bullet.HasHitsLeft()) {
        if (!bullet.IsAliveInfinitely) bullet.AliveTimer = std::max(bullet.AliveTimer - Time::Step(), 0.f);
        const Vector place = bullet.WorldPosition() + bullet.TravelDirection * (bullet.TravelSpeed * Time::Step());
        bullet.Object().SetWorldPosition(place);
        Collide(bullet, place);
    }
    if (!bullet.CanStayAlive()) _spent.emplace_back(bullet);
}

void BulletJobHandler::Collide(RPGBullet& bullet, Vector place) {
    if (!bullet.Collider) return;
    Side& side = _sides[static_cast<size_t>(bullet.CollideWith)];
    const TargetField& field = *side.field;
    for (const size_t number : field.Touching(Outline::Of(*bullet.Collider, place))) {
        const HittableTarget* target = field.Get(number);
        if (!target || target->Registration() == bullet.IgnoreTargetIdx) continue;
        if (bullet._collidedTarget < 0) _collided.emplace_back(bullet);
        bullet._collidedTarget = static_cast<int>(number);
        if (!bullet.HasInfinitePenetration) --bullet.PenetrationRemaining;
        --bullet.RicochetRemaining;

        side.lastHits[number] = static_cast<int>(_hits.size());
        _hits.push_back({bullet.HitData, place});
        _hits.back().data.IgnoreAbsorb = false;
        const bool willKill = !target->IsInvulnurable && bullet.HitData.damage >= target->HealthRemaining();
        if (!willKill) bullet.IgnoreTargetIdx = target->Registration();
        if (bullet.RicochetRemaining >= 0) bullet._nextTarget = field.Nearest(place, number);
        if (!bullet.HasHitsLeft()) return;
    }
}

void BulletJobHandler::TellCollision(RPGBullet& bullet) {
    const TargetField& field = *_sides[static_cast<size_t>(bullet.CollideWith)].field;
    const Ref<RPGBullet> remembered = bullet;
    if (const int number = std::exchange(bullet._collidedTarget, -1); number >= 0)
        if (HittableTarget* target = field.Get(static_cast<size_t>(number))) bullet.OnCollided.Raise(bullet, *target);
    if (!remembered) return;
    const int next = std::exchange(bullet._nextTarget, -1);
    const HittableTarget* target = next >= 0 && bullet.RicochetRemaining >= 0 ? field.Get(static_cast<size_t>(next)) : nullptr;
    if (target) bullet.StartJourney(bullet.WorldPosition(), target->WorldPosition(), bullet.IgnoreTargetIdx);
}

void BulletJobHandler::Deliver(const Side& side) {
    for (size_t number = side.lastHits.size(); number-- > 0;) {
        if (side.lastHits[number] < 0) continue;
        const Hit hit = _hits[static_cast<size_t>(side.lastHits[number])];
        HittableTarget* target = side.field->Get(number);
        if (!target || hit.data.damage <= 0) continue;
        target->DamageSourcePosition = hit.from;
        target->ReceiveHit(hit.data);
    }
}
