#include "lobby/screens/tutorials/RosterTutorials.h"
#include "roster/ArtifactManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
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
    co_await Point(1, _unitTabRect, {-60, -70}, AlignmentType::TOP);
    if (!_armoryToggle->IsOn()) co_await Point(0.3f, Ref(_armoryToggle->Object()), {-40, -10}, AlignmentType::BOTTOM);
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

TutorialActionBase::Need TowerUpgradeTutorial::GetNeed() { return FirstUpgradeButton() ? Need::Due : Need::NotYet; }

Routine TowerUpgradeTutorial::Teach() {
    co_await LeadToArmory();
    co_await Point(0.2f, FirstUpgradeButton, {-10, -30}, AlignmentType::BOTTOM);
    End(State::Parting);
    co_await Point(0.5f, _battleTabRect, {-40, -10}, AlignmentType::TOP);
    co_await Point(0.5f, _battleBtnRect, {-40, 0}, AlignmentType::TOP);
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

static SceneObject* ThirdDeckCard() {
    return ObjectOf(UIDeckBuildingManager::Instance()->DeckCards().at(2)->panelInfoButton);
}

Routine DeckBuildTutorial::Teach() {
    co_await LeadToArmory();
    co_await Point(0.3f, FirstStoredCard, {-50, -50}, AlignmentType::BOTTOM);
    const auto equipButton = [] { return ObjectOf(UiUnitStatInfoPanel::Instance()->equipButton); };
    co_await Point(0.3f, equipButton, {-70, -80}, AlignmentType::BOTTOM);
    co_await Point(0.3f, ThirdDeckCard, {-65, -90}, AlignmentType::BOTTOM);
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

Routine ArtifactTutorial::Teach() {
    constexpr float EquipPollTimeout = 1.5f;
    co_await Point(1, _artifactTabRect, {-60, -70}, AlignmentType::TOP);
    co_await Point(0.5f, ResearchButton, {-40, -10}, AlignmentType::TOP);
    co_await Point(_revealSeconds, FoundArtifact, {-40, -10}, AlignmentType::TOP);

    const Ref<ArtifactItemBox> box = ArtifactItemBox::Instance();
    if (!co_await Comes([box] { return box->IsPanelInteractable(); }, EquipPollTimeout))
        throw DeadEnd("the artifact's panel doesn't open");
    if (box->CanEquipCurrentArtifact())
        co_await Point(0, Ref(box->equipButton->Object()), {-40, -10}, AlignmentType::TOP);
    box->Close();
    ArtifactDescriptionBox::Instance()->ShowPanel();
}

void CommanderSelectedTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&CommanderSelectedTutorial::_unitTabRect, &CommanderSelectedTutorial::_commanderTabButton,
                    &CommanderSelectedTutorial::_commanderConfigId>();
}

TutorialActionBase::Need CommanderSelectedTutorial::GetNeed() {
    if (!CommanderDataManager::IsUnlockConditionMet(_commanderConfigId)) return Need::NotYet;
    if (!CommanderDataManager::IsCommanderSelected(_commanderConfigId)) return Need::Due;
    Log::Info("[CommanderSelectedTutorial] Target commander is already selected. Auto-completing tutorial.");
    return Need::Learned;
}

TutorialActionBase::State CommanderSelectedTutorial::AtDeadEnd() const {
    Log::Warning("[CommanderSelectedTutorial] Tutorial failed safely. Completing tutorial to avoid soft-lock.");
    return State::Learned;
}

Routine CommanderSelectedTutorial::Teach() {
    const Target way[]{_commanderTabButton,
                       [] { return ObjectOf(UiCommnaderManagerNew::Instance()->GetGirlCardTransform()); },
                       [] { return ObjectOf(UiCommanderAbilityPanel::Instance()->selectedBtn); }};
    if (!IsOnTab(TabType::Tower)) co_await Point(1, _unitTabRect, {-60, -70}, AlignmentType::TOP);
    for (const Target& step : way) {
        if (GetNeed() == Need::Learned) co_return;  // he may select the commander by himself on the way
        co_await Point(0.5f, step, {-40, -10}, AlignmentType::TOP);
    }
}
