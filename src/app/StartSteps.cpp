#include "battle/campaign/LevelProgressManager.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/TaskManager.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/home/UiLevelUpManager.h"
#include "offline/OfflineSystemManager.h"
#include "rewards/ExperienceOrbManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/sync/StoredDocument.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudDailyOfferShopData.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudUnitData.h"
#include "save/documents/CloudUnitEquipData.h"
#include "services/AdInterstitialConfig.h"
#include "shop/ActivityManager.h"
#include "shop/BattlePassManager.h"
#include "shop/DailyOfferManager.h"
#include "shop/FundManager.h"
#include "shop/OfferPackManager.h"
#include "shop/PackageSystemManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/collection/CommanderDataManager.h"
#include "store/Preferences.h"

template <class T> static T& Document() { return NakamaManager::GetData<T>(); }

namespace {
// Counts the day at the start, and from then on whenever one begins or the clock comes to be trusted.
struct LoginDays : Singleton<LoginDays> {
    LoginDays() {
        TimeFetcher::OnTrustedEvent.Add<&LoginDays::Count>(this);
        TimeFetcher::OnNewDays.Add<&LoginDays::Count>(this);
    }
    void Count() { Document<CloudStatsData>().CheckLoginDay(); }
};
}

static void UpdateUnits() {
    auto& units = Document<CloudUnitData>();
    units.UpdateLocalData();
    units.CheckLevel();
    if (units.PreviousChapterIndex != units.CurrentChapterIndex && LevelProgressManager::Instance())
        LevelProgressManager::Instance()->Init();
}

// What the lobby has announced to an account that was further on would open features too early, and keep back the
// chapters' towers. The marks of rewards stay with the device, so that signing out and in again pays nothing twice.
static void ForgetLaterAnnouncements() {
    if (UiLevelUpManager::CelebratedChapter() <= Document<CloudChapterData>().ChapterIndex) return;
    UiLevelUpManager::ForgetCelebrations();
    FeatureUnlockManager::DeleteData();
}

static void InitialiseFeatures() {
    ForgetLaterAnnouncements();
    // The copy may be from before towers joined that this device has celebrated.
    if (Preferences::TakeInt(StoredDocument::ReplacedKey))
        UnitDataManager::Instance()->UnlockUnitDataByChapter(UiLevelUpManager::CelebratedChapter() - 1);
    DailyOfferManager::Instance().Initialize();
    FundManager::Instance().Init();
    AdInterstitialConfig::Load();
    SkillSystemManager::Instance().Init();
    ExperienceOrbManager::Instance().Init();
    OfflineSystemManager::Instance().Init();
}

static void InitialiseCollections() {
    CommanderDataManager::Instance()->UpdateStats();
    UnitDataManager::Instance()->Init();
    Document<CloudPlayerLevelData>().UpdateLevel();
    LevelProgressManager::Instance()->GetGridData();  // rather fail here than in the battle
}

static const std::vector<SceneLoader::StartStep> steps{
    {3,
     [] {
         ActivityManager::Instance().Init();
         TaskManager::Instance().Init();
         BattlePassManager::Instance().Init();
         NewbieSevenDayManager::Instance().Init();
     },
     0.18f, 4},
    {4, [] { SceneLoader::Instance()->ShowUserId(NakamaManager::Instance()->UserId()); }, 0.19f, 4},
    {4, [] { PackageSystemManager::Instance().Init(); }, 0.2f, 5},
    {5, [] { Document<CloudResourcesData>().UpdateLocalData(); }, 0.23f, 5},
    {5, UpdateUnits, 0.24f, 5},
    {5, [] { Document<CloudUnitEquipData>().UpdateLocalData(); }, 0.25f, 5},
    {5, [] { Document<CloudCommanderData>().UpdateLocalData(); }, 0.26f, 5},
    {5, [] { Document<CloudTutorialData>().UpdateLocalData(); }, 0.27f, 5},
    {5, [] { LoginDays::Instance().Count(); }, 0.28f, 5},
    {5,
     [] {
         Document<CloudDailyOfferShopData>().UpdateLocalData();
         NewbieSevenDayManager::Instance().UpdateOnEnterOrWin();
     },
     0.29f, 5},
    {6, [] { OfferPackManager::Instance()->Init(); }, 0.3f, 6},
    {6, InitialiseFeatures, 0.32f, 7},
    {7,
     [] {
         TaskManager::Instance().UpdateData(false);
         BattlePassManager::Instance().UpdateData();
     },
     0.35f, 8},
    {8, InitialiseCollections, 0.4f, 9},
};

void NameStartSteps() { SceneLoader::startSteps = steps; }
