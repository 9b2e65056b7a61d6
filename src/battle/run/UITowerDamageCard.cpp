#include "battle/run/UITowerDamageCard.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

void UITowerDamageCard::Describe(Description& card) {
    UiResourceInfo::Describe(card);
    card.Fields<&UITowerDamageCard::FillImage, &UITowerDamageCard::LevelText>();
    card.Required<&UITowerDamageCard::_towerText, &UITowerDamageCard::_damageText>();
}

void UITowerDamageCard::SetFill(float share) { FillImage->Set(share, 0.4f); }

void UITowerDamageCard::SetLevel(int level) {
    if (LevelText) LevelText->text = Translated("Unit.LevelShort", {level});
}

void UITowerDamageCard::SetDamage(std::string tower, float damage) {
    _towerText->text = std::move(tower);
    _damageText->text = VNTExtension::ToStringShort(damage);
}
