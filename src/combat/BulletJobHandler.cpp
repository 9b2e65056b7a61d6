#include "combat/BulletJobHandler.h"
#include "combat/FetchAhead.h"
#include "combat/HittableTargetManager.h"

void BulletJobHandler::Describe(Description& handler) {
    handler.Fields<&BulletJobHandler::PoolInfoList, &BulletJobHandler::EnemyBulletPool, &BulletJobHandler::ArcaneEnemyBulletPool>();
}

void BulletJobHandler::Register(RPGBullet& bullet) {
    BulletJobHandler* handler = Instance();
    if (!handler || bullet._isRegistered) return;
    bullet._isRegistered = true;
    handler->_bullets.emplace_back(bullet);
    handler->_flights.emplace_back();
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
    for (size_t i = 0; i < _flights.size(); ++i) {
        if (i + 16 < _flights.size()) {
            const Flight& next = _flights[i + 16];
            if (next.journey.IsOver()) Fetch(_bullets[i + 16].Get(), 3);
            else Fetch(&next.object->position);
        }
        if (_flights[i].journey.IsOver() && !Begin(_flights[i], _bullets[i])) continue;
        if (kept < i) {
            _flights[kept] = _flights[i];
            _bullets[kept] = _bullets[i];
        }
        Fly(kept++);
    }
    _flights.resize(kept);
    _bullets.resize(kept);
    for (size_t i = _collided.size(); i-- > 0;) {
        if (i >= 4) Fetch(_collided[i - 4].Get(), 6);
        if (_collided[i]) TellCollision(*_collided[i]);
    }
    for (const Side& side : _sides) Deliver(side);
    for (size_t i = _spent.size(); i-- > 0;) {
        if (i >= 4) Fetch(_spent[i - 4].Get(), 6);
        if (RPGBullet* bullet = _spent[i]; bullet && bullet->isAlive && !bullet->CanStayAlive()) bullet->Die();
    }
}

// Notes what a journey needs until it meets somebody. False for a bullet that flies no more.
bool BulletJobHandler::Begin(Flight& flight, RPGBullet* bullet) {
    if (!bullet) return false;
    if (!bullet->isAlive || !bullet->IsRunning()) return bullet->_isRegistered = false;
    bullet->_journey = Lifetime::Begin();
    flight = {.journey = bullet->_journey, .object = &bullet->Object(), .place = bullet->WorldPosition(), .side = bullet->CollideWith};
    if (!bullet->HasHitsLeft()) return true;    // it ends in this step, where it is
    flight.direction = bullet->TravelDirection;
    flight.speed = bullet->TravelSpeed;
    flight.secondsLeft = bullet->IsAliveInfinitely ? INFINITY : bullet->AliveTimer;
    if (!bullet->Collider) return true;
    flight.isBox = bullet->Collider->CollisionShape == RPGCollider::Shape::Box;
    flight.radiusSquared = Outline::Of(*bullet->Collider, {}).radiusSquared;
    return true;
}

void BulletJobHandler::Fly(size_t number) {
    Flight& flight = _flights[number];
    flight.secondsLeft = std::max(flight.secondsLeft - Time::Step(), 0.f);
    const Vector place = flight.place += flight.direction * (flight.speed * Time::Step());
    flight.object->SetWorldPosition(place);
    const RPGCollider* box = flight.isBox ? _bullets[number]->Collider.Get() : nullptr;
    const Outline outline = box ? Outline::Of(*box, place) : Outline{.centre = place, .radiusSquared = flight.radiusSquared};
    const auto& touched = _sides[static_cast<size_t>(flight.side)].field->Touching(outline);
    if (touched.empty() && flight.secondsLeft > 0) return;

    RPGBullet& bullet = *_bullets[number];
    bullet.CollideWith = flight.side;
    if (!bullet.IsAliveInfinitely) bullet.AliveTimer = flight.secondsLeft;
    Collide(bullet, place, touched);
    if (!bullet.CanStayAlive()) _spent.emplace_back(bullet);
}

void BulletJobHandler::Collide(RPGBullet& bullet, Vector place, const std::vector<uint32_t>& touched) {
    Side& side = _sides[static_cast<size_t>(bullet.CollideWith)];
    const TargetField& field = *side.field;
    for (const size_t number : touched) {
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
