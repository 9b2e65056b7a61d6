#pragma once
#include "config/Mentions.h"
#include "scene/SceneObject.h"

class EnemyEntity;
class UnitCommon;

// Something that a tower has learned in the roster. Each bought tower carries a copy of its own, which hears of its
// shots, its hits and its merge level, and goes with it. What grows follows from that level, so that a tower is worth
// the same whether it was merged, bought so or carried on. The roster reads its description off the template.
class BaseAbilityEntity : public Component {
public:
    static void Describe(::Description& ability);
    static constexpr std::string_view GreenColor = "<color=#78FF5A>", RedColor = "<color=#FF413E>",
                                      YellowColor = "<color=#FFD95A>", PinkColor = "<color=#FF66F7>";

    void Init(class UnitCommon& unitCommon);

    std::string Description() const { return GetDescription(); }
    std::string GetDescription() const;                     // translated, with its numbers
    std::string GetFormattedDescription() const;            // the same from TranslatedString, in colours
    static std::string ReplaceColorTags(std::string text);  // "#green" ... "#end"

    // For whoever writes descriptions.
    struct FormatString {
        std::string text;
        std::vector<std::string> values;
    };
    FormatString ConvertOldDescriptionToFormatString(std::string rawDescription) const;  // field names become {0}...
    void ColorKeyward(std::string_view customTag, std::string_view colorTag);
    static std::string ReplaceIgnoreCase(std::string source, std::string_view oldValue, std::string_view newValue);

    RowOf<struct SkillConfig> SkillConfigId{-1};  // the skill card that the roster shows beside it; -1: none
    int UnlockLevel = 0;                          // unless the tower's row of the hero table says otherwise
    TextName TranslationKey;
    std::string TranslatedString, DescriptionNew;
    Ref<class UnitCommon> UnitCommon;

protected:
    virtual void OnAttach() {}
    virtual void OnShoot([[maybe_unused]] Component* bullet) {}  // none: the tower has no single projectile to show
    virtual void OnHitEnemy(EnemyEntity&, [[maybe_unused]] Component* hitter) {}  // of a blast: the first
    virtual void OnMergeLevel([[maybe_unused]] int level) {}  // when it is attached, and each new one
    virtual std::vector<float> GetDescriptionFormatValues() const { return {}; }

    float Damage() const;  // of one shot of its tower
    float MergeLevel() const;
    float Grown(float first, float perMerge) const { return first + perMerge * (MergeLevel() - 1); }
    // Two rules for a chance that grows. The first gains with each merge, and is rounded up.
    bool Roll(float percent, float perMerge) const;
    // The second gains for every merge level, also the first, and is one percent less; as a share of 1.
    float ShareByLevel(float percent, float perLevel) const { return (percent + perLevel * MergeLevel() - 1) / 100; }
    std::vector<Ref<class UnitCommon>> Neighbours(const class UniqueKey* kind) const;
    void BonusHit(EnemyEntity& enemy, float damage) const;

private:
    void HearHit(EnemyEntity* enemy, Component* hitter);
};

// Saves each kind of ability from spelling its long name again: Has<&Self::Chance, &Self::Duration>(ability).
template <class Kind, class Base = BaseAbilityEntity>
class Ability : public Base {
protected:
    using Self = Kind;
    template <auto... Members> static void Has(::Description& ability) {
        Base::Describe(ability);
        ability.Fields<Members...>();
    }
};
