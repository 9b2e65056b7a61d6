#pragma once
#include <optional>
#include <string_view>

// The block cipher XXTEA. The last word of what it encrypts is the text's length.
struct XXTEA {
    static std::string Encrypt(std::string_view bytes, std::string_view key);
    // Empty when the key isn't the right one.
    static std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key);
};
