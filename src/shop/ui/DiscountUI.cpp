#include "shop/ui/DiscountUI.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"

void DiscountUI::Describe(Description& badge) { badge.Fields<&DiscountUI::_discountText>(); }

int DiscountUI::Percentage(float discount, float original) {
    const int value = discount > 0 && original > 0 ? ToInt(RoundHalfEven(100 - discount * 100 / original)) : 0;
    SetText(value, Translated("Discount.Title.OFF"));
    return value;
}

int DiscountUI::Value(float discount, float original) {
    const int value = discount > 0 && original > 0 ? ToInt(RoundHalfEven(original / discount * 100)) : 0;
    SetText(value, Translated("Discount.Title.Value"));
    return value;
}

void DiscountUI::SetText(int value, const std::string& message) {
    Object().SetActive(value != 0);
    if (_discountText)
        _discountText->text = Formatted("<color=#FFFE3A>{0}%</color>\n<size=40>{1}</size>", {value, message});
}
