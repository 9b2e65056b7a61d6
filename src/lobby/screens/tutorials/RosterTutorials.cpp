#include "lobby/screens/tutorials/RosterTutorials.h"
#include "assets/Template.h"
#include "roster/ArtifactManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitPowerCalculator.h"
#include "roster/UnitUpgrade.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "roster/screens/artifacts/ArtifactSystemDialog.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/ArtifactData.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/screens/UiCommanderAbilityPanel.h"
#include "skills/screens/UiCommnaderManagerNew.h"
#include "units/data/UnitData.h"

static SceneObject* ObjectOf(const Component* control) { return control ? &control->Object() : nullptr; }

void ArmoryTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&ArmoryTutorial::_unitTabRect, &ArmoryTutorial::_armoryToggle>();
}

Routine ArmoryTutorial::LeadToArmory() {
    co_await Point(1, _unitTabRect, AlignmentType::TOP);
    if (!_armoryToggle->IsOn()) co_await Point(0.3f, Ref(_armoryToggle->Object()), AlignmentType::BOTTOM);
}

static bool IsCardEligible(const UnitData& unit) {
    const UnitUpgrade upgrade = UnitUpgrade::Of(unit);
    return upgrade.IsReady() && (upgrade.cost.gold > 0 || upgrade.cost.cards > 0);
}

// The deck's cards come before those of the storage.
static SceneObject* FirstUpgradeButton() {
    const UIDeckBuildingManager* armory = UIDeckBuildingManager::Instance();
    if (!armory) return nullptr;
    for (const auto& cards : {armory->DeckCards(), armory->StorageCards()})
        for (const UiArmoryCardInfo& card : Living(cards))
            if (card.MyUnitData && IsCardEligible(*card.MyUnitData)) return ObjectOf(card.upgradeButton);
    return nullptr;
}

void TowerUpgradeTutorial::Describe(Description& tutorial) {
    ArmoryTutorial::Describe(tutorial);
    tutorial.Fields<&TowerUpgradeTutorial::_battleTabRect, &TowerUpgradeTutorial::_battleBtnRect>();
}

static bool HasRaisedATower() {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    return std::ranges::any_of(roster.GetUnlockedUnits(), [&roster](const Ref<UnitData>& unit) {
        return roster.GetUnitLevelNo(*unit) > std::max(unit->StartingLevel(), 1);
    });
}

TutorialActionBase::Need TowerUpgradeTutorial::GetNeed() {
    if (HasRaisedATower()) return Need::Learned;
    return FirstUpgradeButton() ? Need::Due : Need::NotYet;
}

Routine TowerUpgradeTutorial::Teach() {
    co_await LeadToArmory();
    co_await Point(0.2f, FirstUpgradeButton, AlignmentType::BOTTOM);
    End(State::Parting);
    co_await Frames(2);                 // for the walk that follows a completion
    if (IsAnotherRunning()) co_return;  // the next lesson has the screen now
    co_await Suggest(0.5f, _battleTabRect, AlignmentType::TOP);
    if (IsOnTab(TabType::Battle)) co_await Suggest(0.5f, _battleBtnRect, AlignmentType::TOP);
}

TutorialActionBase::Need DeckBuildTutorial::GetNeed() {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    const size_t equipped = roster.GetEquipedUnitDataList().size();
    const bool isDue = equipped == UnitDataManager::DeckSize && roster.GetUnlockedUnits().size() > equipped;
    return isDue ? Need::Due : Need::NotYet;
}

static SceneObject* FirstStoredCard() {
    const auto cards = UIDeckBuildingManager::Instance()->StorageCards();
    for (const UiArmoryCardInfo& card : Living(cards))
        if (card.isUnlock() && card.Object().IsActiveInScene()) return ObjectOf(card.panelInfoButton);
    return nullptr;
}

// The common one whose power the deck will miss least, unless the player leans on it: it does more than its share of
// the damage.
static SceneObject* LeastDeckCard() {
    const auto cards = UIDeckBuildingManager::Instance()->DeckCards();
    const auto damageBy = [](const Ref<UiArmoryCardInfo>& card) {
        return PlayerUnitUsageManager::Instance()->DamageBy(*card->MyUnitData);
    };
    float fairShare = 0;
    for (const Ref<UiArmoryCardInfo>& card : cards) fairShare += damageBy(card) / static_cast<float>(cards.size());
    const auto rank = [&](const Ref<UiArmoryCardInfo>& card) {
        const UnitData& tower = *card->MyUnitData;
        return std::tuple(damageBy(card) > fairShare, tower.rarityType, UnitPowerCalculator::GetUnitPower(tower));
    };
    return ObjectOf((*std::ranges::min_element(cards, {}, rank))->panelInfoButton);
}

// Whether he takes it along, and who makes room, stays the player's choice.
Routine DeckBuildTutorial::Teach() {
    co_await LeadToArmory();
    co_await Point(0.3f, FirstStoredCard, AlignmentType::BOTTOM);
    co_await Suggest(0.3f, [] { return ObjectOf(UiUnitStatInfoPanel::Instance()->equipButton); }, AlignmentType::TOP);
    co_await Frames(2);  // until the tap has done its work
    if (UIDeckBuildingManager::Instance()->IsTryingToSwapCard())
        co_await Suggest(0.3f, LeastDeckCard, AlignmentType::BOTTOM);
}

void ArtifactTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&ArtifactTutorial::_artifactTabRect, &ArtifactTutorial::_revealSeconds>();
}

static bool HasAlreadyUsedArtifactSystem() {
    const auto& artifacts = NakamaManager::GetData<ArtifactData>();
    return artifacts.ClickTimes > 0 || !artifacts.ActiveItems.IsEmpty() || artifacts.EquipArtifactId > 0;
}

bool ArtifactTutorial::IsFeatureOn() const { return PlayerLevelManager::CanOpen(FunctionUnlock::Artifact); }

TutorialActionBase::Need ArtifactTutorial::GetNeed() {
    if (!ArtifactManager::Instance().Unlock()) return Need::NotYet;
    if (HasAlreadyUsedArtifactSystem()) return Need::Learned;
    return ArtifactManager::Instance().CanResearch() ? Need::Due : Need::NotYet;
}

static SceneObject* ResearchButton() { return ObjectOf(ArtifactSystemDialog::Instance()->levelUpButton); }
static SceneObject* FoundArtifact() { return ObjectOf(ArtifactSystemDialog::Instance()->FindUnlockArtifact()); }

// Equipping one binds the player for a while, as its panel says, so he may leave it.
Routine ArtifactTutorial::Teach() {
    constexpr float EquipPollTimeout = 1.5f;
    co_await Point(1, _artifactTabRect, AlignmentType::TOP);
    co_await Point(0.5f, ResearchButton, AlignmentType::TOP);
    co_await Point(_revealSeconds, FoundArtifact, AlignmentType::TOP);

    const Ref<ArtifactItemBox> box = ArtifactItemBox::Instance();
    if (!co_await Comes([box] { return box->IsPanelInteractable(); }, EquipPollTimeout))
        throw DeadEnd("the artifact's panel doesn't open");
    if (box->CanEquipCurrentArtifact()) co_await Suggest(0.3f, Ref(box->equipButton->Object()), AlignmentType::LEFT);
    box->Close();
    ArtifactDescriptionBox::Instance()->ShowPanel();
    co_await WatchPanel([] { return ArtifactDescriptionBox::Instance()->IsOpen(); });
}

void CommanderSelectedTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&CommanderSelectedTutorial::_unitTabRect, &CommanderSelectedTutorial::_commanderTabButton,
                    &CommanderSelectedTutorial::_commanderConfigId>();
}

TutorialActionBase::Need CommanderSelectedTutorial::GetNeed() {
    if (!CommanderDataManager::IsUnlockConditionMet(_commanderConfigId)) return Need::NotYet;
    return CommanderDataManager::IsCommanderSelected(_commanderConfigId) ? Need::Learned : Need::Due;
}

// Whom the player sends into battle stays his choice.
Routine CommanderSelectedTutorial::Teach() {
    const Target way[]{_unitTabRect, _commanderTabButton,
                       [] { return ObjectOf(UiCommnaderManagerNew::Instance()->GetGirlCardTransform()); }};
    float delay = 1;
    for (const Target& step : way) {
        if (&step == way && IsOnTab(TabType::Tower)) continue;
        if (GetNeed() == Need::Learned) co_return;  // he may select the commander by himself on the way
        co_await Point(std::exchange(delay, 0.5f), step, AlignmentType::TOP);
    }
    const auto selectButton = [] { return ObjectOf(UiCommanderAbilityPanel::Instance()->selectedBtn); };
    if (GetNeed() != Need::Learned) co_await Suggest(delay, selectButton, AlignmentType::TOP);
}
