#pragma once

// What the roster, the artifacts and the player's level tell through the EventDispatcher.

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

// Units were unlocked by their first card. Whoever can present them now takes them from the UnitDataManager.
struct UnitUnlocksPendingEvent {};
