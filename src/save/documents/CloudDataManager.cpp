#include "save/documents/CloudDataManager.h"
#include "save/backend/DataManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"

void CloudDataManager::InstallData(DataManager& documents) {
    documents.AddDataToSystem<CloudResourcesData>();
    documents.AddDataToSystem<CloudChapterData>();
    documents.AddDataToSystem<CloudVIPUserOfferPackData>();
    documents.AddDataToSystem<CloudTutorialData>();
    documents.AddDataToSystem<CloudStatsData>();
}
