#include "roster/screens/artifacts/ArtifactItem.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "core/EventDispatcher.h"
#include "render/Sprite.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"

void ArtifactItemBase::Describe(Description& item) {
    item.Required<&ArtifactItemBase::icon, &ArtifactItemBase::nameText, &ArtifactItemBase::levelText>();
}

std::string ArtifactItemBase::LevelText(int level) { return Translated("Artifact.Level", {level}); }

std::string ArtifactItemBase::EffectText(int id, int level) {
    const ArtifactManager& artifacts = ArtifactManager::Instance();
    if (Artifacts::IsForChests(id)) return Text(level);
    if (id == artifacts.GetEquipId()) ++level;
    return Text(artifacts.GetArtifactValueByLevel(id, level));
}

void ArtifactItemBase::SetInfo(int id) {
    const ArtifactConfig* row = ConfigManager::FindRow<ArtifactConfigTable>(id);
    _id = row ? id : 0;
    icon->Object().SetActive(row);
    icon->sprite = row ? Content::Get<Sprite>(row->Icon) : nullptr;
    nameText->Object().SetActive(row);
    nameText->text = row ? Translated(row->Name) : "";
    levelText->text = row ? LevelText(ArtifactManager::Instance().GetArtifactLevel(id)) : "";
}

void ArtifactItem::Describe(Description& item) {
    ArtifactItemBase::Describe(item);
    item.Required<&ArtifactItem::_equiped, &ArtifactItem::_lockRoot, &ArtifactItem::_levelInfo>();
    item.Fields<&ArtifactItem::_nullRoot, &ArtifactItem::_isEquipRoot>();
    item.Operations<&ArtifactItem::OnClick>();
}

void ArtifactItem::OnWake() {
    EventDispatcher::Of<OnArtifactLevelUpEvent>().Add<&ArtifactItem::Redraw>(this);
    EventDispatcher::Of<OnArtifactEquipEvent>().Add<&ArtifactItem::Redraw>(this);
}

void ArtifactItem::Redraw() { SetInfo(_isEquipRoot ? ArtifactManager::Instance().GetEquipId() : _id); }

void ArtifactItem::SetInfo(int id) {
    ArtifactItemBase::SetInfo(id);
    const int level = ArtifactManager::Instance().GetArtifactLevel(_id);
    icon->isGrey = level == 0;
    _levelInfo->SetActive(level > 0);
    _lockRoot->SetActive(level == 0 && !_isEquipRoot);
    _equiped->SetActive(!_isEquipRoot && _id == ArtifactManager::Instance().GetEquipId());
    if (!_isEquipRoot) return;
    _nullRoot->SetActive(_id == 0);
    if (_id != 0) levelText->text = LevelText(level + 1);
}

void ArtifactItem::OnClick() { ArtifactItemBox::Instance()->OpenBox(_id); }

void ArtifactInShopBtn::Describe(Description& button) {
    ArtifactItemBase::Describe(button);
    button.Operations<&ArtifactInShopBtn::OnClick>();
}

void ArtifactInShopBtn::OnWake() {
    EventDispatcher::Of<OnArtifactLevelUpEvent>().Add<&ArtifactInShopBtn::Redraw>(this);
    Redraw();
    Object().SetActive(ArtifactManager::Instance().Unlock());
}

void ArtifactInShopBtn::Redraw() { SetInfo(Artifacts::ChestCards); }

void ArtifactInShopBtn::OnClick() { ArtifactChestBox::Instance()->OpenBox(); }
