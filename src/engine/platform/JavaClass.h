#pragma once
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

// A class of an Android plugin, called by the names of its static methods. There are none on this platform, so nothing
// is found unless a test puts one there.
class JavaClass {
public:
    using Listener = std::function<void(const std::string& message)>;  // the plugin calls it on a thread of its own
    using Value = std::variant<std::monostate, bool, std::string, Listener>;

    virtual ~JavaClass() = default;
    virtual Value CallStatic(std::string_view method, const std::vector<Value>& arguments) = 0;

    // Empty where it isn't available; throws when it is there and can't be loaded.
    static inline std::function<std::shared_ptr<JavaClass>(std::string_view name)> find = [](std::string_view) {
        return nullptr;
    };
};
