#include "services/debug/DeveloperCommands.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/WaveManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/feedback/DPIManager.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/UnitTables.h"
#include "core/EventDispatcher.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "lobby/LobbyEvents.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/ui/ToastNotification.h"
#include "offline/OfflineSystemManager.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ResourceManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/TrustedTime.h"
#include "save/documents/ArtifactData.h"
#include "save/documents/CloudNewbieSevenDayData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudUnitData.h"
#include "shop/BattlePassManager.h"
#include "skills/RunValues.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"
#include "ui/Canvas.h"
#include "units/data/UnitData.h"

namespace {
constexpr int NewestUnit = 27, Plenty = 999999;

void ShowToast(std::string message, float seconds = 0.8f) {
    if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(std::move(message), seconds);
}

void ReloadScene() {
    if (SceneLoader* loader = SceneLoader::Instance()) loader->Initialize();
}

void AddBall() {
    if (GridManager* board = GridManager::Instance()) board->AddNewBall();
}

void AddInfiniteResource() {
    using enum ResourceType;
    for (const ResourceType currency : {Coin_Gold, Gem_Purple, Key_Large, Key_Small})
        DeveloperCommands::AddResources(currency, Plenty);
    if (UnitDataManager* roster = UnitDataManager::Instance())
        for (const UnitData& unit : Living(roster->GetAllUnitDataList())) roster->AddUnitCard(unit, Plenty);
}

void AddNewbieSevenDayDay() {
    auto& week = NakamaManager::GetData<CloudNewbieSevenDayData>();
    if (!TimeFetcher::Trusted() || !week.HasData() || !week.StartTimeUtc.IsSet()) return;
    week.StartTimeUtc = week.StartTimeUtc.Plus(-86400);
    week.Save();
    EventDispatcher::DispatchEvent(OnNewbieSevenDayTaskUpdateEvent{});
}

void ReinitFeatureUnlock() {
    if (const LobbyManager* lobby = LobbyManager::Instance()) lobby->FeatureUnlockManager->Initialize();
}

void HideDamagePointIndicator() {
    if (DPIManager* numbers = DPIManager::Instance()) numbers->ShowNumerber = false;
}

void SafeActivateSkill(int uniqueId) {
    if (SkillChoiceManager* skills = SkillChoiceManager::Instance()) skills->ActivateSkill(uniqueId);
}
}

std::vector<DeveloperCommands::Command> DeveloperCommands::All() {
    std::vector<Command> all{
        {"", "GodMode", [this] { GodMode(); }, 'g'},
        {"", "AddBall", AddBall, 'e'},
        {"", "DeleteData", [this] { DeleteData(); }},
        {"", "ExperienceOrbAddExp", [] { ExperienceOrbManager::Instance().AddExp(15); }},
        {"", "ExperienceOrbRefreshDailyChapterBox",
         [] { ExperienceOrbManager::Instance().GMRefreshDailyChapterBox(); }},
        {"", "Add Offline Time One Hour", [] { OfflineSystemManager::Instance().GMAddTimes += 3600; }},
        {"", "ReinitFeatureUnlock", ReinitFeatureUnlock},
        {"", "HideDamagePointIndicator", HideDamagePointIndicator},
        {"Battle", "Win Battle", [this] { WinBattle(); }, 'w'},
        {"Battle", "Lose Battle", [this] { LooseBattle(); }, 'f'},
        {"Battle", "ShowSkillChose", [this] { ShowSkillChose(); }, 's'},
        {"Battle", "Win Wave", [this] { WinWave(); }, 'a'},
        {"Chapter & Stage", "SET Chapter & STAGE", [this] { SetChapterAndStage(); }},
        {"UI", "SHOW ALL", [this] { ShowUI(true); }},
        {"UI", "HIDE ALL", [this] { ShowUI(false); }},
        {"Speed", "Set Double Speed", [this] { SetGameSpeed(2); }},
        {"Speed", "Set Third Speed", [this] { SetGameSpeed(3); }},
        {"Speed", "Set Fifth Speed", [this] { SetGameSpeed(5); }},
        {"Unit", "UnlockNewUnit", [] { NakamaManager::GetData<CloudUnitData>().UnlockUnit(NewestUnit); }},
        {"Unit", "UpgradeNewUnit", [] { NakamaManager::GetData<CloudUnitData>().UpgradeLevel(NewestUnit); }},
        {"NewbieSevenDay", "+1 Day", AddNewbieSevenDayDay},
        {"Resource", "+1000 GOLD", [] { AddResources(ResourceType::Coin_Gold, 1000); }},
        {"Resource", "+1000 GEM", [] { AddResources(ResourceType::Gem_Purple, 1000); }},
        {"Resource", "+50 InGameCoin", [] { AddResources(ResourceType::InGameCurrency, 50); }, 'd'},
        {"Resource", "Get All 999999", AddInfiniteResource},
        {"Skill", "Skill Range", [] { SafeActivateSkill(-2012146508); }},
        {"Skill", "Skill Duration", [] { SafeActivateSkill(1941996466); }},
        {"Skill", "Exp Up", [] { SafeActivateSkill(-989021945); }},
        {"Skill", "Fill Number Reduce", [] { SafeActivateSkill(1196155883); }},
        {"Skill", "Double Departuret", [] { SafeActivateSkill(668881708); }},
        {"Skill", "Choose Skill By SkillDataConfigId", [this] { GMChooseSkillBySkillDataConfigId(); }},
        {"BattlePass", "exp + 50", [] { BattlePassManager::Instance().AddExp(50, "GM"); }},
        {"PlayerLevel", "Add Exp", [this] { AddPlayerLevelExp(); }},
        {"TrustedTime", "ResetToNow", TrustedTime::DEBUG_resetTime},
        {"TrustedTime", "AddOneDay", [] { TrustedTime::DEBUG_addHours(24); }},
        {"TrustedTime", "AddOneHour", [] { TrustedTime::DEBUG_addHours(1); }},
        {"TrustedTime", "MinusOneHour", [] { TrustedTime::DEBUG_addHours(-1); }},
    };
    for (const int id : {1, 2, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009})
        all.push_back({"ArtifactSystem", Text("ArtifactLevelUp", id),
                       [id] { NakamaManager::GetData<ArtifactData>().LevelUp(id); }, 'l'});
    return all;
}

void DeveloperCommands::GodMode() {
    _isGodModeActive = !_isGodModeActive;
    if (SkillChoiceManager::Instance()) {
        RunValues::Current().DamageMultiplier.SetValue(_isGodModeActive ? 1000 : 1);
        RunValues::Current().MissChancePercent = _isGodModeActive ? 100 : 0;
    }
    ShowToast(_isGodModeActive ? "God Mode Active" : "God Mode Deactivated", 1);
}

// Neither the server's copies nor the documents in memory are touched.
void DeveloperCommands::DeleteData() {
    DataFolder::DeleteAll();
    Preferences::DeleteAll();
    Log::Info("<color=red>ALL PERSISTENT DATA DELETED</color>");
    ChapterIndex = Stage = 0;
    SetChapterAndStage();
}

// The attempts that are spared would have paid something, too.
void DeveloperCommands::WinBattle() {
    GameManager* battle = GameManager::Instance();
    if (!battle) return;
    const LevelData* level = LevelProgressManager::Instance()->GetCurrentLevelData();
    if (APSManager* attempts = APSManager::Instance(); level && attempts) {
        const auto& rewards = level->ValueOf(&LevelConfig::RewardList, &LevelData::WinRewardList);
        const int spared = attempts->CalculateAPS() - (attempts->FailCount + 1);
        if (spared > 0 && !rewards.empty()) AddResources(ResourceType::Coin_Gold, rewards[0].Amount / 2 * spared);
    }
    battle->OnGameEnd(true);
    OnWantsViewEvent.Raise();
}

void DeveloperCommands::LooseBattle() {
    if (!GameManager::Instance()) return;
    GameManager::Instance()->OnGameEnd(false);
    OnWantsViewEvent.Raise();
}

void DeveloperCommands::ShowSkillChose() {
    if (!GameManager::Instance()) return;
    SkillChoiceManager::Instance()->ShowSkillChoiceUI(false);
    OnWantsViewEvent.Raise();
}

void DeveloperCommands::WinWave() {
    EnemyManager* enemies = EnemyManager::Instance();
    WaveManager* waves = WaveManager::Instance();
    if (!enemies || !waves || enemies->AliveEnemyCount() == 0) return;  // only a death ends a wave
    enemies->CanSpawn = false;
    enemies->ClearActiveSpawns();
    waves->RemainingEnemyOnCurrentWave = enemies->AliveEnemyCount();
    const std::vector living(enemies->AliveEnemyList.rbegin(), enemies->AliveEnemyList.rend());
    for (EnemyEntity& enemy : Living(living))
        if (enemy.HittableTarget) enemy.HittableTarget->ReceiveHit({.damage = 1 << 30});
    Tween::Delay(*enemies, 2, [enemies] { enemies->CanSpawn = true; });
}

void DeveloperCommands::SetChapterAndStage() {
    Stage = std::max(Stage, 1);
    LevelProgressManager* progress = LevelProgressManager::Instance();
    if (!progress) return;
    constexpr int FarthestChapter = 50;  // the campaign repeats
    if (ChapterIndex < 0 || ChapterIndex > FarthestChapter)
        return ShowToast(Text("There is no chapter ", ChapterIndex));
    if (SettingMenu* menu = SettingMenu::Instance(); menu && menu->IsOpen()) menu->Hide();
    progress->DebugSet(ChapterIndex, Stage - 1);
    OnWantsViewEvent.Raise();
    Tween::Delay(*this, 0.5f, ReloadScene).InRealTime();
}

void DeveloperCommands::SetGameSpeed(float speed) {
    if (!TimeManager::Instance()) return;
    TimeManager::Instance()->SetSpeedState(speed);
    OnWantsViewEvent.Raise();
}

void DeveloperCommands::AddResources(ResourceType resourceType, int amount) {
    if (resourceType == ResourceType::InGameCurrency) {
        if (CoinManager* coins = CoinManager::Instance()) coins->AddCoin(static_cast<float>(amount));
    } else if (ResourceManager* resources = ResourceManager::Instance()) {
        resources->AddResource(resourceType, amount, Transaction::PlacementType::none);
    }
}

// A quality that the row lacks gives way to its lowest one.
AilableSkill DeveloperCommands::BuildGMSkill(const SkillDataConfig& row, SkillQualityEnum quality) {
    using enum SkillQualityEnum;
    AilableSkill skill = AilableSkill::Of(row, quality);
    if (row.HeroId < 0) skill.AddValue = 1;
    for (const SkillQualityEnum other : {Common, Rare, Epic, Legendary})
        if (skill.AddValue == 0 && AilableSkill::Of(row, other).AddValue != 0) skill = AilableSkill::Of(row, other);
    skill.Weight = row.BaseWeight;
    return skill;
}

void DeveloperCommands::GMChooseSkillBySkillDataConfigId() {
    SkillChoiceManager* skills = SkillChoiceManager::Instance();
    if (!skills) return;
    const auto* table = ConfigManager::GetConfig<SkillDataConfigTable>();
    if (!table) return ShowToast("SkillDataConfigTable not found");
    const SkillDataConfig* row = table->FindRow(gmSkillDataConfigId);
    if (!row) return ShowToast(Text("SkillDataConfigId ", gmSkillDataConfigId, " not found"));
    const AilableSkill option = BuildGMSkill(*row, gmSkillQuality);
    if (SkillChoiceManager::IsWeighted()) {
        skills->ChoseSkill(&option);
    } else {
        const SkillDataBase* skill = skills->GetSkillDataById(row->SkillId);
        if (!skill) return ShowToast(Text("SkillId ", row->SkillId, " not found"));
        if (auto* record = SelectedSkillsManager::Instance()) record->StoreCurrentWaveSelectedSkillCount(*skill);
        skills->ActivateSkill(skill->UniqueKey);
    }
    ShowToast(Text("GM skill ", row->Id, " addValue ", option.AddValue, " quality ", ToNode(option.Quality).text));
    OnWantsViewEvent.Raise();
}

void DeveloperCommands::AddPlayerLevelExp() {
    if (gmPlayerLevelExp <= 0) return ShowToast("PlayerLevel exp must be greater than 0");
    NakamaManager::GetData<CloudPlayerLevelData>().GMAddExp(gmPlayerLevelExp);
    ShowToast(Text("PlayerLevel exp +", gmPlayerLevelExp));
}

void DeveloperCommands::ShowUI(bool isShown) {
    IsUIShown = isShown;
    OnShowUIEvent.Raise(isShown);
}

void MasterCanvasGroup::OnWake() {
    DeveloperCommands::Instance().OnShowUIEvent.Add<&MasterCanvasGroup::Show>(this);
    if (!DeveloperCommands::Instance().IsUIShown) Show(false);
}

void MasterCanvasGroup::Show(bool isShown) { GetOrAdd<CanvasGroup>().alpha = isShown ? 1 : 0; }
