#include "toolkit/Texts.h"
#include "toolkit/studio/StudioHelper.h"

std::string Translated(std::string_view key, std::initializer_list<FormatArgument> arguments) {
    const std::string text = StudioHelper::GetTranslation(key);
    return arguments.size() == 0 ? text : Formatted(text, arguments);
}
