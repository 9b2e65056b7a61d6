#include "lobby/screens/home/UIBattleTab.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "render/Sprite.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void UIAreaItem::Describe(Description& item) {
    using Self = UIAreaItem;
    item.Required<&Self::areaRewardInfoButton, &Self::BossRewardInfoButton, &Self::_bgImage, &Self::_progressBar,
                  &Self::_bossPortrait, &Self::_bgImageSprite, &Self::_currentSprite, &Self::_indexText,
                  &Self::_uiEffect, &Self::_bossIcon, &Self::_bossUiEffect>();
}

void UIAreaItem::SetInfo(int index, int currentIndex, bool isLast) {
    const bool isCurrent = index == currentIndex, isPassed = index < currentIndex, isAtBoss = isLast && isPassed;
    _bgImage->sprite = isCurrent ? _currentSprite : _bgImageSprite.at(index > currentIndex ? 1 : 0);
    _bgImage->Object().scale = isCurrent ? Vector{1.2f, 1.2f, 1} : Vector{1, 1, 1};
    _uiEffect->SetActive(isCurrent);
    _progressBar->Object().SetActive(isPassed);
    _indexText->text = Text(index + 1);
    _bossIcon->SetActive(isLast);
    _bossUiEffect->SetActive(isAtBoss);

    const bool showsRewards = !ExperienceOrbManager::Instance().CheckExperienceOrbOpen();
    areaRewardInfoButton->Object().SetActive(showsRewards && isCurrent);
    BossRewardInfoButton->Object().SetActive(showsRewards && isAtBoss);

    SceneObject& boss = _bossPortrait->Object();
    Tweens::KillAll(boss);
    if (!isAtBoss) return;
    Tween::PunchPosition(boss, {4, 4, 0}, 0.3f, 50, 0).Endless();
    Tween::PunchScale(boss, {0.1f, 0.1f, 0}, 1, 3).Endless();
}

void UIAreaItem::SetBoss(Sprite* boss) {
    if (boss) _bossPortrait->sprite = boss;
}

void UiStageRewardInfoPanel::Describe(Description& panel) {
    panel.Required<&UiStageRewardInfoPanel::_popup, &UiStageRewardInfoPanel::_rewardHolder>();
}

void UiStageRewardInfoPanel::InIt(const LevelData& currentLevelData) {
    _rewards = currentLevelData.ValueOf(&LevelConfig::RewardList, &LevelData::WinRewardList);
}

void UiStageRewardInfoPanel::Show() {
    _popup->Show();
    _rewardHolder->Show<RewardCard>(_rewards, [](RewardCard& card, const RewardInfo& reward) {
        card.Setup(reward);
        card.SetAmount(reward.Amount);
    });
}

void UINextUnlockingTowerItem::Describe(Description& item) {
    item.Required<&UINextUnlockingTowerItem::_icon, &UINextUnlockingTowerItem::_slider>();
    item.Operations<&UINextUnlockingTowerItem::OnClick>();
}

void UINextUnlockingTowerItem::Setup(UnitData& unitData, float unlockValue) {
    _unitData = unitData;
    _icon->sprite = unitData.Icon;
    _slider->fillAmount = std::max(unlockValue, 0.05f);
}

void UINextUnlockingTowerItem::OnClick() {
    UiUnitStatInfoPanel::Instance()->ShowFromBattleTab(*_unitData, *Object().GetInParents<UIBattleTab>());
}

void UIChapterResistWeakPanel::Describe(Description& panel) {
    panel.Required<&UIChapterResistWeakPanel::ResistHolder, &UIChapterResistWeakPanel::WeaknessHolder>();
}

static void ShowUnitIcons(Rows& holder, const std::vector<int>& configIds) {
    std::vector<Ref<Sprite>> icons;
    for (const int id : configIds)
        if (const UnitData* unit = UnitDataManager::Instance()->GetUnitData(id)) icons.push_back(unit->Icon);
    holder.Show<Image>(icons, [](Image& image, const Ref<Sprite>& icon) { image.sprite = icon; });
}

void UIChapterResistWeakPanel::OnStart() {
    const auto [resisted, feared] = PlayerUnitUsageManager::GetCurrentMatchUp();
    ShowUnitIcons(*ResistHolder, resisted);
    ShowUnitIcons(*WeaknessHolder, feared);
    Object().SetActive(ResistHolder->Count() + WeaknessHolder->Count() > 0);
}

void UIBattleTab::Describe(Description& tab) {
    using Self = UIBattleTab;
    tab.Required<&Self::_chapterText, &Self::_nameText, &Self::_areaText, &Self::_chapterNames, &Self::_bossHolder,
                 &Self::_areaItemList, &Self::_nextUnlockingTowers, &Self::_nextUnlockingTowerHolder>();
    tab.Fields<&Self::wall, &Self::uiStageRewardInfoPanel>();
}

void UIBattleTab::ChangeWallState(bool state) {
    if (wall) wall->SetActive(state);
}

static Sprite* PortraitOfBoss(const ChapterData& chapter) {
    const TemplateFile* boss = chapter.LevelDataList.back()->GetFinalBossPrefab();
    const SceneObject* body = boss ? boss->Sample().FindChild("Visual/Figure/Body") : nullptr;
    if (body && body->Get<SpriteRenderer>()) return body->Get<SpriteRenderer>()->sprite;
    Log::Warning("No boss prefab found for the current chapter.");
    return nullptr;
}

void UIBattleTab::SetupChapterInfo() {
    const LevelProgressManager* progress = LevelProgressManager::Instance();
    const ChapterData* chapter = progress ? progress->GetCurrentChapterData() : nullptr;
    if (!chapter || chapter->LevelDataList.empty()) return Log::Error("Current chapter data is null or empty.");

    _bossHolder->sprite = PortraitOfBoss(*chapter);
    _bossHolder->Object().SetActive(_bossHolder->sprite);
    _chapterText->text = Text(Translated("l.chapter"), " ", progress->CurrentChapterIndex);
    _nameText->text = Translated(_chapterNames[static_cast<size_t>(chapter->ChapterIndex) % _chapterNames.size()]);
    NewSetupAreaUI();
    InItTowerInfo();
    if (uiStageRewardInfoPanel && progress->GetCurrentLevelData())
        uiStageRewardInfoPanel->InIt(*progress->GetCurrentLevelData());
}

static int StageCount(const LevelProgressManager& progress) {
    return static_cast<int>(progress.GetCurrentChapterData()->LevelDataList.size());
}

void UIBattleTab::NewSetupAreaUI() {
    LevelProgressManager& progress = *LevelProgressManager::Instance();
    if (progress.CurrentStageIndex < 0 || progress.CurrentStageIndex >= StageCount(progress)) {
        Log::Warning("[UIBattleTab] Invalid chapter/stage detected (", progress.CurrentChapterIndex, "/",
                     progress.CurrentStageIndex + 1, "). Force refresh progress.");
        progress.Init();
    }
    const int stages = StageCount(progress), current = std::clamp(progress.CurrentStageIndex, 0, stages - 1);
    _areaText->text = Text(Translated("l.stage"), " ", current + 1, " / ", stages);

    _areaItemList->Resize(static_cast<size_t>(stages - 1));
    for (int i = 0; i < stages - 1; ++i) {
        auto& item = _areaItemList->At<UIAreaItem>(static_cast<size_t>(i));
        item.SetInfo(i, current, i == stages - 2);
        item.SetBoss(_bossHolder->sprite);
        if (!uiStageRewardInfoPanel) continue;
        for (Button* button : {item.areaRewardInfoButton.Get(), item.BossRewardInfoButton.Get()})
            button->OnClickEvent.Add<&UiStageRewardInfoPanel::Show>(uiStageRewardInfoPanel.Get());
    }
}

void UIBattleTab::InItTowerInfo() {
    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    const auto units = UnitDataManager::Instance()->GetCurrentChapterUnlockUnitDatas(progress.CurrentChapterIndex);
    const float share = static_cast<float>(progress.CurrentStageIndex) / static_cast<float>(StageCount(progress));
    _nextUnlockingTowerHolder->SetActive(!units.empty());
    _nextUnlockingTowers->Show<UINextUnlockingTowerItem>(
        units, [share](UINextUnlockingTowerItem& item, const Ref<UnitData>& unit) { item.Setup(*unit, share); });
}
