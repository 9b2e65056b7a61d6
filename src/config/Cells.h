#pragma once
#include "base/Dictionary.h"
#include "base/Mention.h"
#include <stdexcept>

// What the cells of all tables hold. Whatever can't be read throws a sentence that says why.

// While one lives, what is otherwise passed over in silence counts as a mistake too: for checks.
struct StrictReading {
    StrictReading() { isOn = true; }
    ~StrictReading() { isOn = false; }
    static inline bool isOn = false;
};
inline void PassOver(const std::string& mistake) {
    if (StrictReading::isOn) throw std::runtime_error(mistake);
}

// The cell that is being read, for what its text mentions; none while code reads a text of its own.
inline const Node* currentCell = nullptr;
inline void MentionInCell(std::string_view name, std::string_view kind, bool (*isThere)(const std::string&)) {
    if (!currentCell) return;
    const Node place{.text = std::string(name), .file = currentCell->file, .line = currentCell->line};
    Mention::Tell(place, kind, isThere);
}

template <class Number>  // a decimal point, blanks around it and a plus are fine
Number ReadNumber(std::string_view text) {
    std::string_view digits = text;
    while (!digits.empty() && std::isspace(static_cast<unsigned char>(digits.front()))) digits.remove_prefix(1);
    while (!digits.empty() && std::isspace(static_cast<unsigned char>(digits.back()))) digits.remove_suffix(1);
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number number{};
    const bool isFinite = ParseNumber(digits, number) && number - number == 0;
    return isFinite ? number
                    : throw std::runtime_error(
                          Text("'", text, std::integral<Number> ? "' is no whole number" : "' is no number"));
}

template <class T>  // also one that names something
constexpr bool IsWholeNumber = std::convertible_to<T, int> && !std::same_as<T, bool>;

// An element such as "8:1001:3". Parts that nobody asks for are passed over.
class Entry {
public:
    Entry(std::string_view text, size_t leastParts, size_t mostParts) : _parts(Split(text, ':')) {
        if (_parts.size() < leastParts) throw std::runtime_error(Text("'", text, "' has too few parts"));
        if (_parts.size() > mostParts) PassOver(Text("'", text, "' has too many parts"));
    }
    size_t Count() const { return _parts.size(); }
    std::string_view operator[](size_t part) const { return _parts[part]; }
    int Int(size_t part) const { return ReadNumber<int>(_parts[part]); }
    float Float(size_t part) const { return ReadNumber<float>(_parts[part]); }
    template <class Enum> Enum As(size_t part) const { return static_cast<Enum>(Int(part)); }
    template <class T> T Read(size_t part) const {                      // a type that names something
        if constexpr (IsWholeNumber<T>) ReadNumber<int>(_parts[part]);  // only a whole cell may be empty
        T value;
        ReadCell(value, _parts[part]);
        return value;
    }

private:
    std::vector<std::string_view> _parts;
};

template <class Number>
    requires std::is_arithmetic_v<Number>
void ReadCell(Number& value, std::string_view cell) {
    value = ReadNumber<Number>(cell);
}
template <class Enum>
    requires std::is_enum_v<Enum>
void ReadCell(Enum& value, std::string_view cell) {
    value = static_cast<Enum>(ReadNumber<int>(cell));
}
inline void ReadCell(bool& value, std::string_view cell) {
    const auto is = [cell](std::string_view word) {
        return std::ranges::equal(cell, word, [](char letter, char small) { return (letter | 32) == small; });
    };
    value = is("true");
    if (!value && !cell.empty() && !is("false")) PassOver(Text("'", cell, "' is neither True nor False"));
}
inline void ReadCell(std::string& value, std::string_view cell) {
    value = cell;
    if (cell.find('|') != std::string_view::npos) PassOver("a text can't hold '|'");
}

template <class T>
    requires requires { T::Parse(std::string_view()); }
void ReadCell(T& value, std::string_view cell) {
    value = T::Parse(cell);
}

inline std::vector<std::string_view> Elements(std::string_view cell) {
    std::vector<std::string_view> elements = Split(cell, '|');
    if (std::erase(elements, "") && !cell.empty()) PassOver("an element is empty");
    return elements;
}

template <class T>
void ReadCell(std::vector<T>& values, std::string_view cell) {
    values.clear();
    for (const std::string_view element : Elements(cell)) ReadCell(values.emplace_back(), element);
}

template <class Key, class Value>
void ReadCell(Dictionary<Key, Value>& values, std::string_view cell) {
    values.Clear();
    for (const std::string_view element : Elements(cell)) {
        const Entry pair(element, 1, 2);
        if (pair.Count() != 2) {
            PassOver(Text("'", element, "' is no pair"));
            continue;
        }
        pair.Int(0);  // which can't be empty, either
        Key key;
        ReadCell(key, pair[0]);
        if (values.Has(key)) throw std::runtime_error(Text("the key ", pair[0], " is there twice"));
        values[key] = ReadNumber<Value>(pair[1]);
    }
}

// How the cells of a column fill its fields. Tables and constants describe them by
//     void ItemConfig::Describe(Description& row) { Cells<&ItemConfig::Id, &ItemConfig::Name>(row); }
struct CellForm {
    void (*read)(void* value, std::string_view cell);
    bool isZeroWhenEmpty;  // in a table
    bool isWholeNumber;    // constants can't leave it out
    static inline std::map<const ValueKind*, CellForm> known;
};
template <class Row, class T>
void KnowCells(T Row::*) {
    CellForm::known[&kindOf<T>] = {[](void* value, std::string_view cell) { ReadCell(*static_cast<T*>(value), cell); },
                                   std::same_as<T, int> || std::same_as<T, float> || std::is_enum_v<T>,
                                   IsWholeNumber<T>};
}
template <auto... Members>
void Cells(Description& row) {
    row.Fields<Members...>();
    (KnowCells(Members), ...);
}
