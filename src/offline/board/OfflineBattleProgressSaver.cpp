/*
 * Loads, stores and deletes the pieces of the idle board under a key of their own, by means of
 * BoardSaver. Load and LoadGuide decide whether there is a board to restore, DeleteSave takes that
 * back, and Save leaves it as it was.
 */
#include "offline/board/OfflineBattleProgressSaver.h"
#include "battle/campaign/LevelProgressManager.h"
#include "offline/OfflineSystemManager.h"
#include "store/SaveStore.h"

constexpr const char* IdleBoardKey = "OfflinePlayerGridArrangementDataKey";
constexpr const char* GuideBoardPath = "offline/PlayerGridArrangementData";

namespace {
struct PlayerGridArrangementListDTO {
    static void Describe(Description& list) { list.Fields<&PlayerGridArrangementListDTO::items>(); }
    std::vector<PlayerGridArrangementData> items;
};
}

// A board that is stored without a run could never be claimed, so it counts as none.
void OfflineBattleProgressSaver::Load() {
    _isPreviousSaveGameAvailable = OfflineSystemManager::IsRunning() && LoadBoard(IdleBoardKey);
}

void OfflineBattleProgressSaver::LoadGuide() {
    if (!Content::Has(GuideBoardPath)) return;
    PlayerGridArrangementListDTO guide;
    Reading reading;
    ReadValue(guide, Content::Read(GuideBoardPath), reading);
    // Added behind the pieces that are already listed, which aren't cleared here.
    std::ranges::move(guide.items, std::back_inserter(_playerGridArrangementDatas));
    _isPreviousSaveGameAvailable = true;
}

void OfflineBattleProgressSaver::Save() {
    // In chapter 0 nothing is written, and an earlier save stays as it is.
    if (LevelProgressManager::Instance()->CurrentChapterIndex != 0) SavePlayerGridArrangement(IdleBoardKey);
}

void OfflineBattleProgressSaver::DeleteSave() {
    _isPreviousSaveGameAvailable = false;
    SaveStore::Delete(IdleBoardKey);
}
