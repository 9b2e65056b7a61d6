#include "save/documents/CloudDataManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/SavedRun.h"
#include "core/EventDispatcher.h"
#include "offline/OfflineSystemManager.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/ArtifactData.h"
#include "save/documents/CloudBattlePassData.h"
#include "save/documents/CloudChestPity.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudDailyLoginRewardData.h"
#include "save/documents/CloudDailyOfferShopData.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudFundData.h"
#include "save/documents/CloudNewbieSevenDayData.h"
#include "save/documents/CloudOfferPackData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudTaskData.h"
#include "save/documents/CloudUnitData.h"
#include "save/documents/CloudUnitEquipData.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "shop/FundManager.h"
#include "shop/PackageSystemManager.h"

void CloudDataManager::StartUnsaved() {
    if (NakamaManager::Instance()) return;
    Instance().InstallData(World::Current().Root().AddChild("Account").Add<NakamaManager>());
}

void CloudDataManager::OpenCloudSaveSelectAccountPopUp(const std::vector<const ServerBaseData*>& otherData,
                                                       Callback<AccountMergeOption> closeCallback) {
    EventDispatcher::DispatchEvent(AccountChoiceWantedEvent{otherData, std::move(closeCallback)});
}

void CloudDataManager::ReloadGame() {
    SavedRun::Delete();  // these were the other account's
    APSManager::ForgetDefeats();
    CloudBattlePassData::ForgetOtherSeasons();
    FundManager::ForgetPlayer();
    PackageSystemManager::Instance().ForgetPlayer();
    ExperienceOrbManager::Instance().ForgetPlayer();
    OfflineSystemManager::Instance().ForgetPlayer();
    EventDispatcher::DispatchEvent(RestartWantedEvent{});
}

// Of two devices' sets the one that is further in the campaign goes on, so this one's document comes before the totals.
void CloudDataManager::InstallData(NakamaManager& documents) {
    documents.CreateData<CloudResourcesData>();
    documents.CreateData<ArtifactData>();
    documents.CreateData<CloudChapterData>();
    documents.CreateData<CloudUnitData>();
    documents.CreateData<CloudUnitEquipData>();
    documents.CreateData<CloudCommanderSelectedData>();
    documents.CreateData<CloudCommanderData>();
    documents.CreateData<CloudVIPUserOfferPackData>();
    documents.CreateData<CloudFundData>();
    documents.CreateData<CloudChestPity>();
    documents.CreateData<CloudTutorialData>();
    documents.CreateData<CloudDailyLoginRewardData>();
    documents.CreateData<CloudStatsData>();
    documents.CreateData<CloudTaskData>();
    documents.CreateData<CloudDailyOfferShopData>();
    documents.CreateData<CloudBattlePassData>();
    documents.CreateData<CloudNewbieSevenDayData>();
    documents.CreateData<CloudPlayerLevelData>();
    documents.CreateData<CloudOfferPackData>();
}
