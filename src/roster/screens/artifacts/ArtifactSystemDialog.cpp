#include "roster/screens/artifacts/ArtifactSystemDialog.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "roster/screens/artifacts/ArtifactItem.h"
#include "shop/PackageTriggerSystem.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/StableSort.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

void ArtifactSystemDialog::Describe(Description& page) {
    using Self = ArtifactSystemDialog;
    page.Required<&Self::levelUpButton, &Self::_levelUpCost, &Self::_equipItem, &Self::_artifactItems>();
    page.Fields<&Self::alertTracker, &Self::_clickPause>();
    page.Operations<&Self::OnClickLevelUp, &Self::OnClickTip>();
}

void ArtifactSystemDialog::OnStart() {
    EventDispatcher::Of<OnArtifactLevelUpEvent>().Add<&ArtifactSystemDialog::Refresh>(this);
    EventDispatcher::Of<PlayerLevelUpEvent>().Add<&ArtifactSystemDialog::Refresh>(this);
    ResourceManager::OnResourceChangeEvent.Add<&ArtifactSystemDialog::Refresh>(this);
    TabEventManager::OnTabSelected.Add<&ArtifactSystemDialog::OnTabSelected>(this);
    BuildList();
    Refresh();
}

void ArtifactSystemDialog::BuildList() {
    std::vector<ArtifactConfig> rows = ConfigManager::GetConfig<ArtifactConfigTable>()->Rows();
    StableSort(rows, &ArtifactConfig::SortOrder);
    _artifactItems->Show<ArtifactItem>(rows,
                                       [](ArtifactItem& item, const ArtifactConfig& row) { item.SetInfo(row.Id); });
    _equipItem->SetInfo(ArtifactManager::Instance().GetEquipId());
}

Rectangle* ArtifactSystemDialog::FindUnlockArtifact() const {
    for (size_t i = 0; i < _artifactItems->Count(); ++i)
        if (const auto& item = _artifactItems->At<ArtifactItem>(i); !item.CheckLock()) return item.Get<Rectangle>();
    return nullptr;
}

void ArtifactSystemDialog::OnTabSelected(TabType tab) {
    _isTabActive = tab == TabType::Artifact;
    Refresh();
}

void ArtifactSystemDialog::Refresh() {
    const ArtifactManager& artifacts = ArtifactManager::Instance();
    const bool canResearch = artifacts.CanResearch();
    _levelUpCost->ShowPrice(ResourceType::Coin_Gold, artifacts.GetCostGold());
    levelUpButton->body->isGrey = !canResearch;
    if (alertTracker) alertTracker->SetActive(canResearch && !_isTabActive);
}

void ArtifactSystemDialog::OnClickLevelUp() {
    if (!_canClick) return;
    if (!ArtifactManager::Instance().CanResearch())
        return PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Coin_Gold);
    _canClick = false;
    AfterReal(_clickPause, [this] { _canClick = true; });
    ArtifactManager::Instance().ClickLevelUp();
}

void ArtifactSystemDialog::OnClickTip() { ArtifactDescriptionBox::Instance()->ShowPanel(); }
