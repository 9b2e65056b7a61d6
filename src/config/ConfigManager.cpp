#include "config/ConfigManager.h"
#include "assets/Content.h"
#include "config/Cells.h"
#include "config/ConfigTable.h"
#include "config/PathUtil.h"
#include "config/level/LevelDataContainer.h"
#include "core/bundles/AssetBundleManager.h"

void ConfigManager::Register(Slot slot) {
    if (std::ranges::find(_slots, slot.config, &Slot::config) == _slots.end()) _slots.push_back(slot);
}

static bool ReadText(const std::string& path, std::string& text) {
    return (!AssetBundleManager::bringsTables || AssetBundleManager::Instance().Holds(path)) &&
           Content::ReadFile(Text(path, ".csv"), text);
}

// The path of the text that is read on top of its own; empty when there is none.
static std::string GetReplacement(const ConfigBase& config) {
    const auto& replacements = LevelDataContainer::Instance().TestConfigData;
    const auto found = replacements.find(std::string(config.Type().name));
    return found == replacements.end() ? "" : found->second;
}

static bool ReadReplacement(ConfigBase& config, const std::string& path) {
    try {
        std::string text;
        if (!ReadText(path, text)) throw std::runtime_error("there is no such text");
        config.ParseConfigure(text);
        if (const auto* table = dynamic_cast<ConfigTableBase*>(&config); table && table->GetRowCount() == 0)
            throw std::runtime_error("it has no row of that table");
        return true;
    } catch (const std::runtime_error& error) {
        Log::Error("'", path, "' can't replace ", config.File(), ": ", error.what());
        return false;
    }
}

static bool ReadConfig(ConfigBase& config, const std::string& file) {
    std::string text;
    const std::string path = file.substr(0, file.rfind('.'));
    const bool isPackaged = ReadText(path, text);
    if (isPackaged) config.ParseConfigure(text);
    if (const std::string replacement = GetReplacement(config); !replacement.empty() && replacement != path) {
        if (ReadReplacement(config, replacement)) return true;
        if (isPackaged) config.ParseConfigure(text);  // over what a broken one has left
    }
    if (!isPackaged) Mistake({.file = file.c_str()}, "this file is missing");
    return isPackaged;
}

void ConfigManager::LoadAll() {
    for (const auto& [ref, make] : _refMakers) ref->reset();
    _former.clear();
    std::exception_ptr firstError;
    for (const Slot& slot : _slots) {
        _former.push_back(std::exchange(*slot.config, slot.make()));
        try {
            if (!ReadConfig(**slot.config, (*slot.config)->File())) slot.config->reset();
        } catch (const std::runtime_error&) {
            slot.config->reset();
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
    MakeRefs();
}

std::unique_ptr<ConfigBase> ConfigManager::Load(std::unique_ptr<ConfigBase> config, std::string_view folder) {
    if (folder.ends_with('/')) folder.remove_suffix(1);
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
