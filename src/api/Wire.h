#pragma once
#include "api/PlainFields.h"
#include "api/messages/Values.h"

// How messages become JSON and JSON becomes messages. A key is its field's name in snake case.
namespace NakamaHttp::Wire {

std::string KeyOf(std::string_view field);  // "UserId" is "user_id"
Node Parse(std::string_view json);          // throws unless it is a JSON object
void Expect(bool isRight, const Node& node);

template <class T> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
template <class T>
concept IsList = std::same_as<T, List<typename T::value_type>>;
template <class T>
concept IsMap = requires { typename T::Entry; };
template <class T>
concept HasTextKeys = std::same_as<typename T::Entry::first_type, std::string>;

// What is absent leaves the node as it is: nothing.
template <class T>
void Write(const T& value, Node& node) {
    if constexpr (std::same_as<T, Object>) {
        node = {.name = std::move(node.name), .text = value.text, .items = value.items, .kind = value.kind};
    } else if constexpr (std::same_as<T, double>) {
        char digits[32];
        WriteLiteral(node,
                     {digits, std::to_chars(digits, std::end(digits), value, std::chars_format::general, 15).ptr});
    } else if constexpr (std::is_arithmetic_v<T> || std::same_as<T, std::string>) {
        WriteValue(value, node, {});
    } else if constexpr (std::is_enum_v<T>) {
        WriteValue(ToNode(value).text, node, {});
    } else if constexpr (isOptional<T>) {
        if (value) Write(*value, node);
    } else if constexpr (IsList<T>) {
        if (value.isAbsent) return;
        node.kind = Node::Kind::List;
        for (const typename T::value_type& item : value) Write(item, node.Add({}));
    } else if constexpr (IsMap<T>) {
        if (value.isAbsent) return;
        node.kind = Node::Kind::Record;
        if constexpr (HasTextKeys<T>)  // the server expects any other map empty
            for (const auto& [key, item] : value) Write(item, node.Add(key));
    } else {
        node.kind = Node::Kind::Record;
        PlainFields::Each(value,
                          [&](std::string_view name, const auto& field) { Write(field, node.Add(KeyOf(name))); });
        std::erase_if(node.items, [](const Node& field) { return field.kind == Node::Kind::Nothing; });
    }
}

// Keys that match no field are skipped, and a number may stand in quotes. Throws for a value of the wrong kind.
template <class T>
void Read(T& value, const Node& node) {
    if constexpr (std::same_as<T, Object>) {
        value = node;
    } else if (!std::is_arithmetic_v<T> && node.kind == Node::Kind::Nothing) {
        if constexpr (IsList<T> || IsMap<T>) value.isAbsent = true;
    } else if constexpr (std::same_as<T, std::string>) {
        Expect(node.IsValue(), node);
        value = node.text;
    } else if constexpr (std::same_as<T, bool>) {
        Expect(node.text == "true" || node.text == "false", node);
        value = node.text == "true";
    } else if constexpr (std::is_arithmetic_v<T>) {
        Expect(ParseNumber(node.text, value), node);
    } else if constexpr (std::is_enum_v<T>) {
        const Mistakes unknownNames;
        int number = 0;
        Expect(ParseNumber(node.text, number) || ReadName(number, node, valueNames<T>), node);
        value = static_cast<T>(number);
    } else if constexpr (isOptional<T>) {
        Read(value.emplace(), node);
    } else if constexpr (IsList<T>) {
        Expect(node.kind == Node::Kind::List, node);
        for (const Node& written : node.items) {
            typename T::value_type item{};
            Read(item, written);
            value.push_back(std::move(item));
        }
    } else if constexpr (IsMap<T>) {
        if constexpr (HasTextKeys<T>) {
            Expect(node.kind == Node::Kind::Record, node);
            for (const Node& item : node.items) Read(value[item.name], item);
        } else {
            value.isAbsent = true;
        }
    } else {
        Expect(node.kind == Node::Kind::Record, node);
        PlainFields::Each(value, [&](std::string_view name, auto& field) {
            if (const Node* written = node.Find(KeyOf(name))) Read(field, *written);
        });
    }
}

template <class Message>
Node Written(const Message& message) {
    Node node;
    Write(message, node);
    return node;
}

template <class Message>
Message ReadAs(const Node& node) {
    Message message{};
    Read(message, node);
    return message;
}

}
