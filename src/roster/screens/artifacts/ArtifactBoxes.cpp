#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactItem.h"
#include "roster/screens/unit/UnitShows.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

void ArtifactItemBox::Describe(Description& box) {
    using Self = ArtifactItemBox;
    box.Required<&Self::equipButton, &Self::_popup, &Self::_item, &Self::_description, &Self::_hint, &Self::_cooldown,
                 &Self::_shine>();
    box.Fields<&Self::_equipSFX>();
    box.Operations<&Self::OnClickEquip, &Self::ShowInfo>();
}

void ArtifactItemBox::OpenBox(int id) {
    if (!ConfigManager::FindRow<ArtifactConfigTable>(id)) return;
    _id = id;
    _popup->Show();
    _shine->Stop();
    ShowInfo();
}

void ArtifactItemBox::Close() { _popup->Hide(); }
bool ArtifactItemBox::IsOpen() const { return _popup->Object().IsActive(); }
bool ArtifactItemBox::IsPanelInteractable() const { return IsOpen() && _popup->Get<CanvasGroup>()->isInteractable; }
bool ArtifactItemBox::CanEquipCurrentArtifact() const { return IsOpen() && equipButton->IsInteractable(); }

void ArtifactItemBox::ShowInfo() {
    const ArtifactManager& artifacts = ArtifactManager::Instance();
    const int level = artifacts.GetArtifactLevel(_id);
    _item->SetInfo(_id);
    _description->text = Translated(ConfigManager::FindRow<ArtifactConfigTable>(_id)->DescriptionKey,
                                    {ArtifactItemBase::EffectText(_id, std::max(level, 1))});

    const bool isEquipped = artifacts.GetEquipId() == _id;
    const long long wait = artifacts.GetLeftTime();
    equipButton->SetInteractable(level > 0 && !isEquipped && wait <= 0);
    const bool hasToWait = level > 0 && !isEquipped && wait > 0;
    _hint->text = Translated(level > 0 && !isEquipped ? "Artifact.Help.Wait" : "Artifact.EquipHint");
    _cooldown->Stop();
    if (level == 0) equipButton->label->text = Translated("l.locked");
    else if (isEquipped) equipButton->label->text = Translated("l.equipped");
    else if (hasToWait) _cooldown->RunFor(static_cast<double>(wait));
    else equipButton->label->text = Translated("l.equip");
}

void ArtifactItemBox::OnClickEquip() {
    ArtifactManager::Instance().EquipArtifact(_id);
    Emit(_equipSFX);
    ShowInfo();
    UnitShows::Punch(_item->icon->Object(), 0.1f, 0.3f);
    _shine->Play();
}

void ArtifactDescriptionBox::Describe(Description& box) { box.Required<&ArtifactDescriptionBox::_popup>(); }
void ArtifactDescriptionBox::ShowPanel() { _popup->Show(); }
void ArtifactDescriptionBox::HidePanel() { _popup->Hide(); }
bool ArtifactDescriptionBox::IsOpen() const { return _popup->Object().IsActive(); }

void ArtifactChestBox::Describe(Description& box) {
    using Self = ArtifactChestBox;
    box.Required<&Self::_popup, &Self::_tabs, &Self::_levelText, &Self::_ownText, &Self::_plus, &Self::_minus,
                 &Self::_chestAddList, &Self::_rateAddList>();
    box.Operations<&Self::OnPlus, &Self::OnMinus, &Self::OnTab>();
}

void ArtifactChestBox::OpenBox() {
    _chestCount = std::max(ArtifactManager::Instance().GetArtifactLevel(Artifacts::ChestCards), 1);
    _chestRate = std::max(ArtifactManager::Instance().GetArtifactLevel(Artifacts::ChestPool), 1);
    _popup->Show();
    ShowValues();
}

bool ArtifactChestBox::IsCountShown() const { return _tabs->Selected() == 0; }

int ArtifactChestBox::MaxLevel() const {
    const auto* row =
        ConfigManager::FindRow<ArtifactConfigTable>(IsCountShown() ? Artifacts::ChestCards : Artifacts::ChestPool);
    return row ? std::max(row->MaxLevel, 1) : 1;
}

void ArtifactChestBox::Step(int by) {
    int& level = IsCountShown() ? _chestCount : _chestRate;
    level = std::clamp(level + by, 1, MaxLevel());
    ShowValues();
    UnitShows::Punch(_levelText->Object(), 0.2f, 0.2f);
}

void ArtifactChestBox::ShowValues() {
    const int level = IsCountShown() ? _chestCount : _chestRate;
    const int own =
        ArtifactManager::Instance().GetArtifactLevel(IsCountShown() ? Artifacts::ChestCards : Artifacts::ChestPool);
    _levelText->text = ArtifactItemBase::LevelText(level);
    _ownText->text = Translated("Artifact.Chests.Own", {ArtifactItemBase::LevelText(own)});
    _plus->SetActive(level < MaxLevel());
    _minus->SetActive(level > 1);

    const auto [normal, others] =
        ArtifactManager::Instance().GetArtifactValueInConfig(Artifacts::ChestCards, _chestCount);
    _chestAddList.at(0)->text = Text("+", normal);
    _chestAddList.at(1)->text = Text("+", others);
    ShowRates();
}

void ArtifactChestBox::ShowRates() {
    const int poolId = ArtifactManager::Instance().GetArtifactValueInConfig(Artifacts::ChestPool, _chestRate).first;
    const ChestpoolConfig* pool = ConfigManager::FindRow<ChestpoolConfigTable>(poolId);
    if (!pool) return _rateAddList->Resize(0);
    double sum = 0;
    for (const RarityChanceInfo& chance : pool->Pool.chanceInfos) sum += chance.value;
    _rateAddList->Show<Skin>(pool->Pool.chanceInfos, [sum](Skin& card, const RarityChanceInfo& chance) {
        const double percent = sum > 0 ? RoundHalfEven(chance.value / sum * 10'000) / 100 : 0;
        card.Wear(Printed(chance.rarityType));
        card.Object().FindChild("Label")->Get<Label>()->text =
            Translated(Text("Lobby.UnitTab.Rarity.", Printed(chance.rarityType)));
        card.Object().FindChild("Rate")->Get<Label>()->text = FormatNumber(percent, "0.##") + "%";
    });
}
