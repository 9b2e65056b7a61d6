#pragma once
#include "base/Mention.h"
#include "roster/UnitStats.h"
#include "scene/SceneObject.h"

// One of the values on a unit's sheet, with what it becomes.
class UiUnitStatInfo : public Component {
public:
    static void Describe(Description& row);
    void SetValue(const std::string& value, const std::string& next = {});  // without either the row is hidden
    void SetMessage(float value, float value2 = 0);                         // a bouncer's values come in a sentence

    ::StatType StatType = ::StatType::None;

private:
    TextName infoMessageTranslationKey;
    Ref<class Label> _value, _next;
    Ref<SceneObject> _arrow;
};
