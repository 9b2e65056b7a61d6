#include "skills/SkillChoiceManager.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "battle/WaveManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/tables/UnitTables.h"
#include "roster/ArtifactManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/SuperChestManager.h"
#include "skills/views/SkillChoseBox.h"

constexpr float OpeningOfferDelay = 1;  // real seconds into the first wave

void SkillChoiceManager::Describe(Description& manager) {
    manager.Required<&SkillChoiceManager::SkillConfig>();
    manager.Fields<&SkillChoiceManager::_startValues>();
}

bool SkillChoiceManager::IsWeighted() { return MasterConfig::Instance().NewSkillSystem; }

void SkillChoiceManager::OnWake() {
    SingletonNonpersistent::OnWake();
    GameManager::OnWaveStartEvent.Add<&SkillChoiceManager::OnWaveStart>(this);
    GameManager::OnGameEndEvent.Add<&SkillChoiceManager::EndSkills>(this);
    SetupInitialValues();
    EndSkills();
    for (SkillDataBase& skill : Living(SkillConfig->SkillDataList)) skill.ResetStack();
    if (IsWeighted()) SkillSystemManager::Instance().InitSkillInfos();
    else _plainPool.Build(SkillConfig->SkillDataList);
}

void SkillChoiceManager::OnDestroy() {
    EndSkills();
    SetupInitialValues();
}

void SkillChoiceManager::EndSkills() {
    if (!SkillConfig) return;
    for (SkillDataBase& skill : Living(SkillConfig->SkillDataList)) skill.ForgetRun();
}

void SkillChoiceManager::SetupInitialValues() {
    RunValues::Current() = _startValues;
    ApplyPlayerLevelAttributeBonus();
}

void SkillChoiceManager::ApplyPlayerLevelAttributeBonus() {
    if (!NakamaManager::Instance()) return;
    const auto& player = NakamaManager::GetData<CloudPlayerLevelData>();
    RunValues& run = RunValues::Current();
    run.CritChancePercenet.AddValue(player.GetAttributeBonus(PlayerLevelAttributeType::CritRate));
    run.CritDamagePercent.AddValue(player.GetAttributeBonus(PlayerLevelAttributeType::CritDamage));
    const float dodge = player.GetAttributeBonus(PlayerLevelAttributeType::DodgeRate);
    run.MissChancePercent = std::clamp(run.MissChancePercent + dodge, 0.f, 100.f);
}

// Offers

static std::optional<AilableSkill> ReadPredefinedSkill(const PredefinedSkill& entry) {
    if (entry.Skill.id == 0) return {};  // it couldn't be read
    const SkillDataConfig* row = ConfigManager::GetConfig<SkillDataConfigTable>()->GetRowData(entry.Skill);
    if (!row) return {};
    AilableSkill option = AilableSkill::Of(*row, static_cast<SkillQualityEnum>(entry.Quality));
    option.Weight = row->BaseWeight;
    if (IsGeneralSkill(option.HeroId)) option.AddValue = 1;
    return option;
}

// The first waves of the first chapter teach with cards that were picked by hand.
static std::vector<AilableSkill> PredefinedSkillsOf(int waveIndex) {
    const auto* lists = ConfigManager::GetConfig<PredefinedSkillsConst>();
    std::vector<AilableSkill> options;
    if (!lists || CurrentChapterIndex() != 0 || waveIndex < 0 || waveIndex > 2) return options;
    const std::vector<PredefinedSkill>* byWave[]{&lists->FirstPredefinedSkills, &lists->SecondPredefinedSkills,
                                                 &lists->ThiredPredefinedSkills};
    for (const PredefinedSkill& entry : *byWave[waveIndex])
        if (const auto option = ReadPredefinedSkill(entry)) options.push_back(*option);
    return options;
}

void SkillChoiceManager::OnWaveStart(int waveIndex) {
    _skillStats.Clear();
    if (!WaveManager::Instance()) return;
    _predefinedSkillsForThisWaveNew = PredefinedSkillsOf(waveIndex);
    _plainPool.PredefinedSkillsForThisWave.clear();
    for (Asset* skill : WaveManager::Instance()->CurrentWaveInfo().PredefinedSkillList)
        _plainPool.PredefinedSkillsForThisWave.emplace_back(dynamic_cast<SkillDataBase*>(skill));
    if (waveIndex == 0 && ArtifactManager::Instance().GetArtifactValue(Artifacts::FirstSkill) > 0)
        AfterReal(OpeningOfferDelay, [this] { QueueOffer(); });
}

void SkillChoiceManager::Keep(RunRecord& run) {
    run.Fields<&SkillChoiceManager::_openOffer, &SkillChoiceManager::_waitingOffers,
               &SkillChoiceManager::WaitingChests>(*this);
}

void SkillChoiceManager::ResumeOffers() {
    _predefinedSkillsForThisWaveNew = std::exchange(_openOffer, {});
    const int waiting = std::exchange(_waitingOffers, 0) + !_predefinedSkillsForThisWaveNew.empty();
    for (int offer = 0; offer < waiting; ++offer) QueueOffer();
    for (const int chest : std::exchange(WaitingChests, {}))
        if (const auto* row = ConfigManager::FindRow<SuperChestConfigTable>(chest))
            SuperChestManager::Instance().Drop(*row);
}

void SkillChoiceManager::QueueOffer() {
    ++_waitingOffers;
    PopupInGameManager& popups = *PopupInGameManager::Instance();
    popups.AddPopupAction({this, [this, &popups] {
                               --_waitingOffers;
                               ShowSkillChoiceUI(false);
                               if (!SkillChoseBox::Instance()->IsOpen()) popups.RemovePopupAction();
                           }});
}

void SkillChoiceManager::ShowSkillChoiceUI(bool isAdRefresh) {
    SkillChoseBox& box = *SkillChoseBox::Instance();
    const bool isShown = IsWeighted() ? OfferWeighted(box, isAdRefresh) : OfferPlain(box);
    if (!isShown && !box.IsOpen()) ChoseSkill(nullptr);
}

bool SkillChoiceManager::OfferWeighted(SkillChoseBox& box, bool isAdRefresh) {
    const std::vector<AilableSkill> options = DrawWeighted(box.CardCount(), isAdRefresh);
    const auto isKnown = [this](const AilableSkill& option) { return GetSkillDataById(option.SkillId); };
    if (options.size() < box.CardCount() || !std::ranges::all_of(options, isKnown)) return false;
    for (const AilableSkill& option : options) CountShown(*GetSkillDataById(option.SkillId));
    box.Show(options);
    _openOffer = options;
    return true;
}

std::vector<AilableSkill> SkillChoiceManager::DrawWeighted(size_t count, bool isAdRefresh) {
    auto& predefined = _predefinedSkillsForThisWaveNew;
    const auto taken = predefined.begin() + static_cast<std::ptrdiff_t>(std::min(count, predefined.size()));
    std::vector<AilableSkill> options(predefined.begin(), taken);
    predefined.erase(predefined.begin(), taken);
    if (options.size() == count) return options;

    const auto drawn = SkillSystemManager::Instance().GetSkillOptions(static_cast<int>(count), isAdRefresh, false);
    for (const AilableSkill& option : drawn)
        if (options.size() < count && !std::ranges::count(options, option.SkillId, &AilableSkill::SkillId))
            options.push_back(option);
    return options;
}

bool SkillChoiceManager::OfferPlain(SkillChoseBox& box) {
    const SkillList options = _plainPool.GetSkillOptions(static_cast<int>(box.CardCount()));
    if (options.size() < box.CardCount()) return false;
    for (const SkillDataBase& skill : Living(options)) CountShown(skill);
    _plainPool.RememberShown(options);
    box.StartChoosing(options);
    return true;
}

void SkillChoiceManager::CountShown(const SkillDataBase& skill) {
    SkillStat& stat = _skillStats[skill.SkillId];
    stat.SkillName = skill.FileName();
    ++stat.ShowCount;
}

void SkillChoiceManager::CountTaken(const SkillDataBase& skill) {
    if (SkillStat* stat = _skillStats.Find(skill.SkillId)) ++stat->SelectCount;
}

bool SkillChoiceManager::IsClaimAllAvailable() {
    const MasterConfig& master = MasterConfig::Instance();
    return master.IsChapterAndStageConditionMet(master.ClaimAllRVStartChapterIndex, master.ClaimAllRVStartStageIndex);
}

bool SkillChoiceManager::ShouldRVSkillShowRV() {
    const MasterConfig& master = MasterConfig::Instance();
    return master.IsChapterAndStageConditionMet(master.SkillRVStartChapterIndex, master.SkillRVStartStageIndex);
}

// Choices

void SkillChoiceManager::ChoseSkill(const AilableSkill* option) {
    _openOffer.clear();
    if (SkillDataBase* skill = option ? GetSkillDataById(option->SkillId) : nullptr) {
        CountTaken(*skill);
        SkillSystemManager::Instance().RecordSkillSelected(*option);
        SelectedSkillsManager::Instance()->StoreCurrentWaveSelectedSkillCount(*option);
        skill->OnActivate(option->HeroId, option->AddValue == 0 ? -1 : static_cast<float>(option->AddValue));
    }
    OnCardChooseEvent.Raise();
    Log::Info("Chosen Skillz");
}

void SkillChoiceManager::OnChooserCard(SkillDataBase* skill) {
    if (skill) {
        CountTaken(*skill);
        SelectedSkillsManager::Instance()->StoreCurrentWaveSelectedSkillCount(*skill);
        ActivateSkill(skill->UniqueKey);
    }
    OnCardChooseEvent.Raise();
}

static void StackAndActivate(SkillDataBase& skill) {
    skill.UpdateStack();
    skill.OnActivate();
}

SkillDataBase* SkillChoiceManager::FindSkill(int uniqueId) const {
    const auto& skills = SkillConfig->SkillDataList;
    const auto found = std::ranges::find(skills, uniqueId, [](const SkillDataBase* skill) { return skill->UniqueKey; });
    return found == skills.end() ? nullptr : found->Get();
}

void SkillChoiceManager::ActivateSkill(int uniqueId) {
    if (SkillDataBase* skill = FindSkill(uniqueId)) StackAndActivate(*skill);
}

void SkillChoiceManager::ResumeSkill(int uniqueId) {
    SkillDataBase* skill = FindSkill(uniqueId);
    if (!skill) return;
    skill->UpdateStack();
    skill->OnResume();
}

void SkillChoiceManager::ActivateSkillById(const std::vector<int>& skillIds) {
    for (const int id : skillIds) {
        SkillDataBase* skill = GetSkillDataById(id);
        if (!skill) continue;
        SelectedSkillsManager::Instance()->StoreCurrentWaveSelectedSkillCount(*skill);
        StackAndActivate(*skill);
    }
}
