#include "save/documents/CloudDataManager.h"
#include "save/backend/DataManager.h"
#include "save/documents/CloudBattlePassData.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudDailyOfferShopData.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudFundData.h"
#include "save/documents/CloudOfferPackData.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"

void CloudDataManager::InstallData(DataManager& documents) {
    documents.AddDataToSystem<CloudResourcesData>();
    documents.AddDataToSystem<CloudChapterData>();
    documents.AddDataToSystem<CloudCommanderData>();
    documents.AddDataToSystem<CloudCommanderSelectedData>();
    documents.AddDataToSystem<CloudVIPUserOfferPackData>();
    documents.AddDataToSystem<CloudFundData>();
    documents.AddDataToSystem<CloudTutorialData>();
    documents.AddDataToSystem<CloudStatsData>();
    documents.AddDataToSystem<CloudDailyOfferShopData>();
    documents.AddDataToSystem<CloudBattlePassData>();
    documents.AddDataToSystem<CloudOfferPackData>();
}
