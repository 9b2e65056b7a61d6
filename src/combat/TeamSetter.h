#pragma once
#include "combat/HitData.h"
#include "scene/SceneObject.h"

class AutoHitSender;
class Hitbox;
class HittableTarget;
class TargetScanner;

// Turns a whole figure to one side: its targets belong to it, its weapons aim at the other one.
class TeamSetter : public Component {
public:
    static void Describe(Description& setter);
    void SetTeam(Team team);
    static Team GetOpponent(Team team) { return team == Team::Enemy ? Team::Player : Team::Enemy; }
    SceneObject* PlayerVisual() const { return playerVisual; }

    Team CurrentTeam = Team::Player;

private:
    Ref<SceneObject> playerVisual, enemyVisual;
    std::vector<Ref<HittableTarget>> hittableTargets;
    std::vector<Ref<TargetScanner>> targetScanners;
    std::vector<Ref<Hitbox>> hitboxes;
    std::vector<Ref<AutoHitSender>> autoHitSenders;
};
