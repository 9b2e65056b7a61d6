#pragma once

// Knows which documents the game keeps.
struct CloudDataManager {
    static void InstallData(class DataManager& documents);
};
