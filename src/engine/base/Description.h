#pragma once
#include "base/Names.h"
#include "base/Node.h"
#include <bit>
#include <cassert>
#include <map>
#include <memory>
#include <optional>
#include <typeinfo>
#include <utility>

class SceneObject;
class Tracked;

// How a tree is read into values.
struct Reading {
    SceneObject* root = nullptr;  // "@Holder/Fight" starts at this object
    bool ignoresUnknown = false;  // fields that the type doesn't have
    bool ignoresCase = false;     // in the names of fields
};

// How values become a tree again.
struct Writing {
    bool numbersEnums = false;       // their members' values instead of their names
    bool leavesOutDefaults = false;  // fields that hold 0, false, nothing or an empty list
};

// How values of one type are read and written.
struct ValueKind {
    void (*read)(void* value, const Node& node, Reading& reading);
    void (*write)(const void* value, Node& node, const Writing& writing);
};

struct Field {
    std::string_view name;
    std::ptrdiff_t offset;
    const ValueKind* kind;
    bool isRequired = false;
};

struct Operation {
    std::string_view name;
    const std::type_info* signature;  // void(Args...)
    void (*call)();                   // in truth void(*)(void* object, Args...)
};

// What a type tells about itself, once, in its .cpp:
//     void Ball::Describe(Description& ball) { ball.Fields<&Ball::ballConfig, &Ball::_launchSpeedMultiplier>(); }
// Files, tables, data assets, saved documents and printed test failures all work from this list.
class Description {
public:
    template <auto... Members> void Fields() {
        fields.insert(fields.end(), {MakeField(NameOf<Members>(), Members)...});
    }
    // Fields that a template has to wire, or the content check fails: the code uses them without asking.
    template <auto... Members> void Required() {
        Fields<Members...>();
        RequireLast(sizeof...(Members));
    }
    // As a file calls it.
    template <auto Member> void FieldNamed(std::string_view name) { fields.push_back(MakeField(name, Member)); }
    // For templates to bind.
    template <auto... Members> void Operations() {
        operations.insert(operations.end(), {MakeOperation<Members>(Members)...});
    }

    const Operation* FindOperation(std::string_view wanted) const;
    void Read(void* object, const Node& record, Reading& reading) const;  // absent fields keep what is there
    void ReadField(void* object, const Node& field, Reading& reading) const;
    void Write(const void* object, Node& record, const Writing& writing) const;

    std::string_view name;
    int wakeOrder = 0;  // lower ones first; among equals the order of the file
    int startOrder = 0;
    std::unique_ptr<Tracked> (*make)() = nullptr;
    std::vector<Field> fields;
    std::vector<Operation> operations;

private:
    void RequireLast(size_t count);
    template <class Owner, class Value> static Field MakeField(std::string_view name, Value Owner::* member);
    template <auto Member, class Owner, class... Args> static Operation MakeOperation(void (Owner::*)(Args...)) {
        void (*call)(void*, Args...) = [](void* object, Args... args) {
            (static_cast<Owner*>(object)->*Member)(args...);
        };
        return {NameOf<Member>(), &typeid(void(Args...)), reinterpret_cast<void (*)()>(call)};
    }
};

template <class T>
concept Described = requires(Description& description) { T::Describe(description); };

template <class T>
const Description& DescriptionOf() {
    static const Description description = [] {
        Description made;
        made.name = TypeName<T>();
        if constexpr (std::is_convertible_v<T*, Tracked*> && std::is_default_constructible_v<T>)
            made.make = []() -> std::unique_ptr<Tracked> {
                auto object = std::make_unique<T>();
                assert(static_cast<void*>(object.get()) == static_cast<Tracked*>(object.get()) &&
                       "Component or Asset comes first among the bases");
                return object;
            };
        if constexpr (Described<T>) T::Describe(made);
        return made;
    }();
    return description;
}

// How each kind of value is read and written. Engine and game add overloads for their own kinds.
template <class T>
    requires std::is_arithmetic_v<T>
void ReadValue(T& value, const Node& node, Reading&) {
    if (!ParseNumber(node.text, value))
        Mistake(node, Text("'", node.text, std::integral<T> ? "' is no whole number" : "' is no number"));
}
void ReadValue(bool& value, const Node& node, Reading&);
void ReadValue(std::string& value, const Node& node, Reading&);
void ReadValue(struct Vector& value, const Node& node, Reading&);  // [x, y] or [x, y, z]
// [left, bottom, right, top], or one number for all four.
void ReadValue(struct Area& value, const Node& node, Reading&);
void ReadValue(struct Rotation& value, const Node& node, Reading&);  // degrees about the z axis, or [x, y, z]
void ReadValue(struct Colour& value, const Node& node, Reading&);    // "#5FA8F2"

void WriteLiteral(Node& node, std::string text);  // a number, true or false
void WriteValue(bool value, Node& node, const Writing&);
void WriteValue(const std::string& value, Node& node, const Writing&);
void WriteValue(const struct Vector& value, Node& node, const Writing&);
void WriteValue(const struct Area& value, Node& node, const Writing&);
void WriteValue(const struct Rotation& value, Node& node, const Writing&);
void WriteValue(const struct Colour& value, Node& node, const Writing&);

template <class T>
    requires(std::is_arithmetic_v<T> && !std::same_as<T, bool>)
void WriteValue(T value, Node& node, const Writing&) {
    WriteLiteral(node, Text(value));
}

bool ReadName(int& value, const Node& node, std::string_view spelled);  // by name, or any number
void WriteName(int value, Node& node, std::string_view spelled, const Writing& writing);
template <class Enum, int... Values>
constexpr std::string_view SpelledValues(std::integer_sequence<int, Values...>) {
    return Spelled<static_cast<Enum>(Values - 1)...>();
}
template <class Enum>  // from -1 to 62; members beyond those go by their numbers
constexpr std::string_view valueNames = SpelledValues<Enum>(std::make_integer_sequence<int, 64>());

template <class Enum>
    requires std::is_enum_v<Enum>
void ReadValue(Enum& value, const Node& node, Reading&) {
    if (int number; ReadName(number, node, valueNames<Enum>)) value = static_cast<Enum>(number);
}
template <class Enum>
    requires std::is_enum_v<Enum>
void WriteValue(Enum value, Node& node, const Writing& writing) {
    WriteName(static_cast<int>(value), node, valueNames<Enum>, writing);
}

template <Described T>
void ReadValue(T& value, const Node& node, Reading& reading) {
    DescriptionOf<T>().Read(&value, node, reading);
}
template <Described T>
void WriteValue(const T& value, Node& node, const Writing& writing) {
    DescriptionOf<T>().Write(&value, node, writing);
}

template <class T>
void ReadValue(std::vector<T>& values, const Node& node, Reading& reading) {
    values.clear();
    if (node.kind == Node::Kind::Nothing) return;
    if (node.kind != Node::Kind::List) return Mistake(node, "a list is wanted here");
    for (const Node& item : node.items) {
        T value{};
        ReadValue(value, item, reading);
        values.push_back(std::move(value));
    }
}
template <class T>
void WriteValue(const std::vector<T>& values, Node& node, const Writing& writing) {
    node.kind = Node::Kind::List;
    for (const T& value : values) WriteValue(value, node.Add({}), writing);
}

template <class T>
void ReadValue(std::map<std::string, T>& values, const Node& node, Reading& reading) {
    for (const Node& item : node.items) ReadValue(values[item.name], item, reading);
}
template <class T>
void WriteValue(const std::map<std::string, T>& values, Node& node, const Writing& writing) {
    node.kind = Node::Kind::Record;
    for (const auto& [name, value] : values) WriteValue(value, node.Add(name), writing);
}

template <class T>  // absent is null
void ReadValue(std::optional<T>& value, const Node& node, Reading& reading) {
    value.reset();
    if (node.kind != Node::Kind::Nothing) ReadValue(value.emplace(), node, reading);
}
template <class T>
void WriteValue(const std::optional<T>& value, Node& node, const Writing& writing) {
    if (value) WriteValue(*value, node, writing);
}

template <class T>  // a record that others may remember
void ReadValue(std::unique_ptr<T>& value, const Node& node, Reading& reading) {
    ReadValue(*(value = std::make_unique<T>()), node, reading);
}
template <class T>
void WriteValue(const std::unique_ptr<T>& value, Node& node, const Writing& writing) {
    if (value) WriteValue(*value, node, writing);
}

template <class T>
Node ToNode(const T& value, const Writing& writing = {}) {
    Node node;
    WriteValue(value, node, writing);
    return node;
}

// For test failures and log lines: {id: "bow", damage: 2.5}
std::string Printed(const Node& node);
template <class T>
std::string Printed(const T& value) {
    return Printed(ToNode(value));
}

template <class T>
std::string WriteJson(const T& value, JsonForm form = JsonForm::Compact, const Writing& writing = {}) {
    return ToJson(ToNode(value, writing), form);
}

bool ReportAll(const Mistakes& mistakes);  // in the log; answers whether there was none

// Fills an existing value; what the text doesn't speak of stays as it is, unknown fields are skipped.
// Answers whether all was well; the reasons are in the log.
template <class T>
bool ReadJson(T& value, std::string_view json, std::string_view source, Reading reading = {.ignoresUnknown = true}) {
    Mistakes mistakes;
    const Node node = ParseJson(json, source);
    if (mistakes.all.empty()) ReadValue(value, node, reading);
    return ReportAll(mistakes);
}
template <class Value>
constexpr ValueKind kindOf{
    [](void* value, const Node& node, Reading& reading) { ReadValue(*static_cast<Value*>(value), node, reading); },
    [](const void* value, Node& node, const Writing& writing) {
        WriteValue(*static_cast<const Value*>(value), node, writing);
    }};

template <class Owner, class Value>
Field Description::MakeField(std::string_view name, Value Owner::* member) {
    return {name, std::bit_cast<std::ptrdiff_t>(member), &kindOf<Value>};  // a pointer to a field is its offset
}
