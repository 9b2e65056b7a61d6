#pragma once

class EnemyEntity;

// Brings a boss's minions onto the field, in a puff. Each joins the wave.
class MinionCaller : public Component {
public:
    static void Describe(Description& caller);
    bool Call(const Template<EnemyEntity>& kind, Vector place) const;  // whether one came

private:
    void PlayVfx(Vector position) const;

    std::vector<Ref<class ParticleEffect>> vfxs;
    Ref<class Signal> _callSfx;
};
