#pragma once
#include "base/Dictionary.h"
#include <stdexcept>

// What the cells of all tables hold. Whatever can't be read throws a sentence that says why.

template <class Number>    // a decimal point, blanks around it and a plus are fine
Number ReadNumber(std::string_view text) {
    std::string_view digits = text;
    while (!digits.empty() && std::isspace(static_cast<unsigned char>(digits.front()))) digits.remove_prefix(1);
    while (!digits.empty() && std::isspace(static_cast<unsigned char>(digits.back()))) digits.remove_suffix(1);
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number number{};
    if (!ParseNumber(digits, number) || number - number != 0) throw std::runtime_error(Text("'", text, std::integral<Number> ? "' is no whole number" : "' is no number"));
    return number;
}

// An element such as "8:1001:3". It may have more parts than are wanted, never fewer.
class Entry {
public:
    Entry(std::string_view text, size_t leastParts) : _parts(Split(text, ':')) {
        if (_parts.size() < leastParts) throw std::runtime_error(Text("'", text, "' has ", _parts.size(), " parts, but ", leastParts, " are needed"));
    }
    size_t Count() const { return _parts.size(); }
    std::string_view operator[](size_t part) const { return _parts[part]; }
    int Int(size_t part) const { return ReadNumber<int>(_parts[part]); }
    float Float(size_t part) const { return ReadNumber<float>(_parts[part]); }
    template <class Enum> Enum As(size_t part) const { return static_cast<Enum>(Int(part)); }

private:
    std::vector<std::string_view> _parts;
};

template <class Number> requires std::is_arithmetic_v<Number>
void ReadCell(Number& value, std::string_view cell) { value = ReadNumber<Number>(cell); }
inline void ReadCell(bool& value, std::string_view cell) {
    constexpr std::string_view yes = "true";
    value = cell.size() == yes.size();
    for (size_t i = 0; value && i < yes.size(); ++i) value = (cell[i] | 32) == yes[i];
}
inline void ReadCell(std::string& value, std::string_view cell) { value = cell; }

template <class T> requires requires { T::Parse(std::string_view()); }
void ReadCell(T& value, std::string_view cell) { value = T::Parse(cell); }

template <class T>
void ReadCell(std::vector<T>& values, std::string_view cell) {
    values.clear();
    for (const std::string_view element : Split(cell, '|'))
        if (!element.empty()) ReadCell(values.emplace_back(), element);
}

template <class Value>    // what is no pair is skipped
void ReadCell(Dictionary<int, Value>& values, std::string_view cell) {
    values.Clear();
    for (const std::string_view element : Split(cell, '|')) {
        const Entry pair(element, 1);
        if (pair.Count() != 2) continue;
        const int key = pair.Int(0);
        if (values.Has(key)) throw std::runtime_error(Text("the key ", key, " is there twice"));
        values[key] = ReadNumber<Value>(pair[1]);
    }
}
