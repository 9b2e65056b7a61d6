#include "roster/screens/unit/UIUnitSkillTreeInfo.h"
#include "render/Sprite.h"
#include "roster/screens/unit/UnitShows.h"
#include "skills/SkillSet.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void UIUnitSkillTreeInfo::Describe(Description& row) {
    using Self = UIUnitSkillTreeInfo;
    row.Required<&Self::_skillConfig, &Self::_attributeBgSprites, &Self::_plainIcon, &Self::_tile, &Self::_icon,
                 &Self::_cardButton, &Self::_description, &Self::_unlockedLevel, &Self::_lockedLevel, &Self::_skillText,
                 &Self::_lockRoot, &Self::_unlockRoot, &Self::_skillRoot>();
    row.Operations<&Self::ToggleDetail>();
}

void UIUnitSkillTreeInfo::Init(int unlockLevel, const std::string& description, bool isLocked, int skillId) {
    _skillRoot->SetActive(false);
    _description->text = WithoutTags(description);  // its colours are meant for dark ground
    _unlockedLevel->text = UnitShows::LevelShort(unlockLevel);
    _lockedLevel->text = _unlockedLevel->text;
    _lockRoot->SetActive(isLocked);
    _unlockRoot->SetActive(!isLocked);

    const SkillDataBase* skill = _skillConfig->GetSkillDataById(skillId);
    _cardButton->Object().SetActive(skill);
    if (skill) _skillText->text = Translated("Unit.SkillCard", {skill->GetName()});
    _icon->sprite = skill ? skill->Icon : _plainIcon;
    _icon->isGrey = isLocked;
    const size_t locked = _attributeBgSprites.size() - 1, plain = locked - 1;
    const size_t unlocked = skill ? std::min(static_cast<size_t>(skill->RarityType), plain - 1) : plain;
    _tile->sprite = _attributeBgSprites.at(isLocked ? locked : unlocked);
}

void UIUnitSkillTreeInfo::ToggleDetail() {
    _skillRoot->SetActive(!_skillRoot->IsActive());
    UnitShows::Punch(Object(), 0.03f, 0.2f);
}
