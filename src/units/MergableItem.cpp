#include "units/MergableItem.h"
#include "battle/CoinManager.h"
#include "combat/feedback/PopText.h"
#include "skills/RunValues.h"
#include "toolkit/Signal.h"
#include "toolkit/UniqueKey.h"
#include "units/PlacableItem.h"
#include "units/data/TierData.h"

void MergableItem::Describe(Description& item) {
    item.Fields<&MergableItem::tierData, &MergableItem::CanIncreaseBallPower, &MergableItem::OnLevelChangeEvent,
                &MergableItem::popTextInvoker, &MergableItem::_audioMerge, &MergableItem::_mergeLight>();
    item.FieldNamed<&MergableItem::_level>("Level");
}

void MergableItem::SetLevel(int level) {
    _level = level;
    OnLevelChangeEvent.Raise(level);
}

bool MergableItem::IsMergable(const MergableItem& otherItem) const {
    const UniqueKey *kind = Get<CellBlock>()->UniqueKey(), *other = otherItem.Get<CellBlock>()->UniqueKey();
    const bool isSameKind = kind && other && kind->UniqueId() == other->UniqueId();
    return IsMergable() && isSameKind && _level == otherItem._level;
}

void MergableItem::Merge(PlacableItem& other) {
    LevelUp();
    OnMergeEvent.Raise(_level, other);
    other.OnGetMerged();  // and paid for, if it was on offer
    const int bonus = RunValues::Current().MergeBonus;
    if (auto* coins = CoinManager::Instance(); coins && bonus > 0)
        coins->FlyCoin(&Object(), static_cast<float>(bonus), bonus, 20, 1);
    Destroy(other.Object());
}

void MergableItem::LevelUp() {
    SetLevel(_level + 1);
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.2f, 0.2f, 0.2f}, 0.2f, 3);
    if (_mergeLight) {
        _mergeLight->SetActive(false);
        _mergeLight->SetActive(true);
    }
    PlayDamageUpVFX();
    Emit(_audioMerge);
}

void MergableItem::PlayDamageUpVFX() {
    if (!popTextInvoker) return;
    if (tierData) popTextInvoker->SetColor(tierData->ColourOf(_level));
    popTextInvoker->ShowPopText();
}
