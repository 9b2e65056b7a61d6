#pragma once
#include "assets/Content.h"
#include <set>

// A part of the content that came in one file. While it is loaded, its files stand in the content below its name:
// the asset "ActivityConfig" of the bundle "config/tables" is "config/tables/ActivityConfig".
class AssetBundle : public Tracked {
public:
    using Files = std::map<std::string, std::string>;  // bytes by name
    static std::string Pack(const Files& files);
    static std::unique_ptr<AssetBundle> Load(std::string name, std::string_view packed);  // empty when it is damaged
    ~AssetBundle() override;

    // Its assets stay when it goes; answers their paths.
    std::set<std::string> KeepAssets() { return std::exchange(_paths, {}); }
    bool Holds(const std::string& path) const { return _paths.contains(path); }

    template <class T> T* LoadAsset(std::string_view assetName) const {  // one of another type counts as absent
        const std::string path = Text(_name, "/", assetName);
        return Holds(path) ? Content::Get<T>(path) : nullptr;
    }
    template <class T> std::vector<Ref<T>> LoadAllAssets() const {
        return LoadAll<T>([](std::string_view) { return true; });
    }
    // Those in a folder of its name.
    template <class T> std::vector<Ref<T>> LoadAssetWithSubAssets(std::string_view assetName) const {
        return LoadAll<T>([asset = Text(_name, "/", assetName)](std::string_view path) {
            return path == asset || path.starts_with(asset + "/");
        });
    }

private:
    AssetBundle(std::string name, Files files);
    template <class T, class Condition> std::vector<Ref<T>> LoadAll(Condition isWanted) const {
        std::vector<Ref<T>> all;
        for (const std::string& path : _paths)
            if (T* asset = isWanted(path) ? dynamic_cast<T*>(Content::Get<Asset>(path)) : nullptr)
                all.emplace_back(asset);
        return all;
    }

    std::string _name;
    std::set<std::string> _paths;  // of its assets
};
