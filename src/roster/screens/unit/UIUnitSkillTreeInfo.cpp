#include "roster/screens/unit/UIUnitSkillTreeInfo.h"
#include "render/Sprite.h"
#include "roster/screens/unit/UnitShows.h"
#include "ui/Widgets.h"

void UIUnitSkillTreeInfo::Describe(Description& row) {
    using Self = UIUnitSkillTreeInfo;
    row.Required<&Self::_attributeBgSprites, &Self::_plainIcon, &Self::_tile, &Self::_icon, &Self::_cardButton,
                 &Self::_description, &Self::_unlockedLevel, &Self::_lockedLevel, &Self::_skillText, &Self::_lockRoot,
                 &Self::_unlockRoot, &Self::_skillRoot>();
    row.Operations<&Self::ToggleDetail>();
}

void UIUnitSkillTreeInfo::Init(int unlockLevel, const std::string& description, bool isLocked, int) {
    _skillRoot->SetActive(false);
    _description->text = WithoutTags(description);  // its colours are meant for dark ground
    _unlockedLevel->text = UnitShows::LevelShort(unlockLevel);
    _lockedLevel->text = _unlockedLevel->text;
    _lockRoot->SetActive(isLocked);
    _unlockRoot->SetActive(!isLocked);

    _cardButton->Object().SetActive(false);
    _icon->sprite = _plainIcon;
    _icon->isGrey = isLocked;
    const size_t last = _attributeBgSprites.size() - 1;
    _tile->sprite = _attributeBgSprites.at(isLocked ? last : last - 1);
}

void UIUnitSkillTreeInfo::ToggleDetail() {
    _skillRoot->SetActive(!_skillRoot->IsActive());
    UnitShows::Punch(Object(), 0.03f, 0.2f);
}
