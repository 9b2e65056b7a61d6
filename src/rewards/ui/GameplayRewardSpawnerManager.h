#pragma once

// Soon after the lobby opens, what the last run or the idle board has paid flies home, one kind after another.
class GameplayRewardSpawnerManager : public Component {
public:
    static void Describe(Description& spawner);

private:
    void OnStart() override { FlyIn(); }
    Routine FlyIn();

    Ref<SceneObject> spawnPos;
};
