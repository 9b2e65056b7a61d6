/*
 * Applies the upgrades that need more than a stat or a chance: one widens the meteors' blast, the
 * other lends damage to units while an ability runs. Both act only on an ability that is in
 * battle.
 */
#include "skills/commanders/CommanderUpgrades.h"
#include "battle/board/GridManager.h"
#include "toolkit/UniqueKey.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void CommanderUpgrade::DescribeAs(Description& info, std::string_view valueName) {
    CommanderAbilityInfoBase::Describe(info);
    info.FieldNamed<&CommanderUpgrade::_value>(valueName);
}

void CA_MeteorBlastRadius::Apply(CommanderStatList&, CommanderAbilityEntity& ability) {
    auto* shower = dynamic_cast<CommanderAbilityMeteorShower*>(&ability);
    // A value of 20 turns a radius of 1 into 1.2; a second such upgrade multiplies again, to 1.44.
    if (shower && shower->IsInBattle()) shower->Radius *= 1 + _value / 100;
}

void CA_DamageTowerBoost::Describe(Description& info) {
    DescribeAs(info, "DamageIncreasePercent");
    info.Fields<&CA_DamageTowerBoost::ExtraDamageKey>();
}

void CA_DamageTowerBoost::Apply(CommanderStatList&, CommanderAbilityEntity& ability) {
    if (!ability.IsInBattle()) return;
    ability.OnUseAbilityEvent.Add<&CA_DamageTowerBoost::OnUse>(this);
    ability.OnFinishedAbilityEvent.Add<&CA_DamageTowerBoost::OnFinish>(this);
}

// A unit's boost of damage is kept in percent.
void CA_DamageTowerBoost::OnUse() {
    // Takes back what an earlier use still lends, so that no unit holds the boost twice.
    OnFinish();
    const auto units = GridManager::Instance()->Pieces(BlockType::Unit);
    for (const PlacableItem& piece : Living(units)) {
        UnitCommon* unit = piece.Get<UnitCommon>();
        if (!unit || unit->UnitData->UnitCategory() != UnitCategory::Damage) continue;
        unit->AddStat(*ExtraDamageKey, _value);
        // Remembered so that OnFinish deducts from exactly these units; one placed later gets
        // nothing.
        _damageTowers.emplace_back(unit);
    }
}

void CA_DamageTowerBoost::OnFinish() {
    for (UnitCommon& unit : Living(_damageTowers)) unit.DeductStat(*ExtraDamageKey, _value);
    _damageTowers.clear();
}
