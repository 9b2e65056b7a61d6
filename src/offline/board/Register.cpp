#include "offline/board/OfflineBattleProgressSaver.h"
#include "offline/board/OfflineGameTutorialManager.h"
#include "offline/board/OfflineUIOptionPanel.h"

void RegisterOfflineBoard() {
    Content::Register<OfflineBattleProgressSaver>();
    Content::Register<OfflineGameTutorialManager>();
    Content::Register<OfflineUIOptionItem>();
    Content::Register<OfflineUIOptionPanel>();
}
