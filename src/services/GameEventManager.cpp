#include "services/GameEventManager.h"
#include "config/MasterConfig.h"
#include "toolkit/studio/StudioHelper.h"
#include "units/data/UnitData.h"

template <class... Keys> static void Report(const char* eventName, const Keys&... keys) {
    StudioHelper::DesignEvent(eventName, DesignDimensions{Text(keys)...});
}

static void ReportPlain(const char* eventName) { StudioHelper::DesignEvent(eventName, std::string()); }

std::string GameEventManager::NameOf(std::string title) {
    std::ranges::replace(title, ' ', '_');
    return LowerCase(std::move(title));
}

void GameEventManager::OnSelectRVSkill(std::string skillTitle) {
    std::erase(skillTitle, ' ');
    Report(_rvSkillSelect, LowerCase(skillTitle));
}

void GameEventManager::OnBuyNewBall(int ballCount, ResourceType resourceType) {
    const CampaignPosition at = MasterConfig::CurrentPosition();
    Report(_buyNewBall, at.ChapterIndex, at.StageIndex + 1, LowerCase(ToNode(resourceType).text), ballCount);
}

void GameEventManager::OnReroll(int waveIndex, int rerollCount) {
    const CampaignPosition at = MasterConfig::CurrentPosition();
    Report(_reroll, at.ChapterIndex, at.StageIndex + 1, waveIndex, rerollCount);
}

void GameEventManager::OnUnitPlaceWithGem(const UnitData& unitData) {
    Report(_place_item_with_gem, NameOf(unitData.Title));
}

void GameEventManager::OnUnitUpgrade(const UnitData& unitData, int unitLevel) {
    Report("upgrade_unit", NameOf(unitData.Title), unitLevel);
}

void GameEventManager::OnDailyTaskComplete(const std::string& taskID, const std::string& reward) {
    Report("daily_task_complete", taskID, reward);
}

void GameEventManager::OnDailyTaskStart(const std::string& taskID) { Report("daily_task_start", taskID); }
void GameEventManager::OnSpeedStateChange(bool active) { Report(_speed_up_state, active ? "active" : "deactivate"); }
void GameEventManager::OnSpeedPanelShow() { ReportPlain(_speed_up_panel_show); }
void GameEventManager::FundCollect(int chapter, const std::string& type) { Report(_fund, chapter, type); }
void GameEventManager::FundMenuShow() { Report(_fund, "show_menu"); }
void GameEventManager::InGameGemShopTrigger() { ReportPlain(_ingameGemShopTrigger); }
void GameEventManager::OnBaseHPUpgrade(int upgradeLevel) { Report(_baseHPUpgrade, upgradeLevel); }
void GameEventManager::OnMergePlacableItem(int level) { Report(_merge, level); }
void GameEventManager::OnUseCommanderFreeTrial() { ReportPlain(_commanderFreeTrial); }
