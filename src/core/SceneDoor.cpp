#include "core/SceneDoor.h"
#include "core/SceneLoader.h"

void SceneDoor::Describe(Description& door) {
    door.Fields<&SceneDoor::scene>();
    door.Operations<&SceneDoor::Enter>();
}

void SceneDoor::Enter() {
    if (SceneLoader::Instance() && scene) SceneLoader::Instance()->LoadScene(*scene.Get());
}
