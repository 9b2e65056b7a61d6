#include "combat/enemies/CrowdMember.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"

void CrowdMember::Describe(Description& member) { member.Fields<&CrowdMember::_arrivedWeight>(); }

void CrowdMember::OnWake() {
    _enemy = Get<EnemyEntity>();
    _walkingWeight = Get<Movable>()->Weight;
    if (const auto* enemies = EnemyManager::Instance()) _roadHalfWidth = enemies->RoadHalfWidth();
}

void CrowdMember::OnLateFrame() {
    Movable& movable = *_enemy->Movable;
    movable.Weight = _enemy->HasReachedEnd ? _arrivedWeight : _walkingWeight;
    if (movable.IsKinematic || _enemy->HasLeftRoad()) return;  // nobody pushes it
    const Vector place = WorldPosition();
    const Vector allowed{std::clamp(place.x, -_roadHalfWidth, _roadHalfWidth),
                         std::max(place.y, _enemy->targetPosition), place.z};
    if (allowed != place) Object().SetWorldPosition(allowed);
    _enemy->ReachEnd();
}
