#include "base/Base64.h"
#include <openssl/evp.h>

std::string ToBase64(std::string_view text) {
    std::string encoded((text.size() + 2) / 3 * 4 + 1, '\0');  // it ends with a zero
    encoded.resize(static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(encoded.data()),
                                                       reinterpret_cast<const unsigned char*>(text.data()),
                                                       static_cast<int>(text.size()))));
    return encoded;
}

std::string FromBase64(std::string_view encoded) {
    std::string text(encoded.size(), '\0');
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(encoded.data()), static_cast<int>(encoded.size()));
    const int padding = encoded.ends_with("==") ? 2 : encoded.ends_with('=');
    text.resize(static_cast<size_t>(std::max(0, length - padding)));
    return text;
}
