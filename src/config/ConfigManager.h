#pragma once
#include "config/ConfigBase.h"
#include <memory>

// Loads every table and constants class once, while the game starts, and hands them out:
//     const EnemyConfig* enemy = ConfigManager::GetConfig<EnemyConfigTable>()->GetRowData(id);
class ConfigManager {
public:
    // Empty before it is loaded, and when it has no text.
    template <class T> static T* GetConfig() { return static_cast<T*>(_config<T>.get()); }
    template <class Table> static const auto* FindRow(int id) {  // where it is fine that there is none
        const Table* table = GetConfig<Table>();
        return table ? table->FindRow(id) : nullptr;
    }

    template <class... Configs> static void Register() {
        (Register({&_config<Configs>, [] { return std::unique_ptr<ConfigBase>(std::make_unique<Configs>()); }}), ...);
    }

    // Drops what was loaded before. When a text is malformed it throws, after all others have been read too. Texts that
    // the campaign's TestConfigData names are read on top: they replace all rows of a table, but only some constants.
    static void LoadAll();
    static std::vector<ConfigBase*> All();  // that are loaded

private:
    struct Slot {
        std::unique_ptr<ConfigBase>* config;
        std::unique_ptr<ConfigBase> (*make)();
    };
    static void Register(Slot slot);

    template <class T> static inline std::unique_ptr<ConfigBase> _config;
    static inline std::vector<Slot> _slots;
};
