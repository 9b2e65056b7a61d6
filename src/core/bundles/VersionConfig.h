#pragma once
#include "base/Description.h"

// One bundle, as the catalogue lists it.
struct BundleInfo {
    static void Describe(Description& info);
    static std::string EncryptMD5(std::string_view bytes);  // 32 digits, small letters
    std::string GetUpdatedBundleName() const;               // "config/tables" is "config/<MD5>_tables"

    uint32_t CRC = 0;
    std::vector<std::string> Dependency;  // bundles to load before it
    bool Encrypted = false;
    std::string MD5;  // of the file as it is stored; empty once it was found damaged
    std::string Name;
    uint32_t Size = 0;  // of the file, in bytes
};

// The catalogue of all bundles.
struct VersionConfig {
    static void Describe(Description& config);
    // Empty, and reported, when it can't be trusted.
    static std::optional<VersionConfig> ParseJson(std::string_view bytes, std::string_view source);
    bool HasAllDigests() const;  // as every catalogue from elsewhere must
    BundleInfo* Find(std::string_view bundleName);
    const BundleInfo* Find(std::string_view bundleName) const {
        return const_cast<VersionConfig*>(this)->Find(bundleName);
    }

    int VersionNum = 0;
    std::string BundleRelativePath;  // the folder that the bundles lie in
    bool NeedFixBundles = false;     // some were found damaged
    std::vector<BundleInfo> Bundles;
};
