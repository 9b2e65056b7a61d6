#include "core/bundles/VersionConfig.h"
#include <openssl/evp.h>

void BundleInfo::Describe(Description& info) {
    info.Fields<&BundleInfo::CRC, &BundleInfo::Dependency, &BundleInfo::Encrypted, &BundleInfo::MD5, &BundleInfo::Name,
                &BundleInfo::Size>();
}
void VersionConfig::Describe(Description& config) {
    config.Fields<&VersionConfig::VersionNum, &VersionConfig::BundleRelativePath, &VersionConfig::NeedFixBundles,
                  &VersionConfig::Bundles>();
}

static std::string ToHexadecimal(const unsigned char* bytes, size_t length) {
    std::string text;
    for (size_t i = 0; i < length; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

std::string BundleInfo::EncryptMD5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    return ToHexadecimal(digest, length);
}

std::string BundleInfo::GetUpdatedBundleName() const {
    const size_t folder = Name.rfind('/') + 1;
    return Text(Name.substr(0, folder), MD5, "_", Name.substr(folder));
}

// Files are written and read below these, so none may lead out of its folder.
static bool IsSafePath(std::string_view path) {
    while (true) {
        const size_t end = std::min(path.find('/'), path.size());
        const std::string_view part = path.substr(0, end);
        if (part.empty() || part == "." || part == ".." ||
            part.find_first_of(std::string_view("\\\0", 2)) != std::string_view::npos)
            return false;
        if (end == path.size()) return true;
        path.remove_prefix(end + 1);
    }
}

static bool IsDigest(std::string_view text) {
    return text.size() == 32 && text.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos;
}

std::optional<VersionConfig> VersionConfig::ParseJson(std::string_view bytes, std::string_view source) {
    Mistakes mistakes;
    const Node file = ::ParseJson(bytes, source);
    VersionConfig config;
    Reading reading{.ignoresUnknown = true};
    if (mistakes.all.empty()) ReadValue(config, file, reading);

    if (!IsSafePath(config.BundleRelativePath))
        Mistake(file, Text("'", config.BundleRelativePath, "' is no folder for bundles"));
    for (const BundleInfo& info : config.Bundles) {
        if (!IsSafePath(info.Name)) Mistake(file, Text("'", info.Name, "' is no name for a bundle"));
        if (!info.MD5.empty() && !IsDigest(info.MD5)) Mistake(file, Text("'", info.MD5, "' is no digest"));
        if (config.Find(info.Name) != &info) Mistake(file, Text("there are two bundles named '", info.Name, "'"));
    }
    if (!ReportAll(mistakes)) return std::nullopt;
    return config;
}

bool VersionConfig::HasAllDigests() const {
    return std::ranges::none_of(Bundles, [](const BundleInfo& info) { return info.MD5.empty(); });
}

BundleInfo* VersionConfig::Find(std::string_view bundleName) {
    const auto found = std::ranges::find(Bundles, bundleName, &BundleInfo::Name);
    return found == Bundles.end() ? nullptr : &*found;
}
