#include "assets/Content.h"
#include "lobby/screens/tasks/NewbieSevenDayBox.h"
#include "lobby/screens/tasks/TaskCompleteRoot.h"
#include "lobby/screens/tasks/TaskPanel.h"

void RegisterLobbyTasks() {
    Content::Register<NewbieSevenDayBox>();
    Content::Register<NewbieSevenDayMainIcon>();
    Content::Register<SevenDayRewadItem>();
    Content::Register<SevenDayTaskItem>();
    Content::Register<TaskButtonRoot>();
    Content::Register<TaskCompleteRoot>();
    Content::Register<TaskItem>();
    Content::Register<TaskPanel>();
    Content::Register<TaskRewardBox>();
    Content::Register<TaskRewardRoot>();
}
