#pragma once
#include "config/ConfigBase.h"

// Something that is worked out from the tables, anew whenever all of them have been loaded.
class IConfigRef {
public:
    virtual ~IConfigRef() = default;
    virtual void Init() = 0;
    virtual void PostProcessData() {}  // when all others have been worked out, too
};

// Loads every table and constants class once, while the game starts, and hands them out:
//     const EnemyConfig* enemy = ConfigManager::GetConfig<EnemyConfigTable>()->GetRowData(id);
class ConfigManager {
public:
    // Empty before it is loaded, and when its text is missing or malformed.
    template <class T> static T* GetConfig() { return static_cast<T*>(_config<T>.get()); }
    template <class Table> static const auto* FindRow(int id) {  // where it is fine that there is none
        const Table* table = GetConfig<Table>();
        return table ? table->FindRow(id) : nullptr;
    }

    template <class... Configs> static void Register() {
        (Register({&_config<Configs>, [] { return std::unique_ptr<ConfigBase>(std::make_unique<Configs>()); }}), ...);
    }

    // What was loaded before stays until DropFormer, as a screen may still show its rows. When a text is malformed it
    // throws, after all others have been read too. Texts that the campaign's TestConfigData names are read on top:
    // they replace all rows of a table, but only some constants.
    static void LoadAll();
    static void DropFormer() { _former.clear(); }
    static std::vector<ConfigBase*> All();  // that are loaded

    // One table or class of constants anew, from the folder it belongs in or another one. Empty when it has no text
    // there.
    template <class T> static T* LoadConfig(std::string_view folder = {}) {
        _config<T> = Load(std::make_unique<T>(), folder);
        return GetConfig<T>();
    }

    template <std::derived_from<IConfigRef> T> static void RegisterRef() {
        _refMakers[&_ref<T>] = [] { return std::unique_ptr<IConfigRef>(std::make_unique<T>()); };
    }
    template <class T> static T* GetRef() { return static_cast<T*>(_ref<T>.get()); }

private:
    struct Slot {
        std::unique_ptr<ConfigBase>* config;
        std::unique_ptr<ConfigBase> (*make)();
    };
    static void Register(Slot slot);
    static std::unique_ptr<ConfigBase> Load(std::unique_ptr<ConfigBase> config, std::string_view folder);
    static void MakeRefs();

    template <class T> static inline std::unique_ptr<ConfigBase> _config;
    static inline std::vector<Slot> _slots;
    static inline std::vector<std::unique_ptr<ConfigBase>> _former;
    template <class T> static inline std::unique_ptr<IConfigRef> _ref;
    static inline std::map<std::unique_ptr<IConfigRef>*, std::unique_ptr<IConfigRef> (*)()> _refMakers;
};
