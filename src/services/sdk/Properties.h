#pragma once
#include "base/Description.h"

// Adds a named value to the record of an event.
template <class Value> void SetProperty(Node& record, std::string name, const Value& value) {
    record.kind = Node::Kind::Record;
    if constexpr (std::same_as<Value, Node>) {
        record.items.push_back(value);
        record.items.back().name = std::move(name);
    } else {
        WriteValue(value, record.Add(std::move(name)), {});
    }
}
