#pragma once
#include "base/Vector.h"
#include "battle/run/KeptInRun.h"
#include "scene/SceneObject.h"

// A mine that lay on the field when the run was saved.
struct KeptMine {
    static void Describe(Description& mine);

    Vector place;
    float radius = 1, damage = 0, burnChance = 0, stunChance = 0;
    int row = -1, column = -1;  // of the tower that threw it; none when that is gone
};

// Lays the mines of a resumed run where they lay before. In the battle itself towers throw them.
class Minefield : public Component, public KeptInRun {
public:
    static void Describe(Description& field);
    void Keep(RunRecord& run) override;

private:
    void LayMines();
    void Lay(const KeptMine& kept);

    Ref<class EzPool> _minePool;
    std::vector<KeptMine> _mines;
};
