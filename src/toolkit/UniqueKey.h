#pragma once
#include "assets/Content.h"
#include "base/Dictionary.h"

// Something that others name: a scene, a pool, a kind of damage.
class UniqueKey : public Asset {
public:
    static void Describe(Description& key);
    int UniqueId() const { return _uniqueId; }
    class Sprite* Sprite() const { return _sprite; }  // its icon, if it has one

private:
    int _uniqueId = 0;
    Ref<class Sprite> _sprite;
};

// Values by key, as a template lists them. Keys of the same number count as one: the first one's value is found.
template <class T, std::derived_from<UniqueKey> K = UniqueKey>
class UniqueKeyDictionary {
public:
    const Dictionary<Ref<K>, T>& Entries() const { return _entries; }
    bool ContainsKey(const K& key) const { return Find(key.UniqueId()); }
    bool ContainsKey(int uniqueId) const { return Find(uniqueId); }
    const T& GetValue(const K& key) const { return GetValue(key.UniqueId()); }
    const T& GetValue(int uniqueId) const {
        const T* found = Find(uniqueId);
        return found ? *found : throw std::out_of_range(Text("nothing is listed for the key ", uniqueId));
    }

    friend void ReadValue(UniqueKeyDictionary& value, const Node& node, Reading& reading) {
        ReadValue(value._entries, node, reading);
    }
    friend void WriteValue(const UniqueKeyDictionary& value, Node& node, const Writing& writing) {
        WriteValue(value._entries, node, writing);
    }

private:
    const T* Find(int uniqueId) const {
        for (const auto& [key, value] : _entries)
            if (key && key->UniqueId() == uniqueId) return &value;
        return nullptr;
    }
    Dictionary<Ref<K>, T> _entries;
};
