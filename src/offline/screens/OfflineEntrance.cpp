#include "offline/screens/OfflineEntrance.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "lobby/ui/ToastNotification.h"
#include "offline/OfflineSystemData.h"
#include "offline/OfflineSystemManager.h"
#include "toolkit/Texts.h"

void OfflineEntrance::Describe(Description& entrance) {
    entrance.Required<&OfflineEntrance::_redDot>();
    entrance.Operations<&OfflineEntrance::OnEntranceButtonClick>();
}

void OfflineEntrance::OnEnable() { UpdateRedDot(); }

void OfflineEntrance::UpdateRedDot() const {
    const OfflineSystemManager& idle = OfflineSystemManager::Instance();
    _redDot->SetActive(idle.HasReward() || idle.Arrangement());
}

void OfflineEntrance::OnEntranceButtonClick() {
    const OfflineSystemManager& idle = OfflineSystemManager::Instance();
    const auto refuse = [](std::string why, float seconds) {
        ToastNotificationManager::Instance()->ShowToast(std::move(why), seconds);
    };
    if (!idle.Unlock()) return refuse("Error ! Please try again later.", 1);  // the same in all languages
    if (!TimeFetcher::Trusted()) {
        TimeFetcher::Refresh();
        return refuse(Translated("Common_noNetwork"), 3);
    }
    OfflineSystemData::UpdateEnteringTimes();
    if (idle.IsRunning()) OfflineSystemData::UpdateEnteringTimes();  // a return to a running board counts twice
    SceneLoader::Instance()->LoadScene(SceneLoader::Instance()->OfflineKey());
}
