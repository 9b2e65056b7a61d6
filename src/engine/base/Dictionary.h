#pragma once
#include "base/Description.h"

// Keys and values in the order in which they were added; files and servers see them in that order too.
// For some dozens of entries: it is searched from the front.
template <class Key, class Value>
class Dictionary {
public:
    using Entry = std::pair<Key, Value>;

    Value* Find(const Key& key) {
        for (Entry& entry : _entries)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    const Value* Find(const Key& key) const { return const_cast<Dictionary*>(this)->Find(key); }
    bool Has(const Key& key) const { return Find(key); }
    Value& operator[](const Key& key) {
        Value* known = Find(key);
        return known ? *known : _entries.emplace_back(key, Value{}).second;
    }
    bool Remove(const Key& key) {
        return std::erase_if(_entries, [&](const Entry& entry) { return entry.first == key; });
    }
    void Clear() { _entries.clear(); }

    size_t Count() const { return _entries.size(); }
    bool IsEmpty() const { return _entries.empty(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    friend bool operator==(const Dictionary&, const Dictionary&) = default;

private:
    std::vector<Entry> _entries;
};

// Keys are texts, whole numbers or enumeration members.
template <class Key, class Value>
void ReadValue(Dictionary<Key, Value>& values, const Node& node, Reading& reading) {
    values.Clear();
    for (const Node& item : node.items) {
        const Node name{.text = item.name, .file = item.file, .line = item.line, .kind = Node::Kind::Text};
        Key key{};
        ReadValue(key, name, reading);
        ReadValue(values[key], item, reading);
    }
}
template <class Key, class Value>
void WriteValue(const Dictionary<Key, Value>& values, Node& node, const Writing& writing) {
    node.kind = Node::Kind::Record;
    for (const auto& [key, value] : values) WriteValue(value, node.Add(ToNode(key).text), writing);
}
