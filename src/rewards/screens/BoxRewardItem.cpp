#include "rewards/screens/BoxRewardItem.h"
#include "config/RarityData.h"
#include "rewards/ResourceManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "skills/collection/CommanderData.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void BoxRewardItem::Describe(Description& item) {
    item.Required<&BoxRewardItem::card, &BoxRewardItem::_nameText, &BoxRewardItem::unitLevelText,
                  &BoxRewardItem::unitCardCountText, &BoxRewardItem::unitRoot, &BoxRewardItem::unitAlert,
                  &BoxRewardItem::unitCardProgress>();
    item.Fields<&BoxRewardItem::unitCardAdd, &BoxRewardItem::_popScale, &BoxRewardItem::_addsCards>();
}

void BoxRewardItem::OnWake() {
    _place = Object().position;
    _scale = Object().scale;
}

static std::string NameOf(const RewardItemBase& reward, const IRewardInfo& entry) {
    if (entry.unitData) return entry.unitData->DisplayName();
    if (entry.commanderData) return entry.commanderData->DisplayName();
    return ResourceManager::GetItemName(reward.ResourceType);
}

void BoxRewardItem::Setup(const RewardItemBase& reward, bool showAdd, bool isNew) {
    Tweens::KillAll(*this);
    if (reward.ResourceType == ResourceType::Unit_Card) card->SetUnitInfo(reward.Id, reward.Amount, isNew);
    else card->Setup(reward);
    _nameText->text = NameOf(reward, card->rewardInfo);
    _after = reward.Amount;
    _before = showAdd ? 0 : _after;
    _need = 0;
    const UnitData* unit = card->rewardInfo.unitData;
    unitRoot->SetActive(unit);
    if (unit) SetUnitInfo(*unit, showAdd);
    ShowCount(_before);
}

void BoxRewardItem::SetUnitInfo(const UnitData& unit, bool showAdd) {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    const int level = roster.GetUnitLevelNo(unit);
    unitLevelText->text = Translated("Reward.Level", {level});
    if (level < PlayerLevelManager::GetMaxUnitLevel()) {
        const auto cost = roster.GetUnitLevelCost(unit);
        _need = cost ? cost->cards : 0;
    }
    if (_addsCards) card->SetAmount(Text("+ ", card->rewardInfo.amount));
    _after = roster.GetCardNumber(unit.ConfigId);
    _before = showAdd ? std::max(0, _after - card->rewardInfo.amount) : _after;
}

void BoxRewardItem::ShowCount(int count) {
    if (!unitRoot->IsActive()) return card->SetAmount(count);
    const bool isAtHighest = _need <= 0;
    const std::string atHighest = _addsCards ? Translated("Reward.Max") : Text(count);
    unitCardCountText->text = isAtHighest ? atHighest : Formatted("{0}/{1}", {count, _need});
    unitCardProgress->Set(isAtHighest ? 1 : std::min(1.f, static_cast<float>(count) / static_cast<float>(_need)));
    unitAlert->SetActive(!isAtHighest && count >= _need);
}

Colour BoxRewardItem::Light() const { return RarityData::GetColor(card->Rarity()); }

void BoxRewardItem::Show(const RewardItemBase& reward, int placeInRow, bool isNew) {
    Setup(reward, false, isNew);
    card->Show(placeInRow, true);
    CanvasGroup& group = GetOrAdd<CanvasGroup>();
    group.alpha = 0;
    Tween::To<&CanvasGroup::alpha>(group, 1, 0.1f).After(static_cast<float>(placeInRow) * 0.1f).InRealTime();
}

void BoxRewardItem::PopAnimation(const RewardItemBase& reward, Vector from, bool isNew) {
    SceneObject& object = Object();
    object.SetActive(true);
    Setup(reward, true, isNew);
    Tweens::KillAll(object);
    object.position = from;
    object.scale = {};
    Tween::MoveLocal(object, _place, 0.3f).Along(OutBack).InRealTime();
    Sequence(object)
        .Append(Tween::Scale(object, _scale * _popScale, 0.2f))
        .Append(Tween::Scale(object, _scale, 0.1f))
        .Play()
        .InRealTime();
    card->ForceShow(true);
    Tween::Count(*this, _before, _after, 0.3f, [this](int count) { ShowCount(count); })
        .After(0.3f)
        .InRealTime()
        .OnStart(this, [this] {
            if (_need > 0) Emit(unitCardAdd);
        });
}
