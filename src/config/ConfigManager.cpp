#include "config/ConfigManager.h"
#include "assets/Content.h"
#include "config/level/LevelDataContainer.h"
#include <algorithm>

void ConfigManager::Register(Slot slot) {
    if (std::ranges::find(_slots, slot.config, &Slot::config) == _slots.end()) _slots.push_back(slot);
}

static bool Load(ConfigBase& config) {
    std::string text;
    if (!Content::ReadFile(config.File(), text)) {
        Mistake({.file = config.File().c_str()}, "this file is missing");
        return false;
    }
    config.ParseConfigure(text);

    const auto& replacements = LevelDataContainer::Instance().TestConfigData;
    const auto replacement = replacements.find(std::string(config.Type().name));
    if (replacement == replacements.end() || replacement->second.empty()) return true;
    if (Content::ReadFile(Text(replacement->second, ".csv"), text)) config.ParseConfigure(text);
    else Log::Error("there is no '", replacement->second, "' to replace ", config.File());
    return true;
}

void ConfigManager::LoadAll() {
    std::exception_ptr firstError;
    for (const Slot& slot : _slots) {
        *slot.config = slot.make();
        try {
            if (!Load(**slot.config)) slot.config->reset();
        } catch (const std::runtime_error&) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

std::vector<ConfigBase*> ConfigManager::All() {
    std::vector<ConfigBase*> all;
    for (const Slot& slot : _slots)
        if (ConfigBase* config = slot.config->get()) all.push_back(config);
    return all;
}
