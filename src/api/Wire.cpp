#include "api/Wire.h"

std::string NakamaHttp::Wire::KeyOf(std::string_view field) {
    if (field.ends_with('_')) field.remove_suffix(1);  // it would have the name of its message otherwise
    std::string key;
    for (const char letter : field) {
        if (letter >= 'A' && letter <= 'Z' && !key.empty()) key += '_';
        key += letter;
    }
    return LowerCase(key);
}

Node NakamaHttp::Wire::Parse(std::string_view json) {
    const Mistakes mistakes;
    Node node = ParseJson(json, "message");
    if (!mistakes.all.empty() || node.kind != Node::Kind::Record)
        throw std::runtime_error("the message is no JSON object");
    return node;
}

void NakamaHttp::Wire::Expect(bool isRight, const Node& node) {  // the value may be a secret: only its key is told
    if (!isRight) throw std::runtime_error(Text("the message has a value of the wrong kind at '", node.name, "'"));
}
