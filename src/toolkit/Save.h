#pragma once
#include "store/SaveStore.h"

// One value that outlives the game: Save<int> chestCount{"shop_chest_count"}. Reading stores nothing.
template <class T>
class Save {
public:
    explicit Save(std::string saveKey, T defaultValue = {})
        : SaveKey(std::move(saveKey)), DefaultValue(std::move(defaultValue)) {}
    T Value() const { return SaveStore::Exists(SaveKey) ? SaveStore::Load<T>(SaveKey, DefaultValue) : DefaultValue; }
    void SetValue(const T& value) const { SaveStore::Save(SaveKey, value); }
    void Delete() const { SaveStore::Delete(SaveKey); }

    std::string SaveKey;
    T DefaultValue;

    // Content names its key.
    friend void ReadValue(Save& slot, const Node& node, Reading& reading) { ReadValue(slot.SaveKey, node, reading); }
    friend void WriteValue(const Save& slot, Node& node, const Writing& writing) {
        WriteValue(slot.SaveKey, node, writing);
    }
};
