/*
 * Turns a death into a burst of pooled children, each with one step less than its parent, until no
 * steps are left. OnInitialize announces the children to the wave while their parent still lives.
 * Split later delivers them or reports them missing, so both must go by the same steps and
 * offsets.
 */
#include "combat/enemies/EnemySplitOnDeath.h"
#include "battle/WaveManager.h"
#include "combat/Damagable.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/EzPool.h"
#include "toolkit/Signal.h"

constexpr float ChildJumpSeconds = 0.3f;

void EnemySplitOnDeath::Describe(Description& splitter) {
    using Splitter = EnemySplitOnDeath;
    splitter.Required<&Splitter::splitEnemyKey, &Splitter::_splitVfx>();
    splitter.Fields<&Splitter::splitStep, &Splitter::splitOffsets, &Splitter::jumpPower, &Splitter::scaleMultiplier,
                    &Splitter::healthMultiplier, &Splitter::offsetMultiplier, &Splitter::_splitSfx>();
    splitter.Operations<&Splitter::OnInitialize>();
}

void EnemySplitOnDeath::OnWake() {
    enemyEntity = Get<EnemyEntity>();
    enemyEntity->OnDeathEvent.Add<&EnemySplitOnDeath::Split>(this);
    Get<EzPoolObject>()->OnReturnToPool.Add<&EnemySplitOnDeath::BeginAnew>(this);
    BeginAnew();
}

// In the pool it is the head of a family, until a parent says otherwise.
void EnemySplitOnDeath::BeginAnew() {
    _stepsLeft = splitStep;
    _offsetScale = 1;
}

// By default the head announces 2 children, and each of them 2 more when its own turn comes: 6
// extra in all. The last generation has no steps left and announces none.
void EnemySplitOnDeath::OnInitialize() {
    WaveManager* waves = WaveManager::Instance();
    if (!waves || _stepsLeft <= 0) return;
    for (size_t child = 0; child < splitOffsets.size(); ++child) waves->OnSpawnExtraEnemy();
}

void EnemySplitOnDeath::Split() {
    if (_stepsLeft <= 0) return;
    _splitVfx->Play();
    Emit(_splitSfx);
    for (const Vector offset : splitOffsets)
        if (!SpawnChild(offset * _offsetScale) && WaveManager::Instance()) WaveManager::Instance()->OnEnemyMissing();
}

bool EnemySplitOnDeath::SpawnChild(Vector offset) const {
    EnemyEntity* child = EnemyManager::Instance()->TakeFromPool(*splitEnemyKey, WorldPosition());
    auto* heir = child ? child->Get<EnemySplitOnDeath>() : nullptr;
    if (!heir) {
        Log::Error("no split on enemy script found");
        // An enemy without this component can't carry the family on, so it goes back to the pool
        // instead of staying out unregistered.
        if (child) child->ReturnToPool();
        return false;
    }
    // Both are set before Initialize, as OnInitialize counts by the steps left. By default a child
    // that lands at 1 and dies there sends its own to 0.5 and 1.5.
    heir->_stepsLeft = _stepsLeft - 1;
    heir->_offsetScale = _offsetScale * offsetMultiplier;
    child->Initialize(WorldPosition().y, true);
    child->targetPosition = enemyEntity->targetPosition;
    child->SetFullHealth(healthMultiplier * enemyEntity->Damagable->Health);
    child->Object().scale = Object().scale * scaleMultiplier;
    // It stands still for the jump, so that its walk doesn't work against the tween.
    child->Movable->MovementMode = Movable::Mode::Static;
    Tween::Jump(child->Object(), WorldPosition() + offset, jumpPower, 1, ChildJumpSeconds).Then(child, [child] {
        if (child->CanMove()) child->Move();
    });
    EnemyManager::Instance()->RegisterEnemy(child);
    return true;
}
