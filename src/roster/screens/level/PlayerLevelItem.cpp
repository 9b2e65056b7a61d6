#include "roster/screens/level/PlayerLevelItem.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "rewards/ui/BoxRewardInfoShow.h"
#include "roster/LevelRise.h"
#include "roster/PlayerLevelManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

void PlayerAttributeItem::Describe(Description& item) {
    using Self = PlayerAttributeItem;
    item.Required<&Self::_icons, &Self::attributeIcon, &Self::attributeValue, &Self::progressImage>();
}

void PlayerAttributeItem::SetBaseInfo(PlayerLevelAttributeType attributeType, float value) {
    const Ref<Sprite>* icon = _icons.Find(attributeType);
    if (!icon) Log::Warning("[PlayerAttributeItem] No icon for attribute ", static_cast<int>(attributeType));
    attributeIcon->Object().SetActive(icon);
    attributeIcon->sprite = icon ? *icon : nullptr;
    attributeValue->text = "+" + FormatNumber(value, "0.##");
}

void PlayerAttributeItem::UpdateProgress(float ratio) { progressImage->Set(ratio); }

void LevelUnlockCards::Describe(Description& cards) {
    cards.Required<&LevelUnlockCards::_commanderCard>();
    cards.Fields<&LevelUnlockCards::_shadowColour>();
}

void LevelUnlockCards::Show(const std::vector<int>& features, const std::vector<int>& commanders) {
    Object().DestroyChildren();
    _commanderIcons.clear();
    Object().SetActive(!features.empty() || !commanders.empty());
    for (const int id : features) {
        const std::string& path = ConfigManager::FindRow<FunctionUnlockConfigTable>(id)->ShowObject;
        if (const auto* card = Content::Find<TemplateFile>(path)) card->Make(Object());
    }
    for (const int id : commanders) {
        const CommanderData* commander = CommanderDataManager::GetCommnaderDataByConfigId(id);
        if (!commander) continue;
        const SceneObject& card = _commanderCard->Make(Object());
        card.FindChild("Label")->Get<Label>()->text = commander->DisplayName();
        Image* icon = card.FindChild("Icon")->Get<Image>();
        icon->sprite = commander->NewIcon;
        _commanderIcons.emplace_back(icon);
    }
}

void LevelUnlockCards::SetReached(bool isReached) {
    for (Image& icon : Living(_commanderIcons)) icon.colour = isReached ? White : _shadowColour;
}

void PlayerLevelItem::Describe(Description& row) {
    using Self = PlayerLevelItem;
    row.Required<&Self::progressObject, &Self::bg1, &Self::iconBg, &Self::rewardBoxImage, &Self::levelText,
                 &Self::maxLevelText, &Self::attributes, &Self::functionUnlockRoot>();
    row.Fields<&Self::_aheadColour>();
    row.Operations<&Self::OnClickBox>();
}

void PlayerLevelItem::SetInfo(int levelId) {
    const PlayerLevelConfig* row = ConfigManager::FindRow<PlayerLevelConfigTable>(levelId);
    if (!row) return Log::Warning("[PlayerLevelItem] PlayerLevelConfig not found. id=", levelId);
    _level = levelId;
    levelText->text = Text(levelId);
    maxLevelText->text = Translated("PlayerLevel_MaxUnitLevel", {row->UnitMaxLevel});
    bg1->Object().SetActive(levelId > 1);  // nobody had to reach it
    functionUnlockRoot->Show(LevelRise::FeaturesOf(levelId), LevelRise::CommandersOf(levelId));

    progressObject->Object().SetActive(PlayerLevelManager::HasLevel(levelId + 1));
    attributes->Show<PlayerAttributeItem>(row->AttributeBonus, [](PlayerAttributeItem& item, const auto& bonus) {
        item.SetBaseInfo(static_cast<PlayerLevelAttributeType>(bonus.first), bonus.second);
    });

    const BoxConfig* box = ConfigManager::FindRow<BoxConfigTable>(row->RewardBoxId);
    rewardBoxImage->Object().SetActive(box);
    _boxId = row->RewardBoxId;
    _closedBox = box ? Content::Get<Sprite>(box->BoxIcon) : nullptr;
    _openBox = box ? Content::Get<Sprite>(box->OpenIcon) : nullptr;
}

void PlayerLevelItem::SetProgress(int level, float ratio) {
    const bool isReached = level >= _level;
    bg1->colour = isReached ? White : _aheadColour;
    iconBg->colour = bg1->colour;
    rewardBoxImage->sprite = isReached ? _openBox : _closedBox;
    functionUnlockRoot->SetReached(isReached);

    const float wholeOrNothing = isReached ? 1 : 0;
    const float stretch = level == _level ? ratio : wholeOrNothing;
    progressObject->Set(stretch);
    for (size_t i = 0; i < attributes->Count(); ++i) attributes->At<PlayerAttributeItem>(i).UpdateProgress(stretch);
}

void PlayerLevelItem::OnClickBox() { BoxRewardInfoShow::Open(_boxId); }
