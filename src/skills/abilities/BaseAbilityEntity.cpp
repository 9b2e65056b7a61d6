#include "skills/abilities/BaseAbilityEntity.h"
#include "base/Numbers.h"
#include "combat/HitData.h"
#include "combat/enemies/EnemyEntity.h"
#include "config/tables/UnitTables.h"
#include "skills/collection/ValueText.h"
#include "toolkit/Chance.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void BaseAbilityEntity::Describe(::Description& ability) {
    ability
        .Fields<&BaseAbilityEntity::SkillConfigId, &BaseAbilityEntity::UnlockLevel, &BaseAbilityEntity::TranslationKey,
                &BaseAbilityEntity::TranslatedString, &BaseAbilityEntity::DescriptionNew>();
}

void BaseAbilityEntity::Init(class UnitCommon& unitCommon) {
    UnitCommon = unitCommon;
    unitCommon.OnShootEvent.Add<&BaseAbilityEntity::OnShoot>(this);
    unitCommon.OnHitEnemyEvent.Add<&BaseAbilityEntity::HearHit>(this);
    unitCommon.MergableItem->OnLevelChangeEvent.Add<&BaseAbilityEntity::OnMergeLevel>(this);
    OnAttach();
    OnMergeLevel(unitCommon.MergeLevel());
}

void BaseAbilityEntity::HearHit(EnemyEntity* enemy, Component* hitter) {
    if (enemy) OnHitEnemy(*enemy, hitter);
}

float BaseAbilityEntity::Damage() const { return UnitCommon->UnitBase->Damage(); }
float BaseAbilityEntity::MergeLevel() const { return static_cast<float>(UnitCommon->MergeLevel()); }

bool BaseAbilityEntity::Roll(float percent, float perMerge) const {
    return Chance(ToInt(std::ceil(Grown(percent, perMerge)))).IsSuccess();
}

std::vector<Ref<UnitCommon>> BaseAbilityEntity::Neighbours(const UniqueKey* kind) const {
    auto units = UnitCommon->UnitBase->GetCurrentNeighbouringUnits();
    std::erase_if(units, [kind](const class UnitCommon* unit) { return !kind || unit->UnitData->UniqueKey != kind; });
    return units;
}

void BaseAbilityEntity::BonusHit(EnemyEntity& enemy, float damage) const {
    enemy.TakeHit({.damage = damage, .damagerUnit = UnitCommon});
}

// Its description

std::string BaseAbilityEntity::GetDescription() const {
    return TranslatedWithValues(TranslationKey, GetDescriptionFormatValues());
}
std::string BaseAbilityEntity::GetFormattedDescription() const {
    return FormattedWithValues(ReplaceColorTags(TranslatedString), GetDescriptionFormatValues());
}

// Matches are found in `searched`, which is the source itself or the source in small letters.
static std::string Replaced(const std::string& source, const std::string& searched, std::string_view oldValue,
                            std::string_view newValue) {
    std::string result;
    size_t done = 0;
    for (size_t at; !oldValue.empty() && (at = searched.find(oldValue, done)) != std::string::npos;) {
        result += Text(source.substr(done, at - done), newValue);
        done = at + oldValue.size();
    }
    return result + source.substr(done);
}

std::string BaseAbilityEntity::ReplaceColorTags(std::string text) {
    const std::pair<std::string_view, std::string_view> tags[] = {{"#green", GreenColor},
                                                                  {"#red", RedColor},
                                                                  {"#yellow", YellowColor},
                                                                  {"#pink", PinkColor},
                                                                  {"#end", "</color>"}};
    for (const auto& [keyword, tag] : tags) text = Replaced(text, text, keyword, tag);
    return text;
}

std::string BaseAbilityEntity::ReplaceIgnoreCase(std::string source, std::string_view oldValue,
                                                 std::string_view newValue) {
    return Replaced(source, LowerCase(source), LowerCase(std::string(oldValue)), newValue);
}

void BaseAbilityEntity::ColorKeyward(std::string_view customTag, std::string_view colorTag) {
    const std::string text = GetDescription();
    if (text.empty() || text.find(customTag) == std::string::npos) return;
    const std::string opened = Replaced(text, text, customTag, colorTag);
    DescriptionNew = Replaced(opened, opened, "#end", "</color>");
}

BaseAbilityEntity::FormatString BaseAbilityEntity::ConvertOldDescriptionToFormatString(
    std::string rawDescription) const {
    FormatString converted{std::move(rawDescription)};
    Node fields;
    Type().Write(this, fields, {});
    for (size_t i = DescriptionOf<BaseAbilityEntity>().fields.size(); i < fields.items.size(); ++i) {
        const Node& field = fields.items[i];
        std::string text = ReplaceIgnoreCase(converted.text, field.name, Text("{", converted.values.size(), "}"));
        if (field.kind == Node::Kind::Nothing || text == converted.text) continue;
        converted.text = std::move(text);
        converted.values.push_back(field.text);
    }
    return converted;
}
