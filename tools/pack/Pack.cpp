// Packs folders of the content into bundles and lists them in a catalogue:
//     pack CONTENT OUTPUT config/tables config/consts
#include "BundleKey.h"
#include "core/bundles/AssetBundle.h"
#include "core/bundles/VersionConfig.h"
#include "core/bundles/Xxtea.h"
#include <filesystem>
#include <fstream>

namespace files = std::filesystem;

static std::string ReadWhole(const files::path& path) {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// A game that starts in the meantime finds the old file or the new one.
static void WriteWhole(const files::path& path, std::string_view bytes) {
    files::create_directories(path.parent_path());
    // In the same folder, and so on the same file system, where a rename replaces the old file in
    // one step.
    const files::path beside = path.string() + ".temp";
    std::ofstream(beside, std::ios::binary) << bytes;
    // The stream above was a temporary and is closed by now, so the size is final. A short write,
    // as on a full disk, throws here and leaves the old file as it was.
    if (files::file_size(beside) != bytes.size())
        throw std::runtime_error(Text("'", path.string(), "' can't be written"));
    files::rename(beside, path);
}

static uint32_t CheckSum(std::string_view bytes) {  // CRC-32
    uint32_t sum = ~0u;
    for (const char next : bytes) {
        // Without the cast a byte from 0x80 up could be negative and would flip the upper bits of
        // the sum as well.
        sum ^= static_cast<unsigned char>(next);
        for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
    }
    return ~sum;
}

// The names are relative to the folder and have forward slashes on each platform: a/b.json in
// config/tables is listed as "a/b.json". A folder that doesn't exist throws, which main reports.
static AssetBundle::Files FilesIn(const files::path& folder) {
    AssetBundle::Files found;
    for (const auto& entry : files::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            found[entry.path().lexically_relative(folder).generic_string()] = ReadWhole(entry.path());
    return found;
}

int main(int count, char** arguments) {
    if (count < 4) {
        std::fputs("usage: pack CONTENT OUTPUT BUNDLE...\n", stderr);
        return 2;
    }
    const files::path content = arguments[1], output = arguments[2];
    const std::string_view key = BundleKey;
    VersionConfig catalogue{.VersionNum = 1, .BundleRelativePath = "bundles"};
    try {
        for (int i = 3; i < count; ++i) {
            const std::string name = arguments[i];
            std::string bytes = AssetBundle::Pack(FilesIn(content / name));
            if (!key.empty()) bytes = XXTEA::Encrypt(bytes, key);
            // Sum, hash and size are taken after the encryption, so they describe the file as it
            // is stored and can be checked without the key. Encrypted tells a reader whether it
            // needs the key at all.
            catalogue.Bundles.push_back({.CRC = CheckSum(bytes),
                                         .Encrypted = !key.empty(),
                                         .MD5 = BundleInfo::EncryptMD5(bytes),
                                         .Name = name,
                                         .Size = static_cast<uint32_t>(bytes.size())});
            WriteWhole(output / catalogue.BundleRelativePath / (name + ".bytes"), bytes);
        }
        // Written last: if a bundle fails, the exception skips this and the former catalogue
        // stays, so a new one never names a bundle that wasn't written.
        WriteWhole(output / "assetpack" / "vc.bytes", WriteJson(catalogue));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "pack: %s\n", error.what());
        return 1;
    }
}
