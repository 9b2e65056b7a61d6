#include "combat/TeamSetter.h"
#include "combat/AutoHitSender.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/TargetScanner.h"

void TeamSetter::Describe(Description& setter) {
    setter.Fields<&TeamSetter::playerVisual, &TeamSetter::enemyVisual, &TeamSetter::hittableTargets,
                  &TeamSetter::targetScanners, &TeamSetter::hitboxes, &TeamSetter::autoHitSenders,
                  &TeamSetter::CurrentTeam>();
}

void TeamSetter::SetTeam(Team team) {
    CurrentTeam = team;
    const Team opponent = GetOpponent(team);
    for (HittableTarget& target : Living(hittableTargets)) {
        const bool wasRegistered = target.IsRegistered();
        target.Unregister();  // a target changes sides as a new one
        target.Type = team;
        if (wasRegistered) target.Register();
    }
    for (TargetScanner& scanner : Living(targetScanners)) scanner.TargetTypeToScan = opponent;
    for (Hitbox& hitbox : Living(hitboxes)) hitbox.CollideWith = opponent;
    for (AutoHitSender& sender : Living(autoHitSenders)) sender.CollideWith = opponent;
    if (playerVisual) playerVisual->SetActive(team == Team::Player);
    if (enemyVisual) enemyVisual->SetActive(team == Team::Enemy);
}
