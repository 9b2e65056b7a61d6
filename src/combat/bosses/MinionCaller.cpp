#include "combat/bosses/MinionCaller.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/UniqueKey.h"

void MinionCaller::Describe(Description& caller) { caller.Fields<&MinionCaller::vfxs, &MinionCaller::_callSfx>(); }

bool MinionCaller::Call(const Template<EnemyEntity>& kind, Vector place) const {
    if (!GameManager::IsInState(GameState::Gameplay)) return false;
    EnemyManager& enemies = *EnemyManager::Instance();
    EnemyEntity* minion = enemies.TakeFromPool(*kind->UniqueKey, place);
    if (!minion) {
        Log::Error("not spawning minions : enemy == null ", kind->UniqueKey->path);
        return false;
    }
    minion->Initialize(enemies.TargetPosition->WorldPosition().y, true);
    minion->Move();
    minion->PopUp();
    enemies.RegisterEnemy(minion);
    WaveManager::Instance()->OnSpawnExtraEnemy();
    PlayVfx(place);
    return true;
}

void MinionCaller::PlayVfx(Vector position) const {
    for (ParticleEffect& effect : Living(vfxs)) {
        effect.Object().SetWorldPosition(position);
        effect.Play();
    }
    Emit(_callSfx);
}
