#pragma once
#include "battle/board/BoardSaver.h"

// Keeps the pieces of the idle board from the moment they are saved until the claim.
class OfflineBattleProgressSaver : public BoardSaver {
public:
    static void Describe(Description& saver) { BoardSaver::Describe(saver); }

    bool IsPreviousSavedGameAvailable() const override { return _isPreviousSaveGameAvailable; }
    void Load();
    void LoadGuide();  // adds the model arrangement, if the game comes with one
    void Save();
    void DeleteSave();

private:
    bool _isPreviousSaveGameAvailable = false;
};
