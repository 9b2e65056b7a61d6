#include "base/Node.h"
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

const char* Lasting(std::string_view file);

namespace {
// The text as the parser wants it, counting lines on the way.
struct Source {
    using Ch = char;
    Ch Peek() const { return at < text.size() ? text[at] : '\0'; }
    Ch Take() {
        const Ch next = Peek();
        line += next == '\n';
        ++at;
        return next;
    }
    size_t Tell() const { return at; }
    Ch* PutBegin() { return nullptr; }
    void Put(Ch) {}
    void Flush() {}
    size_t PutEnd(Ch*) { return 0; }

    std::string_view text;
    size_t at = 0;
    int line = 1;
};

struct Builder : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
    Builder(Source& source, const char* file) : source(source), file(file) {}

    Node& Add(Node::Kind kind, std::string text = {}) {
        Node node{.name = std::move(key), .text = std::move(text), .file = file, .line = source.line, .kind = kind};
        key.clear();
        if (open.empty()) return root = std::move(node);
        return open.back()->items.emplace_back(std::move(node));
    }
    // Nobody nests that deep in earnest.
    bool Open(Node::Kind kind) {
        open.push_back(&Add(kind));
        return open.size() < 100;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    bool Null() {
        Add(Node::Kind::Nothing);
        return true;
    }
    bool Bool(bool value) {
        Add(Node::Kind::Literal, value ? "true" : "false");
        return true;
    }
    bool RawNumber(const char* digits, unsigned length, bool) {
        Add(Node::Kind::Literal, {digits, length});
        return true;
    }
    bool String(const char* text, unsigned length, bool) {
        Add(Node::Kind::Text, {text, length});
        return true;
    }
    bool Key(const char* text, unsigned length, bool) {
        key.assign(text, length);
        return true;
    }
    bool StartObject() { return Open(Node::Kind::Record); }
    bool EndObject(unsigned) { return Close(); }
    bool StartArray() { return Open(Node::Kind::List); }
    bool EndArray(unsigned) { return Close(); }

    Source& source;
    const char* file;
    std::string key;
    Node root;
    std::vector<Node*> open;  // stays valid: a node only grows while it is the innermost open one
};
}

Node ParseJson(std::string_view text, std::string_view file) {
    using namespace rapidjson;
    Source source{text};
    Builder builder(source, Lasting(file));
    const ParseResult result =
        Reader().Parse < kParseCommentsFlag | kParseTrailingCommasFlag | kParseNumbersAsStringsFlag > (source, builder);
    if (!result) Mistake({.file = builder.file, .line = source.line}, GetParseError_En(result.Code()));
    return std::move(builder.root);
}

// Escapes only what must be, so that other scripts stay readable.
static void AddQuoted(std::string& json, std::string_view text) {
    json += '"';
    for (const char next : text) {
        if (next == '"' || next == '\\') {
            json += '\\';
            json += next;
        } else if (next == '\n') json += "\\n";
        else if (next == '\t') json += "\\t";
        else if (next == '\r') json += "\\r";
        else if (next == '\b') json += "\\b";
        else if (next == '\f') json += "\\f";
        else if (static_cast<unsigned char>(next) < 0x20) {
            json += "\\u00";
            json += "0123456789ABCDEF"[next >> 4];
            json += "0123456789ABCDEF"[next & 15];
        } else json += next;
    }
    json += '"';
}

static void Write(std::string& json, const Node& node, bool isIndented, size_t depth) {
    const auto breakLine = [&](size_t to) {
        if (isIndented) {
            json += '\n';
            json.append(2 * to, ' ');
        }
    };
    const bool isRecord = node.kind == Node::Kind::Record;
    if (node.kind == Node::Kind::Nothing) json += "null";
    else if (node.kind == Node::Kind::Literal) json += node.text;
    else if (node.kind == Node::Kind::Text) AddQuoted(json, node.text);
    else {
        json += isRecord ? '{' : '[';
        for (const Node& item : node.items) {
            if (&item != node.items.data()) json += ',';
            breakLine(depth + 1);
            if (isRecord) {
                AddQuoted(json, item.name);
                json += isIndented ? ": " : ":";
            }
            Write(json, item, isIndented, depth + 1);
        }
        if (!node.items.empty()) breakLine(depth);
        json += isRecord ? '}' : ']';
    }
}

std::string ToJson(const Node& node, JsonForm form) {
    std::string json;
    Write(json, node, form == JsonForm::Indented, 0);
    return json;
}
