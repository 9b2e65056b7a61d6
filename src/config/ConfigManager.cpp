#include "config/ConfigManager.h"
#include "assets/Content.h"
#include "config/ConfigTable.h"
#include "config/PathUtil.h"
#include "config/level/LevelDataContainer.h"
#include <algorithm>

void ConfigManager::Register(Slot slot) {
    if (std::ranges::find(_slots, slot.config, &Slot::config) == _slots.end()) _slots.push_back(slot);
}

static bool ReadConfig(ConfigBase& config, const std::string& file) {
    std::string text;
    if (!Content::ReadFile(file, text)) {
        Mistake({.file = file.c_str()}, "this file is missing");
        return false;
    }
    config.ParseConfigure(text);

    const auto& replacements = LevelDataContainer::Instance().TestConfigData;
    const auto replacement = replacements.find(std::string(config.Type().name));
    if (replacement == replacements.end() || replacement->second.empty()) return true;
    try {
        std::string other;
        if (Content::ReadFile(Text(replacement->second, ".csv"), other)) config.ParseConfigure(other);
        else Log::Error("there is no '", replacement->second, "' to replace ", config.File());
        if (const auto* table = dynamic_cast<ConfigTableBase*>(&config); table && table->GetRowCount() == 0)
            throw std::runtime_error("it has no row of that table");
    } catch (const std::runtime_error& error) {
        Log::Error("'", replacement->second, "' can't replace ", config.File(), ": ", error.what());
        config.ParseConfigure(text);
    }
    return true;
}

void ConfigManager::LoadAll() {
    std::exception_ptr firstError;
    for (const Slot& slot : _slots) {
        *slot.config = slot.make();
        try {
            if (!ReadConfig(**slot.config, (*slot.config)->File())) slot.config->reset();
        } catch (const std::runtime_error&) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
    MakeRefs();
}

std::unique_ptr<ConfigBase> ConfigManager::Load(std::unique_ptr<ConfigBase> config, std::string_view folder) {
    return ReadConfig(*config, PathUtil::ReplaceRoot(config->File(), folder)) ? std::move(config) : nullptr;
}

void ConfigManager::MakeRefs() {
    for (const auto& [ref, make] : _refMakers) {
        *ref = make();
        (*ref)->Init();
    }
    for (const auto& [ref, make] : _refMakers) (*ref)->PostProcessData();
}

std::vector<ConfigBase*> ConfigManager::All() {
    std::vector<ConfigBase*> all;
    for (const Slot& slot : _slots)
        if (ConfigBase* config = slot.config->get()) all.push_back(config);
    return all;
}
