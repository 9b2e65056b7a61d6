#include "lobby/screens/home/UiLevelUpManager.h"
#include "config/MasterConfig.h"
#include "core/EventDispatcher.h"
#include "core/ui/UIEffects.h"
#include "lobby/screens/LobbyManager.h"
#include "render/Sprite.h"
#include "roster/RosterEvents.h"
#include "roster/UnitDataManager.h"
#include "store/Preferences.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

constexpr const char* _lastSavedChapterIndexKey = "qj_last_saved_chapter";
constexpr float SecondsBetweenCards = 0.2f;

void UiLevelUpRewardInfo::Describe(Description& card) {
    using Self = UiLevelUpRewardInfo;
    card.Required<&Self::holder, &Self::_skin, &Self::icon, &Self::nameText>();
    card.Fields<&Self::_cardShowSFX>();
}

void UiLevelUpRewardInfo::Show(const UnitData& unit, float delay) {
    _skin->Wear(ToNode(unit.rarityType).text);
    icon->sprite = unit.Icon;
    nameText->text = unit.DisplayName();
    holder->scale = {0, 0, 1};
    Tween::Scale(*holder, 1, 0.3f).Along(OutBack.By(2)).After(delay).InRealTime().OnStart(this, [this] {
        Emit(_cardShowSFX);
    });
}

void UiLevelUpManager::Describe(Description& manager) {
    using Self = UiLevelUpManager;
    manager.Required<&Self::holder, &Self::_levelRoot, &Self::newCharacterUnlockText, &Self::collectButton,
                     &Self::levelText, &Self::_titleText, &Self::rewardContainer>();
    manager.Fields<&Self::_showSFX>();
    manager.Operations<&Self::Hide>();
}

void UiLevelUpManager::OnStart() {
    EventDispatcher::Of<UnitUnlocksPendingEvent>().Add<&UiLevelUpManager::OnUnlocksPending>(this);
}

// Found towers wait until the lobby has nothing else to say.
void UiLevelUpManager::OnFrame() {
    if (!_hasPendingUnlocks || holder->Object().IsActive() || LobbyManager::Instance()->IsBusy()) return;
    _hasPendingUnlocks = false;
    ShowUnlockUnits(UnitDataManager::Instance()->TakePendingUnlocks());
}

int UiLevelUpManager::CelebratedChapter() { return Preferences::GetInt(_lastSavedChapterIndexKey); }
void UiLevelUpManager::ForgetCelebrations() { Preferences::Delete(_lastSavedChapterIndexKey); }

void UiLevelUpManager::Initialize(Callback<> onComplete) {
    const int chapter = MasterConfig::CurrentPosition().ChapterIndex;
    UnitDataManager* roster = UnitDataManager::Instance();
    const bool hasRisen = chapter >= 1 && chapter > CelebratedChapter();
    const Units units = hasRisen && roster ? roster->UnlockUnitDataByChapter(chapter - 1) : Units{};
    if (units.empty()) return onComplete();
    for (const UnitData& unit : Living(units)) roster->AddToDeck(unit);  // as far as it has room
    After(0.5f, [this, chapter, units, onComplete] { Show(chapter, units, onComplete); });
}

void UiLevelUpManager::Show(int levelIndex, Units units, Callback<> onComplete) {
    Preferences::SetInt(_lastSavedChapterIndexKey, levelIndex);
    levelText->text = Text(levelIndex + 1);
    _onComplete = std::move(onComplete);
    Present(std::move(units), true);
}

void UiLevelUpManager::ShowUnlockUnits(Units unitDatas, Callback<> onComplete) {
    if (unitDatas.empty()) return onComplete();
    _onComplete = std::move(onComplete);
    Present(std::move(unitDatas), false);
}

Routine UiLevelUpManager::Present(Units units, bool hasLevel) {
    _isOpen = true;
    Emit(_showSFX);
    _titleText->text = hasLevel ? Translated("LevelUp.ChapterCleared") : Translated("LevelUp.Found");
    _levelRoot->SetActive(hasLevel);
    newCharacterUnlockText->SetActive(false);
    collectButton->SetActive(false);
    rewardContainer->Resize(0);
    holder->Show();
    co_await RealSeconds(1.75f);  // the title has its moment first

    newCharacterUnlockText->SetActive(true);
    float delay = 0;
    rewardContainer->Show<UiLevelUpRewardInfo>(units, [&](UiLevelUpRewardInfo& card, const Ref<UnitData>& unit) {
        card.Show(*unit, delay);
        delay += SecondsBetweenCards;
    });
    co_await RealSeconds(delay + SecondsBetweenCards + 0.3f);

    collectButton->SetActive(true);
    collectButton->scale = {0.3f, 0.3f, 1};
    Tween::Scale(*collectButton, 1, 0.3f).Along(OutBack).InRealTime().Then(this, [this] {
        UIEffectRefresher::RefreshAllIn(Object());
    });
}

void UiLevelUpManager::Hide() {
    _isOpen = false;
    holder->Hide();
    std::exchange(_onComplete, {})();
}
