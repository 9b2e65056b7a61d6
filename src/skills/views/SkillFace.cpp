#include "skills/views/SkillFace.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/SuperChestManager.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

// A card of the weighted system, but for its numbers.
static SkillLook WeightedLook(int heroId, int skillId, SkillQualityEnum quality) {
    const SkillDataBase* skill = SkillChoiceManager::Instance()->GetSkillDataById(skillId);
    if (!skill) return {};
    SkillLook look{.icon = skill->Icon, .name = skill->GetName(), .rarity = skill->RarityType};
    if (quality >= SkillQualityEnum::Common && quality <= SkillQualityEnum::Legendary)
        look.rarity = static_cast<RarityType>(static_cast<int>(quality) - 1);
    if (IsGeneralSkill(heroId)) look.description = skill->GetDescription();
    else look.smallIcon = std::exchange(look.icon, RewardItemBase::UnitIcon(heroId));
    return look;
}

static const SkillDataConfig* TowerRow(int heroId, int skillDataId) {
    return IsGeneralSkill(heroId) ? nullptr : ConfigManager::FindRow<SkillDataConfigTable>(skillDataId);
}

SkillLook SkillLook::Of(const SkillDataBase& skill) {
    return {.icon = skill.Icon,
            .name = skill.GetName(),
            .description = skill.GetDescription(),
            .rarity = skill.RarityType,
            .stack = skill.CurrentStack,
            .maxStack = std::max(skill.MaxStackCount, 0)};
}

SkillLook SkillLook::Of(const AilableSkill& option) {
    SkillLook look = WeightedLook(option.HeroId, option.SkillId, option.Quality);
    if (const SkillDataConfig* row = TowerRow(option.HeroId, option.SkillDataId)) {
        const int collected = SkillSystemManager::Instance().GetSkillAddValue(option.HeroId, option.SkillId);
        const UnitData* tower = UnitDataManager::Instance()->GetUnitData(option.HeroId);
        look.description =
            Translated(row->DesKey, {option.AddValue, collected, tower ? tower->DisplayName() : std::string()});
    }
    return look;
}

static SkillLook OnceTaken(SkillLook look, int skillId) {
    if (const SkillDataBase* skill = SkillChoiceManager::Instance()->GetSkillDataById(skillId))
        look.description = skill->GetDescriptionOnceTaken();
    return look;
}

static SkillLook CollectedLook(const SkillSelectionInfo& record) {
    SkillLook look = WeightedLook(record.HeroId, record.SkillId, record.Quality);
    if (IsGeneralSkill(record.HeroId)) return OnceTaken(look, record.SkillId);
    if (const SkillDataConfig* row = TowerRow(record.HeroId, record.SkillDataId))
        look.description = Translated(row->SettingDesKey, {record.Value()});
    return look;
}

std::vector<SkillLook> SkillLook::OfChosenSkills() {
    std::vector<SkillLook> looks;
    const auto* run = SkillChoiceManager::Instance();
    if (!run) return looks;
    if (SkillChoiceManager::IsWeighted()) {
        for (const SkillSelectionInfo& record : SkillSystemManager::Instance().SkillSelectionInfos())
            if (record.Value() > 0 && run->GetSkillDataById(record.SkillId)) looks.push_back(CollectedLook(record));
        return looks;
    }
    for (const SkillDataBase& skill : Living(run->SkillConfig->SkillDataList))
        if (skill.CurrentStack > 0) looks.push_back(OnceTaken(Of(skill), skill.SkillId));
    return looks;
}

std::vector<SkillLook> SkillLook::OfChestSkills() {
    const SuperChestManager& chest = SuperChestManager::Instance();
    std::vector<SkillLook> looks;
    if (SkillChoiceManager::IsWeighted()) {
        for (const AilableSkill& option : chest.AvailableSkillForThisRun())
            looks.push_back(IsGeneralSkill(option.HeroId) ? OnceTaken(Of(option), option.SkillId) : Of(option));
        return looks;
    }
    for (const int id : chest.GetChestSkill())
        if (const SkillDataBase* skill = SkillChoiceManager::Instance()->GetSkillDataById(id))
            looks.push_back(OnceTaken(Of(*skill), id));
    return looks;
}

void StackUI::Describe(Description& pip) { pip.Required<&StackUI::icon, &StackUI::_lit, &StackUI::_unlit>(); }
void StackUI::SetActive(bool isLit) { icon->sprite = isLit ? _lit : _unlit; }

void SkillFace::Describe(Description& face) {
    face.Required<&SkillFace::root, &SkillFace::_skin, &SkillFace::iconImage, &SkillFace::smallIconImage,
                  &SkillFace::smallBgImage, &SkillFace::stackUIRoot>();
    face.Fields<&SkillFace::_nameText, &SkillFace::skillDescriptionText, &SkillFace::rarityTitleText,
                &SkillFace::infinityRoot, &SkillFace::enterOffsetX, &SkillFace::enterScale, &SkillFace::durMove,
                &SkillFace::durScale>();
}

void SkillFace::Show(const SkillLook& look) {
    _look = look;
    const std::string rarity = ToNode(look.rarity).text;
    _skin->Wear(rarity);
    iconImage->sprite = look.icon;
    smallIconImage->sprite = look.smallIcon;
    smallBgImage->SetActive(look.smallIcon);
    if (_nameText) _nameText->text = look.name;
    if (skillDescriptionText) skillDescriptionText->text = look.description;
    if (rarityTitleText) rarityTitleText->text = Translated(Text("Skill.Quality.", rarity));
    SetStackCount(look.stack, look.maxStack);
}

void SkillFace::UpdateStack() { SetStackCount(++_look.stack, _look.maxStack); }

void SkillFace::SetStackCount(int currentStack, std::optional<int> count) {
    if (infinityRoot) infinityRoot->SetActive(count == 0);
    const bool isLonePip = count == 0 && !infinityRoot;
    stackUIRoot->Resize(isLonePip ? 1 : static_cast<size_t>(count.value_or(0)));
    for (size_t pip = 0; pip < stackUIRoot->Count(); ++pip)
        stackUIRoot->At<StackUI>(pip).SetActive(isLonePip || static_cast<int>(pip) < currentStack);
}

void SkillFace::PlayerItemAnimation(float delay) {
    Tweens::KillAll(*root);
    root->position = {enterOffsetX, 0};
    root->scale = {enterScale, enterScale, 1};
    Tween::MoveLocal(*root, {}, durMove).Along(OutCubic).After(delay).InRealTime();
    Tween::Scale(*root, 1, durScale).Along(OutBack.By(1.4f)).After(delay).InRealTime();
}

void SkillFace::PlayerCardAnimation(Vector fromWorldPlace) {
    constexpr float flyDur = 0.25f, flipIn = 0.12f, flipOut = 0.18f;
    Tweens::KillAll(*root);
    root->SetWorldPosition(fromWorldPlace);
    root->scale = {};
    root->rotation = {};
    Sequence(*root)
        .Append(Tween::MoveLocal(*root, {}, flyDur).Along(OutCubic))
        .Join(Tween::Scale(*root, 1, flyDur).Along(OutBack.By(1.4f)))
        .Append(Tween::Scale(*root, {0, 1, 1}, flipIn).Along(InQuad))
        .Append(Tween::Scale(*root, 1, flipOut).Along(OutBack.By(1.5f)))
        .Join(Tween::PunchRotation(*root, 6, 0.28f, 10, 0.8f))
        .Play()
        .InRealTime();
}
