#include "combat/RPGBulletShooter.h"
#include "combat/BulletJobHandler.h"
#include "combat/HittableTarget.h"

void RPGBulletShooter::Describe(Description& shooter) {
    Attacker::Describe(shooter);
    shooter.Fields<&RPGBulletShooter::BulletKey, &RPGBulletShooter::Penetation, &RPGBulletShooter::Ricochet>();
}

void RPGBulletShooter::Attack() {
    Attacker::Attack();
    RPGBullet* bullet = Target ? MakeBullet() : nullptr;
    if (!bullet) return;
    bullet->StartJourney(*this, Target);
    BulletSpawned.Raise(*bullet);
}

void RPGBulletShooter::Attack(Vector position) {
    Attacker::Attack();
    RPGBullet* bullet = MakeBullet();
    if (!bullet) return;
    bullet->Object().scale = {1, 1, 1};
    bullet->StartJourney(WorldPosition(), position);
    BulletSpawned.Raise(*bullet);
}

RPGBullet* RPGBulletShooter::MakeBullet() {
    RPGBullet* bullet = BulletKey ? BulletJobHandler::GetBullet(*BulletKey) : nullptr;
    if (!bullet) return nullptr;
    bullet->TravelSpeed = GetBulletSpeed(bullet->TravelSpeed);
    HitDataCalculated.knockBack = GetKnockBack(HitDataCalculated.knockBack);
    bullet->HitData = HitDataCalculated;
    bullet->penetration = bullet->PenetrationRemaining = Penetation;
    bullet->ricochet = bullet->RicochetRemaining = Ricochet;
    bullet->OnCollided.Add<&RPGBulletShooter::OnCollided>(this);
    return bullet;
}

void RPGBulletShooter::OnCollided(RPGBullet& bullet, HittableTarget& target) {
    ConfirmAttackDelivery(target);
    BulletCollided.Raise(bullet, target);
}

void RPGBulletSplitterOnCollision::Describe(Description& splitter) {
    using Splitter = RPGBulletSplitterOnCollision;
    splitter.Fields<&Splitter::bulletShooter, &Splitter::BulletKey, &Splitter::splitChance, &Splitter::bulletCount,
                    &Splitter::splitDirection, &Splitter::splitRotationAxis, &Splitter::firstToLastAngle,
                    &Splitter::damageMultiplier, &Splitter::bulletScale, &Splitter::penetation, &Splitter::ricochet>();
}

void RPGBulletSplitterOnCollision::OnWake() {
    if (bulletShooter) bulletShooter->BulletCollided.Add<&RPGBulletSplitterOnCollision::OnBulletCollided>(this);
}

void RPGBulletSplitterOnCollision::OnBulletCollided(RPGBullet& bullet, HittableTarget& target) {
    if (!splitChance.IsSuccess() || !BulletKey) return;
    const float firstAngle = bulletCount > 1 ? -firstToLastAngle / 2 : 0;
    const float spread = bulletCount > 1 ? firstToLastAngle / static_cast<float>(bulletCount - 1) : 0;
    for (int i = 0; i < bulletCount; ++i) {
        RPGBullet* split = BulletJobHandler::GetBullet(*BulletKey);
        if (!split) return;
        split->Object().scale = Vector{1, 1, 1} * bulletScale;
        split->HitData = bullet.HitData;
        split->HitData.damage *= damageMultiplier;
        split->WearColoursOf(bullet);
        split->penetration = split->PenetrationRemaining = penetation;
        split->ricochet = split->RicochetRemaining = ricochet;
        split->OnCollided.Add<&RPGBulletSplitterOnCollision::OnSplitBulletCollided>(this);
        const Vector way = VectorUtils::Rotated(splitDirection.Normalized(),
                                                firstAngle + spread * static_cast<float>(i), splitRotationAxis);
        split->StartJourney(bullet.WorldPosition(), target.WorldPosition() + way, bullet.IgnoreTargetIdx);
        SplitBulletSpawned.Raise(bullet);
    }
}
