#include "services/debug/DebugPanel.h"
#include "services/debug/DeveloperCommands.h"
#include "services/debug/TimeTracker.h"
#include "services/debug/UnitTestBrindo.h"

void RegisterDebug() {
    DeveloperCommands::Register();
    Content::Register<DebugPanel>();
    Content::Register<DebugPanelOppener>();
    Content::Register<MasterCanvasGroup>();
    Content::Register<TimeTracker>();
    Content::Register<UnitTestBrindo>();
}
