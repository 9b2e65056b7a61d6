#include "base/Description.h"
#include "base/Area.h"
#include "base/Colour.h"
#include "base/Log.h"
#include "base/Vector.h"
#include <algorithm>

const Operation* Description::FindOperation(std::string_view wanted) const {
    for (const Operation& operation : operations)
        if (operation.name == wanted) return &operation;
    return nullptr;
}

void Description::Read(void* object, const Node& record, Reading& reading) const {
    if (record.kind != Node::Kind::Record) return Mistake(record, Text("the fields of ", name, " are wanted here"));
    for (const Node& field : record.items) ReadField(object, field, reading);
}

static bool IsSameName(std::string_view a, std::string_view b, bool ignoresCase) {
    const auto lower = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    };
    return ignoresCase ? std::ranges::equal(a, b, {}, lower, lower) : a == b;
}

void Description::ReadField(void* object, const Node& node, Reading& reading) const {
    for (const Field& field : fields)
        if (IsSameName(field.name, node.name, reading.ignoresCase))
            return field.kind->read(static_cast<char*>(object) + field.offset, node, reading);
    if (!reading.ignoresUnknown) Mistake(node, Text(name, " has no field '", node.name, "'"));
}

static bool IsDefault(const Node& node) {
    return node.kind == Node::Kind::Nothing ||
           (node.items.empty() &&
            (node.text.empty() || (node.kind == Node::Kind::Literal && (node.text == "0" || node.text == "false"))));
}

void Description::Write(const void* object, Node& record, const Writing& writing) const {
    record.kind = Node::Kind::Record;
    for (const Field& field : fields) {
        field.kind->write(static_cast<const char*>(object) + field.offset, record.Add(std::string(field.name)),
                          writing);
        if (writing.leavesOutDefaults && IsDefault(record.items.back())) record.items.pop_back();
    }
}

void ReadValue(bool& value, const Node& node, Reading&) {
    if (node.text == "true" || node.text == "1") value = true;
    else if (node.text == "false" || node.text == "0") value = false;
    else Mistake(node, Text("'", node.text, "' is neither true nor false"));
}

void ReadValue(std::string& value, const Node& node, Reading&) {
    if (node.kind == Node::Kind::Nothing) value.clear();
    else if (node.IsValue()) value = node.text;
    else Mistake(node, "a text is wanted here");
}

void ReadValue(Vector& value, const Node& node, Reading& reading) {
    if (node.items.size() < 2 || node.items.size() > 3) return Mistake(node, "two or three numbers are wanted here");
    ReadValue(value.x, node.items[0], reading);
    ReadValue(value.y, node.items[1], reading);
    if (node.items.size() == 3) ReadValue(value.z, node.items[2], reading);
}

void ReadValue(Area& value, const Node& node, Reading& reading) {
    float* const parts[] = {&value.left, &value.bottom, &value.right, &value.top};
    if (!node.IsValue() && node.items.size() != 4) return Mistake(node, "one or four numbers are wanted here");
    for (size_t i = 0; i < 4; ++i) ReadValue(*parts[i], node.IsValue() ? node : node.items[i], reading);
}

void ReadValue(Rotation& value, const Node& node, Reading& reading) {
    Vector degrees;
    if (node.IsValue()) ReadValue(degrees.z, node, reading);
    else ReadValue(degrees, node, reading);
    value = Rotation::Euler(degrees);
}

void ReadValue(Colour& value, const Node& node, Reading&) {
    if (!Colour::Parse(node.text, value)) Mistake(node, Text("'", node.text, "' is no colour"));
}

void WriteLiteral(Node& node, std::string text) {
    node.kind = Node::Kind::Literal;
    node.text = text.ends_with('n') || text.ends_with('f') ? "0" : std::move(text);  // JSON knows neither nan nor inf
}
static void WriteText(Node& node, std::string text) {
    node.kind = Node::Kind::Text;
    node.text = std::move(text);
}
void WriteValue(bool value, Node& node, const Writing&) { WriteLiteral(node, value ? "true" : "false"); }
void WriteValue(const std::string& value, Node& node, const Writing&) { WriteText(node, value); }
void WriteValue(const Vector& value, Node& node, const Writing& writing) {
    node.kind = Node::Kind::List;
    for (const float part : {value.x, value.y, value.z}) WriteValue(part, node.Add({}), writing);
}
void WriteValue(const Area& value, Node& node, const Writing& writing) {
    node.kind = Node::Kind::List;
    for (const float part : {value.left, value.bottom, value.right, value.top}) WriteValue(part, node.Add({}), writing);
}
void WriteValue(const Rotation& value, Node& node, const Writing& writing) {
    const Vector degrees = value.Euler();
    if (degrees.x == 0 && degrees.y == 0) WriteValue(degrees.z, node, writing);
    else WriteValue(degrees, node, writing);
}
void WriteValue(const Colour& value, Node& node, const Writing&) { WriteText(node, value.ToText()); }

// Walks through "[Values = <Direction::None, Direction::Up, (Direction)7>]"; the first one is -1.
template <class Visit>
static void EachName(std::string_view spelled, Visit visit) {
    spelled = spelled.substr(spelled.find('<') + 1);
    for (int value = -1; !spelled.empty(); ++value) {
        const size_t end = spelled.find_first_of(",>");
        const std::string_view name = spelled.substr(0, end);
        if (!name.starts_with('(') && visit(name.substr(name.rfind(':') + 1), value)) return;
        spelled.remove_prefix(spelled[end] == ',' ? end + 2 : spelled.size());
    }
}

bool ReadName(int& value, const Node& node, std::string_view spelled) {
    int number = 0;
    const bool isNumber = ParseNumber(node.text, number);
    if (isNumber && (number < -1 || number > 62)) {
        value = number;
        return true;
    }
    bool isFound = false;
    std::string names;
    EachName(spelled, [&](std::string_view name, int candidate) {
        Append(names, Text(names.empty() ? "" : ", ", name));
        isFound = name == node.text || (isNumber && number == candidate);
        if (isFound) value = candidate;
        return isFound;
    });
    if (!isFound) Mistake(node, Text("'", node.text, "' is none of ", names));
    return isFound;
}

void WriteName(int value, Node& node, std::string_view spelled, const Writing& writing) {
    WriteLiteral(node, Text(value));
    if (writing.numbersEnums) return;
    EachName(spelled, [&](std::string_view name, int candidate) {
        if (candidate == value) WriteText(node, std::string(name));
        return candidate == value;
    });
}

static void Print(std::string& text, const Node& node) {
    const bool isRecord = node.kind == Node::Kind::Record;
    if (node.kind == Node::Kind::Nothing) text += "none";
    else if (node.kind == Node::Kind::Literal) text += node.text;
    else if (node.kind == Node::Kind::Text)
        Append(text, node.text.find_first_of(" ,") == std::string::npos ? node.text : Text('"', node.text, '"'));
    else {
        text += isRecord ? '{' : '[';
        for (const Node& item : node.items) {
            if (&item != node.items.data()) text += ", ";
            if (isRecord) Append(text, Text(item.name, ": "));
            Print(text, item);
        }
        text += isRecord ? '}' : ']';
    }
}
std::string Printed(const Node& node) {
    std::string text;
    Print(text, node);
    return text;
}

bool ReportAll(const Mistakes& mistakes) {
    for (const std::string& mistake : mistakes.all) Log::Error(mistake);
    return mistakes.all.empty();
}

void Description::RequireLast(size_t count) {
    for (size_t i = fields.size() - count; i < fields.size(); ++i) fields[i].isRequired = true;
}
