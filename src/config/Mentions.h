#pragma once
#include "config/Cells.h"
#include "config/ConfigManager.h"
#include "config/ConfigTable.h"

// The types of cells and fields that name something. The content check tells the line of each that isn't there.

// The number of a table's row.
template <class Row>
struct RowOf {
    operator int() const { return id; }
    int id = 0;

    static constexpr std::string_view Kind = TypeName<Row>();
    static bool IsThere(const std::string& name) {
        int number;
        return ParseNumber(name, number) && ConfigManager::FindRow<ConfigTable<Row>>(number);
    }
};

// A number that rows have in some column: GroupOf<&TaskPoolConfig::TaskGroup>.
template <auto Column>
struct GroupOf {
    operator int() const { return id; }
    int id = 0;

    static constexpr std::string_view Kind = NameOf<Column>();
    static bool IsThere(const std::string& name) { return IsIn(name, Column); }

private:
    template <class Row> static bool IsIn(const std::string& name, int Row::* column) {
        int number;
        const auto* table = ConfigManager::GetConfig<ConfigTable<Row>>();
        return table && ParseNumber(name, number) && std::ranges::count(table->Rows(), number, column) > 0;
    }
};

// The path of a picture, a template or another asset, which is loaded when somebody asks for it.
template <class T = Asset>
struct AssetName : std::string {
    using std::string::operator=;
    T* Find() const { return Content::Find<T>(*this); }

    static constexpr std::string_view Kind = TypeName<T>();
    static bool IsThere(const std::string& name) { return Content::Find<T>(name); }
};

// One of these that may also be empty, 0 or less.
template <class Name>
struct Maybe : Name {
    using Name::operator=;
};

template <class Name>
concept Mentioning = std::same_as<decltype(Name::IsThere(std::string())), bool>;
template <class Name>
constexpr bool isMaybe = false;
template <class Name>
constexpr bool isMaybe<Maybe<Name>> = true;

template <Mentioning Name>
void ReadCell(Name& name, std::string_view cell) {
    name = Name{};
    bool isNone = cell.empty();
    if constexpr (std::convertible_to<Name, int>) {
        if (!isNone) ReadCell(name.id, cell);
        isNone = name.id <= 0;
    } else {
        ReadCell(static_cast<std::string&>(name), cell);
    }
    if (!isNone || !isMaybe<Name>) MentionInCell(cell, Name::Kind, Name::IsThere);
}

template <Mentioning Name>
    requires std::convertible_to<Name, int>
void ReadValue(Name& name, const Node& node, Reading& reading) {
    ReadValue(name.id, node, reading);
    if (name.id > 0) Mention::Tell(node, Name::Kind, Name::IsThere);
}
template <Mentioning Name>
    requires std::convertible_to<Name, int>
void WriteValue(const Name& name, Node& node, const Writing& writing) {
    WriteValue(name.id, node, writing);
}
