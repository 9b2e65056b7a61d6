#include "base/Name.h"
#include <deque>
#include <unordered_map>

static std::deque<std::string>& Words() {
    static std::deque<std::string>& words = *new std::deque<std::string>{""};  // a deque never moves its texts
    return words;
}

Name::Name(std::string_view text) {
    static auto& indices = *new std::unordered_map<std::string_view, uint16_t>{{"", 0}};
    const auto known = indices.find(text);
    if (known != indices.end()) {
        _index = known->second;
        return;
    }
    assert(Words().size() < 65535 && "names are for a few fixed words");
    _index = static_cast<uint16_t>(Words().size());
    indices.emplace(Words().emplace_back(text), _index);
}

std::string_view Name::Text() const { return Words()[_index]; }

void ReadValue(Name& value, const Node& node, Reading&) { value = Name(node.text); }
void WriteValue(const Name& value, Node& node, const Writing& writing) {
    WriteValue(std::string(value.Text()), node, writing);
}
