#pragma once
#include "base/Description.h"

// A word that is compared often and changed never: layers, tags, parameters of animations. As cheap as a number.
class Name {
public:
    constexpr Name() = default;
    Name(std::string_view text);
    Name(const char* text) : Name(std::string_view(text)) {}

    std::string_view Text() const;
    bool IsEmpty() const { return _index == 0; }
    uint16_t Index() const { return _index; }
    friend bool operator==(Name, Name) = default;

private:
    uint16_t _index = 0;
};

void ReadValue(Name& value, const Node& node, Reading& reading);
void WriteValue(const Name& value, Node& node, const Writing& writing);
