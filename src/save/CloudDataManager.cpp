#include "save/CloudDataManager.h"
#include "save/CloudData.h"
#include "save/CloudResourcesData.h"
#include "save/CloudStatsData.h"
#include "save/DataManager.h"

void CloudDataManager::InstallData(DataManager& documents) {
    documents.AddDataToSystem<CloudResourcesData>();
    documents.AddDataToSystem<CloudChapterData>();
    documents.AddDataToSystem<CloudVIPUserOfferPackData>();
    documents.AddDataToSystem<CloudTutorialData>();
    documents.AddDataToSystem<CloudStatsData>();
}
