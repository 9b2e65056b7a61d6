#pragma once

class EnemyEntity;

// One trait of the boss on its object. Whatever routine an heir keeps in _act ends with the boss's life.
class BossBehavior : public Component {
protected:
    void OnWake() override;
    virtual void OnInitialize() {}     // a life begins
    virtual void OnReadyToAttack() {}  // at his stop line; again after he was pushed back
    virtual void OnDeath() {}

    Ref<EnemyEntity> enemyEntity;
    Routine _act;

private:
    void EndAct();
};
