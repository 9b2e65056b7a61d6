#include "battle/run/UITowerDamageCard.h"
#include "assets/Template.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void UITowerDamageCard::Describe(Description& card) {
    UiResourceInfo::Describe(card);
    card.Fields<&UITowerDamageCard::FillImage, &UITowerDamageCard::LevelText>();
}

void UITowerDamageCard::SetFill(float share) { FillImage->Set(share, 0.4f); }

void UITowerDamageCard::SetLevel(int level) {
    if (LevelText) LevelText->text = Translated("Unit.LevelShort", {level});
}
