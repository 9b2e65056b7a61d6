#include "roster/screens/unit/UiUnitStatInfo.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"

void UiUnitStatInfo::Describe(Description& row) {
    row.Required<&UiUnitStatInfo::_value, &UiUnitStatInfo::_next, &UiUnitStatInfo::_arrow>();
    row.Fields<&UiUnitStatInfo::StatType, &UiUnitStatInfo::infoMessageTranslationKey>();
}

void UiUnitStatInfo::SetValue(const std::string& value, const std::string& next) {
    Object().SetActive(!value.empty() || !next.empty());
    _value->text = value;
    _next->text = next;
    _next->Object().SetActive(!next.empty());
    _arrow->SetActive(!next.empty() && StatType != ::StatType::HitToFill);  // whose next is the balls saved
}

void UiUnitStatInfo::SetMessage(float value, float value2) {
    SetValue(Translated(infoMessageTranslationKey, {value, value2}));
}
