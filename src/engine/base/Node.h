#pragma once
#include "base/Text.h"
#include <vector>

// A file as a tree that remembers its lines, whatever its format was. Numbers stay text until a field says
// what it wants, so nothing is lost or rounded on the way.
struct Node {
    enum class Kind : unsigned char { Nothing, Text, Literal, List, Record };  // a literal is a number, true or false

    const Node* Find(std::string_view name) const;
    bool IsValue() const { return kind == Kind::Text || kind == Kind::Literal; }
    Node& Add(std::string name);  // the next item, still empty

    std::string name;         // its key, inside a record
    std::string text;         // of a value
    std::vector<Node> items;  // of a list or a record, in the order of the file
    const char* file = "";    // lives as long as the game
    int line = 0;
    Kind kind = Kind::Nothing;
};

Node ParseJson(std::string_view text, std::string_view file);  // comments and a last comma are allowed
Node ParseCsv(std::string_view text, std::string_view file);   // a list of records, named by the first line

enum class JsonForm { Compact, Indented };  // indented by two blanks a level
std::string ToJson(const Node& node, JsonForm form = JsonForm::Compact);

// Reports "board/Ball.json:14: ..." in the log, or to whoever collects mistakes at the moment.
void Mistake(const Node& where, std::string_view what);

// While it lives, mistakes made on this thread come here instead of the log.
class Mistakes {
public:
    Mistakes();
    ~Mistakes();
    Mistakes(const Mistakes&) = delete;
    Mistakes& operator=(const Mistakes&) = delete;

    std::vector<std::string> all;

private:
    Mistakes* _outer;
};
