#include "rewards/ui/RewardCard.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardDicts.h"
#include "roster/UnitDataManager.h"
#include "shop/ShopInfo.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

constexpr float SecondsBetweenCards = 0.1f;

void RewardCard::Describe(Description& card) {
    card.Required<&RewardCard::mainIcon, &RewardCard::backgroundImage, &RewardCard::amountText,
                  &RewardCard::canvasGroup, &RewardCard::holderCanvasGroup, &RewardCard::_skin,
                  &RewardCard::writeBackgroundImage, &RewardCard::SRoot, &RewardCard::newObject,
                  &RewardCard::_claimedMark, &RewardCard::_lockedMark>();
    card.Fields<&RewardCard::soundSignal>();
}

RewardCard& RewardCard::Make(SceneObject& holder) {
    return Template<RewardCard>(Content::Get<TemplateFile>("widgets/RewardCard")).Make(holder);
}

std::vector<Ref<RewardCard>> RewardCard::Deal(const RewardDicts& rewards, SceneObject& holder) {
    holder.DestroyChildren();
    std::vector<Ref<RewardCard>> cards;
    for (const RewardItemBase& reward : rewards.Entries()) cards.emplace_back(Make(holder, reward));
    return cards;
}

std::vector<Ref<RewardCard>> RewardCard::DealUndrawn(const RewardDicts& rewards, SceneObject& holder) {
    Dictionary<int, int> cardsByRarity;
    for (const auto& [id, count] : rewards.unit)
        if (const UnitData* unit = UnitDataManager::Instance()->GetUnitData(id))
            AddToDict(cardsByRarity, static_cast<int>(unit->rarityType), count);

    std::vector<Ref<RewardCard>> cards = Deal({.normal = rewards.normal}, holder);
    for (const auto& [rarity, count] : cardsByRarity)
        cards.emplace_back(Make(holder))->SetCardRarityInfo(static_cast<RarityType>(rarity), count);
    for (const auto& [id, count] : rewards.commander) cards.emplace_back(Make(holder))->SetCommanderInfo(id, count);
    return cards;
}

// Faces

static std::string AmountText(int amount) { return "x" + VNTExtension::ToStringShort(amount); }

void RewardCard::Setup(Sprite* icon, std::string text, RarityType rarity) {
    rewardInfo = {};
    mainIcon->sprite = icon;
    mainIcon->Object().SetActive(icon);
    SetAmount(std::move(text));
    SetBackground(rarity);
    newObject->SetActive(false);
}

void RewardCard::Setup(const RewardItemBase& reward) {
    switch (reward.ResourceType) {
    case ResourceType::Unit_Card: return SetUnitInfo(reward.Id, reward.Amount);
    case ResourceType::Commander_Card: return SetCommanderInfo(reward.Id, reward.Amount);
    case ResourceType::Box_Reward: return SetBoxInfo(reward.Id, reward.Amount);
    default: return SetNormalInfo(reward.ResourceType, reward.Amount);
    }
}

static int ShownAmount(const IRewardInfo& reward) {
    if (reward.IsRarityChance()) return reward.chanceData.totalAmount;
    return reward.IsAmountHide() ? 1 : reward.amount;
}

void RewardCard::Setup(const IRewardInfo& reward) {
    const bool hasUnit = reward.IsUniCard() && reward.unitData;
    const std::string amount = VNTExtension::ToStringShort(ShownAmount(reward));
    Setup(reward.GetIcon(), amount.size() < 4 ? "x" + amount : amount,
          hasUnit ? reward.unitData->rarityType : RarityType::Legendary);
    rewardInfo = reward;
}

void RewardCard::Setup(const ShopRewardInfo& reward) {
    Setup(IRewardInfo::Of(reward));
    if (reward.IsAmountHide()) SetAmount("");
    else SetAmount(ShownAmount(rewardInfo));
}

void RewardCard::Setup(const RewardCard& other) {
    Setup(other.mainIcon->sprite, other.amountText->text, other._rarity);
    rewardInfo = other.rewardInfo;
}

static ShopResourceType ShopKindOf(ResourceType currency) {
    switch (currency) {
    case ResourceType::Coin_Gold: return ShopResourceType::Coin;
    case ResourceType::Gem_Purple: return ShopResourceType::Gems;
    case ResourceType::Key_Small: return ShopResourceType::KeyNormalChest;
    case ResourceType::Key_Large: return ShopResourceType::KeyEpicChest;
    default: return ShopResourceType::None;
    }
}

void RewardCard::SetNormalInfo(ResourceType resourceType, int count) {
    Setup(ResourceManager::GetItemIcon(resourceType), AmountText(count));
    rewardInfo = {ShopKindOf(resourceType), count};
}

void RewardCard::SetUnitInfo(int unitId, int count, bool isNew) {
    Setup(IRewardInfo{ShopResourceType::UnitCard, count, UnitDataManager::Instance()->GetUnitData(unitId)});
    SetAmount(AmountText(count));
    newObject->SetActive(isNew);
}

void RewardCard::SetCommanderInfo(int commanderId, int count) {
    IRewardInfo cards{ShopResourceType::CommanderCard, count};
    cards.commanderData = CommanderDataManager::Instance()->GetCommnaderDataByConfigId(commanderId);
    Setup(cards);
    SetAmount(AmountText(count));
}

void RewardCard::SetCardRarityInfo(RarityType rarity, int count) {
    Setup(Content::Find<Sprite>(Text("UnitRarity/Rarity_card", static_cast<int>(rarity) + 1)), AmountText(count),
          rarity);
    rewardInfo = {ShopResourceType::UnitCard, count};
}

void RewardCard::SetBoxInfo(int boxId, int count) {
    const BoxConfig* box = ConfigManager::FindRow<BoxConfigTable>(boxId);
    Setup(box ? Content::Find<Sprite>(box->BoxIconS) : nullptr, AmountText(count));
}

void RewardCard::SetAmount(std::string text) {
    amountText->Object().SetActive(!text.empty());
    amountText->text = std::move(text);
}

void RewardCard::SetBackground(RarityType rarity) {
    _rarity = rarity;
    _skin->Wear(ToNode(rarity).text);
    SRoot->SetActive(rarity == RarityType::Mythic);
}

void RewardCard::SetState(State state) {
    _claimedMark->SetActive(state == State::Claimed);
    _lockedMark->SetActive(state == State::Locked);
}

// Coming and going

void RewardCard::Settle() {
    Tweens::KillAll(*this);
    Tweens::KillAll(*holderCanvasGroup);
    Tweens::KillAll(holderCanvasGroup->Object());
    Tweens::KillAll(*writeBackgroundImage);
    Object().SetActive(true);
    canvasGroup->alpha = 1;
    holderCanvasGroup->alpha = 1;
    holderCanvasGroup->Object().scale = {1, 1, 1};
    writeBackgroundImage->colour.a = 0;
}

void RewardCard::Cover() {
    Settle();
    holderCanvasGroup->alpha = 0;
    holderCanvasGroup->Object().scale = {};
}

void RewardCard::Hide() {
    Cover();
    Object().SetActive(false);
}

void RewardCard::Pop() {
    SceneObject& body = holderCanvasGroup->Object();
    Sequence(body)
        .Append(Tween::Scale(body, 1.2f, 0.1f).Along(OutBack))
        .Append(Tween::Scale(body, 1, 0.1f))
        .Play()
        .InRealTime();
    const Colour white = writeBackgroundImage->colour;
    writeBackgroundImage->colour = white.WithAlpha(1);
    Tween::To<&Image::colour>(*writeBackgroundImage, white.WithAlpha(0), 0.25f).InRealTime();
}

void RewardCard::Show(int i, bool isSound) { ShowAfter(static_cast<float>(i) * SecondsBetweenCards, isSound); }

void RewardCard::TurnUp(const std::vector<Ref<RewardCard>>& cards, float delay, bool isSound) {
    for (RewardCard* card : cards) {
        card->ShowAfter(delay, isSound);
        delay += SecondsBetweenCards / 2;
    }
}

void RewardCard::ShowAfter(float seconds, bool isSound) {
    Cover();
    AfterReal(seconds, [this, isSound] {
        if (isSound) Emit(soundSignal);
        Tween::To<&CanvasGroup::alpha>(*holderCanvasGroup, 1, 0.15f).InRealTime();
        Pop();
    });
}

void RewardCard::ForceShow(bool isAnimation) {
    Settle();
    if (isAnimation) Pop();
}
