#include "core/bundles/Xxtea.h"
#include <cstdint>

using Words = std::vector<uint32_t>;
constexpr uint32_t Delta = 0x9E3779B9;

static Words ToWords(std::string_view bytes) {  // the lowest byte first, filled up with zeros
    Words words((bytes.size() + 3) / 4);
    for (size_t i = 0; i < bytes.size(); ++i)
        words[i / 4] |= static_cast<uint32_t>(static_cast<unsigned char>(bytes[i])) << 8 * (i % 4);
    return words;
}

static std::string ToBytes(const Words& words, size_t length) {
    std::string bytes(length, '\0');
    for (size_t i = 0; i < length; ++i) bytes[i] = static_cast<char>(words[i / 4] >> 8 * (i % 4));
    return bytes;
}

static Words KeyWords(std::string_view key) {
    Words words = ToWords(key.substr(0, 16));
    words.resize(4);
    return words;
}

static uint32_t Mix(uint32_t before, uint32_t after, uint32_t sum, uint32_t key) {
    return ((before >> 5 ^ after << 2) + (after >> 3 ^ before << 4)) ^ ((sum ^ after) + (key ^ before));
}

std::string XXTEA::Encrypt(std::string_view bytes, std::string_view keyText) {
    if (bytes.empty()) return {};
    const Words key = KeyWords(keyText);
    Words words = ToWords(bytes);
    words.push_back(static_cast<uint32_t>(bytes.size()));

    const size_t count = words.size();
    uint32_t sum = 0, before = words.back();
    for (size_t cycles = 6 + 52 / count; cycles > 0; --cycles) {
        sum += Delta;
        for (size_t i = 0; i < count; ++i)
            before = words[i] += Mix(before, words[(i + 1) % count], sum, key[(i ^ sum >> 2) & 3]);
    }
    return ToBytes(words, 4 * count);
}

std::optional<std::string> XXTEA::Decrypt(std::string_view bytes, std::string_view keyText) {
    if (bytes.empty()) return "";
    const Words key = KeyWords(keyText);
    Words words = ToWords(bytes);

    const size_t count = words.size();
    if (count >= 2) {
        uint32_t after = words[0];
        for (uint32_t sum = static_cast<uint32_t>(6 + 52 / count) * Delta; sum != 0; sum -= Delta)
            for (size_t i = count; i-- > 0;)
                after = words[i] -= Mix(words[(i + count - 1) % count], after, sum, key[(i ^ sum >> 2) & 3]);
    }
    const size_t length = words.back(), most = 4 * (count - 1);
    if (length > most || length + 3 < most) return std::nullopt;
    return ToBytes(words, length);
}
