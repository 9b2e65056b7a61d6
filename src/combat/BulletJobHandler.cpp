/*
 * Flies the scene's bullets in fixed steps over three parallel lists, in which one index means the
 * same bullet. A step refreshes the flights whose journey is over, moves them all, and looks at
 * the bullet itself only where it touched a target or its time ran out. Hits are merely noted in
 * that pass. Collision events, the hits on targets and the deaths of spent bullets follow in this
 * order, when no list is being walked that their handlers could disturb.
 */
#include "combat/BulletJobHandler.h"
#include "combat/HittableTargetManager.h"

void BulletJobHandler::Describe(Description& handler) {
    handler.Fields<&BulletJobHandler::PoolInfoList, &BulletJobHandler::EnemyBulletPool,
                   &BulletJobHandler::ArcaneEnemyBulletPool>();
}

void BulletJobHandler::Register(RPGBullet& bullet) {
    BulletJobHandler* handler = Instance();
    if (!handler || bullet._isRegistered) return;
    bullet._isRegistered = true;
    // The three lists must grow together, or the indexes no longer match.
    handler->_bullets.emplace_back(bullet);
    handler->_journeys.emplace_back();
    handler->_flights.emplace_back();
}

// It stays below its pool while it flies: handing thousands from parent to parent costs more than flying them.
RPGBullet* BulletJobHandler::GetBullet(const UniqueKey& uniqueKey) {
    const BulletJobHandler* handler = Instance();
    if (handler && handler->PoolInfoList.ContainsKey(uniqueKey)) {
        EzPool& pool = *handler->PoolInfoList.GetValue(uniqueKey);
        return pool.GetPoolObject<RPGBullet>(&pool.Object());
    }
    Log::Error("there is no pool for the bullets of ", uniqueKey.path);
    return nullptr;
}

// While a bullet flies, only its flight counts down; its own AliveTimer is written back in MeetAll
// and is out of date until then.
float BulletJobHandler::SecondsLeft(const RPGBullet& bullet) {
    if (const BulletJobHandler* handler = Instance())
        for (size_t number = 0; number < handler->_bullets.size(); ++number)
            if (handler->_bullets[number] == &bullet) return handler->_flights[number].secondsLeft;
    return bullet.AliveTimer;
}

// Each entry is tested just before its turn, as the work on an earlier one may have destroyed it.
template <class Work>
static void FromLastToFirst(const std::vector<Ref<RPGBullet>>& bullets, Work work) {
    for (size_t i = bullets.size(); i-- > 0;)
        if (bullets[i]) work(*bullets[i]);
}

// All move and touch first. Only then others are told, from the last bullet to the first, as they may start or end any
// bullet.
void BulletJobHandler::OnFixedStep() {
    for (const Team team : {Team::Player, Team::Enemy}) {
        Side& side = SideOf(team);
        side.field = &HittableTargetManager::Field(team);
        // Here -1 means that nobody has hit this target in the step; other values are indexes into
        // _hits.
        side.lastHits.assign(side.field->Count(), -1);
    }
    BeginJourneys();
    FlyAll();
    MeetAll();
    FromLastToFirst(_collided, [this](RPGBullet& bullet) { TellCollision(bullet); });
    for (const Side& side : _sides) Deliver(side);
    FromLastToFirst(_spent, [](RPGBullet& bullet) {
        // Asked again, because a collision handler may have ended the bullet or given it more to
        // live on since MeetAll listed it.
        if (bullet.isAlive && !bullet.CanStayAlive()) bullet.Die();
    });
}

// Notes anew the flights of those that were sent, turned or stopped since the last step.
void BulletJobHandler::BeginJourneys() {
    for (size_t number = 0; number < _journeys.size(); ++number) {
        if (!_journeys[number].IsOver()) continue;
        RPGBullet* bullet = _bullets[number];
        const bool flies = bullet && bullet->isAlive && bullet->IsRunning();
        // A bullet that rests is free to register again later; its empty flight makes FlyAll drop
        // this entry.
        if (bullet) bullet->_isRegistered = flies;
        // The bullet and the list share one Lifetime, so that when the bullet's journey ends, its
        // flight is noted anew here.
        if (flies) _journeys[number] = bullet->_journey = Lifetime::Begin();
        _flights[number] = flies ? FlightOf(*bullet) : Flight{};
    }
}

BulletJobHandler::Flight BulletJobHandler::FlightOf(const RPGBullet& bullet) {
    Flight flight{.object = &bullet.Object(), .place = bullet.WorldPosition(), .side = bullet.CollideWith};
    // The defaults see to that: with zero seconds left Fly records a meeting, and a radius of
    // minus infinity touches nobody.
    if (!bullet.HasHitsLeft()) return flight;  // it ends in this step, where it is
    flight.direction = bullet.TravelDirection;
    flight.speed = bullet.TravelSpeed;
    // Infinity less a step is still infinity, so such a flight never runs out of time.
    flight.secondsLeft = bullet.IsAliveInfinitely ? INFINITY : bullet.AliveTimer;
    if (!bullet.Collider) return flight;
    flight.isBox = bullet.Collider->CollisionShape == RPGCollider::Shape::Box;
    // A circle needs only this radius during the flight; for a box Fly makes a new outline in each
    // step.
    flight.radiusSquared = Outline::Of(*bullet.Collider, {}).radiusSquared;
    return flight;
}

// Those that fly no more leave the lists on the way.
void BulletJobHandler::FlyAll() {
    _meetings.clear();
    _touched.clear();
    size_t kept = 0;
    for (size_t i = 0; i < _flights.size(); ++i) {
        if (!_flights[i].object) continue;
        // Closes gaps and keeps the order: if entry 1 of 0 to 3 is empty, 2 moves to 1, 3 moves to
        // 2, and the lists shrink to three. Since kept never exceeds i, no entry is overwritten
        // before it was read.
        if (kept < i) {
            _bullets[kept] = _bullets[i];
            _journeys[kept] = _journeys[i];
            _flights[kept] = _flights[i];
        }
        Fly(kept++);
    }
    _bullets.resize(kept);
    _journeys.resize(kept);
    _flights.resize(kept);
}

void BulletJobHandler::Fly(size_t number) {
    Flight& flight = _flights[number];
    flight.secondsLeft = std::max(flight.secondsLeft - Time::Step(), 0.f);
    const Vector place = flight.place += flight.direction * (flight.speed * Time::Step());
    flight.object->SetWorldPosition(place);
    const RPGCollider* box = flight.isBox ? _bullets[number]->Collider.Get() : nullptr;
    const Outline outline =
        box ? Outline::Of(*box, place) : Outline{.centre = place, .radiusSquared = flight.radiusSquared};
    const auto touched = SideOf(flight.side).field->Touching(outline);
    if (touched.empty() && flight.secondsLeft > 0) return;
    // A meeting names its slice of _touched: with 5 numbers already there and 2 targets touched,
    // first is 5 and count is 2. So the size must be read before the numbers are added.
    _meetings.push_back({static_cast<uint32_t>(number), place, flight.secondsLeft, flight.side,
                         static_cast<uint32_t>(_touched.size()), static_cast<uint32_t>(touched.size())});
    for (const uint32_t target : touched) _touched.push_back(target);
}

// Only now are the bullets themselves looked at, and only these few.
void BulletJobHandler::MeetAll() {
    _hits.clear();
    _collided.clear();
    _spent.clear();
    for (const Meeting& meeting : _meetings) {
        RPGBullet& bullet = *_bullets[meeting.bullet];
        bullet.CollideWith = meeting.side;
        // Brings the bullet's own timer up to date before CanStayAlive is asked below.
        if (!bullet.IsAliveInfinitely) bullet.AliveTimer = meeting.secondsLeft;
        Collide(bullet, meeting.place, std::span(_touched).subspan(meeting.first, meeting.count));
        if (!bullet.CanStayAlive()) _spent.emplace_back(bullet);
    }
}

void BulletJobHandler::Collide(RPGBullet& bullet, Vector place, std::span<const uint32_t> touched) {
    Side& side = SideOf(bullet.CollideWith);
    const TargetField& field = *side.field;
    for (const size_t number : touched) {
        const HittableTarget* target = field.Get(number);
        // Keeps a bullet that is still inside the target it hit last from hitting it again.
        if (!target || target->Registration() == bullet.IgnoreTargetIdx) continue;
        // A negative number means no collision yet in this step, so the bullet is listed once
        // however many it touches. The last target it hits is the one that OnCollided names.
        if (bullet._collidedTarget < 0) _collided.emplace_back(bullet);
        bullet._collidedTarget = static_cast<int>(number);
        if (!bullet.HasInfinitePenetration) --bullet.PenetrationRemaining;
        --bullet.RicochetRemaining;

        // A later hit replaces the index of an earlier one: if hits 3 and 7 both strike this
        // target, only 7 is delivered.
        side.lastHits[number] = static_cast<int>(_hits.size());
        _hits.push_back({bullet.HitData, place});
        _hits.back().data.IgnoreAbsorb = false;
        // An estimate from the raw damage and the health before this step's hits: 30 against 25
        // counts as a kill, and the target isn't remembered as one to ignore.
        const bool willKill = !target->IsInvulnurable && bullet.HitData.damage >= target->HealthRemaining();
        if (!willKill) bullet.IgnoreTargetIdx = target->Registration();
        // The count is already lowered here: one ricochet left becomes 0 and still turns the
        // bullet, the next collision makes it -1 and doesn't.
        if (bullet.RicochetRemaining >= 0) bullet._nextTarget = field.Nearest(place, number);
        if (!bullet.HasHitsLeft()) return;
    }
}

void BulletJobHandler::TellCollision(RPGBullet& bullet) {
    const TargetField& field = *SideOf(bullet.CollideWith).field;
    // The handlers of OnCollided may destroy the bullet; this reference tells whether it is still
    // there.
    const Ref<RPGBullet> remembered = bullet;
    if (const int number = std::exchange(bullet._collidedTarget, -1); number >= 0)
        if (HittableTarget* target = field.Get(static_cast<size_t>(number))) bullet.OnCollided.Raise(bullet, *target);
    if (!remembered) return;
    const int next = std::exchange(bullet._nextTarget, -1);
    // The ricochets are checked once more, as a handler may have changed them, and the next target
    // may be gone by now.
    const HittableTarget* target =
        next >= 0 && bullet.RicochetRemaining >= 0 ? field.Get(static_cast<size_t>(next)) : nullptr;
    if (target) bullet.StartJourney(bullet.WorldPosition(), target->WorldPosition(), bullet.IgnoreTargetIdx);
}

void BulletJobHandler::Deliver(const Side& side) {
    for (size_t number = side.lastHits.size(); number-- > 0;) {
        if (side.lastHits[number] < 0) continue;
        const Hit hit = _hits[static_cast<size_t>(side.lastHits[number])];
        HittableTarget* target = side.field->Get(number);
        // Looked up only now, because an earlier hit may have removed the target. Bullets without
        // damage collide, but their hits end here.
        if (!target || hit.data.damage <= 0) continue;
        // Set before the hit, so that whatever the hit sets off can already read where it came
        // from.
        target->DamageSourcePosition = hit.from;
        target->ReceiveHit(hit.data);
    }
}
