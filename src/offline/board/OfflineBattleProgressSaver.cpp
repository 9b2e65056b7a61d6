#include "offline/board/OfflineBattleProgressSaver.h"
#include "battle/campaign/LevelProgressManager.h"
#include "offline/OfflineSystemManager.h"
#include "store/SaveStore.h"

constexpr const char* IdleBoardKey = "OfflinePlayerGridArrangementDataKey";

// Without a run, a board could never be claimed.
void OfflineBattleProgressSaver::Load() {
    _isPreviousSaveGameAvailable = OfflineSystemManager::IsRunning() && LoadBoard(IdleBoardKey);
}

void OfflineBattleProgressSaver::Save() {
    if (LevelProgressManager::Instance()->CurrentChapterIndex != 0) SavePlayerGridArrangement(IdleBoardKey);
}

void OfflineBattleProgressSaver::DeleteSave() {
    _isPreviousSaveGameAvailable = false;
    SaveStore::Delete(IdleBoardKey);
}
