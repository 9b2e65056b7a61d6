#pragma once

// What the artifacts and the player's level tell through the EventDispatcher.

struct OnArtifactLevelUpEvent {
    int ArtifactId;
};
struct OnArtifactEquipEvent {
    int ArtifactId;
};
struct PlayerExpAddEvent {
    int AddExp;
};
struct PlayerLevelUpEvent {};
