#include "assets/Content.h"
#include "assets/Template.h"
#include "base/Log.h"
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <unordered_map>

namespace {
struct PathHash : std::hash<std::string_view> {
    using is_transparent = void;
};
struct Library {
    std::unordered_map<std::string_view, const Description*> types;
    std::vector<std::pair<std::string, std::unique_ptr<Asset> (*)()>> makers{{".json", nullptr}};  // by ending
    std::vector<std::string> folders;
    std::map<std::string, std::string, std::less<>> put;  // files by name
    std::unordered_map<std::string, std::unique_ptr<Asset>, PathHash, std::equal_to<>> assets;
    std::vector<std::unique_ptr<Asset>> removed;  // somebody may be in the middle of using one
};
Library& library = *new Library;  // outlives every static object that still holds an asset
}

void Content::Register(const Description& type) { library.types[type.name] = &type; }
void Content::RegisterFiles(std::string_view ending, Make make) {
    for (auto& [known, old] : library.makers)
        if (known == ending) return void(old = make);
    library.makers.emplace_back(ending, make);
}
const Description* Content::FindType(std::string_view name) {
    const auto found = library.types.find(name);
    return found == library.types.end() ? nullptr : found->second;
}

std::vector<const Description*> Content::Types() {
    std::vector<const Description*> types;
    for (const auto& [name, type] : library.types) types.push_back(type);
    std::ranges::sort(types, {}, &Description::name);
    return types;
}

void Content::Open(std::vector<std::string> folders) {
    library.folders = std::move(folders);
    library.put.clear();
    library.assets.clear();
    library.removed.clear();
}

void Content::Put(std::string file, std::string bytes) {
    Remove(file.substr(0, file.rfind('.')));
    library.put[std::move(file)] = std::move(bytes);
}

void Content::Remove(std::string_view path) {
    for (const auto& [ending, make] : library.makers) library.put.erase(Text(path, ending));
    if (const auto known = library.assets.find(path); known != library.assets.end()) {
        known->second->EndLife();
        library.removed.push_back(std::move(known->second));
        library.assets.erase(known);
    }
}

static bool IsInside(std::string_view file) {
    return !file.starts_with('/') && file.find("..") == std::string_view::npos &&
           file.find('\\') == std::string_view::npos;
}

bool Content::ReadFile(std::string_view file, std::string& bytes) {
    if (const auto found = library.put.find(file); found != library.put.end()) {
        bytes = found->second;
        return true;
    }
    if (!IsInside(file)) return false;
    for (const std::string& folder : library.folders) {
        const std::string path = Text(folder, "/", file);
        std::error_code error;
        const auto size = std::filesystem::file_size(path, error);
        if (error) continue;
        bytes.resize(size);
        if (std::ifstream(path, std::ios::binary).read(bytes.data(), std::ssize(bytes))) return true;
    }
    return false;
}

// The ending of the file that a path means, or nothing.
static std::string_view EndingOf(std::string_view path) {
    for (const auto& [ending, make] : library.makers) {
        const std::string file = Text(path, ending);
        if (library.put.contains(file)) return ending;
        for (const std::string& folder : library.folders)
            if (IsInside(file) && std::filesystem::is_regular_file(Text(folder, "/", file))) return ending;
    }
    return {};
}

bool Content::Has(std::string_view path) { return library.assets.contains(path) || !EndingOf(path).empty(); }

std::vector<std::string> Content::List(std::string_view folder) {
    std::set<std::string> paths;
    const auto add = [&](std::string_view file) {
        const size_t dot = file.rfind('.');
        for (const auto& [ending, make] : library.makers)
            if (dot != std::string_view::npos && file.substr(dot) == ending) paths.emplace(file.substr(0, dot));
    };
    const std::string start = folder.empty() ? "" : Text(folder, "/");
    for (const auto& [file, bytes] : library.put)
        if (file.starts_with(start)) add(file);
    for (const std::string& root : library.folders) {
        std::error_code error;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Text(root, "/", folder), error))
            if (entry.is_regular_file()) add(std::filesystem::relative(entry.path(), root).generic_string());
    }
    return {paths.begin(), paths.end()};
}

Node Content::Read(std::string_view path) {
    const std::string file = Text(path, ".json");
    std::string json;
    return ReadFile(file, json) ? ParseJson(json, file) : Node{};
}

void Asset::Load(Node file) {
    Reading reading;
    if (const Description* type = file.items.empty() ? nullptr : Content::FindType(file.items[0].name))
        type->Read(this, file.items[0], reading);
    OnLoad();
}
void Asset::LoadBytes(std::string) { Log::Error("'", path, "' can't be read from this kind of file"); }

// A data asset names its type first; whatever else a file holds is a scene object.
static std::unique_ptr<Asset> MakeFor(const Node& file) {
    const Description* type = Content::FindType(file.items[0].name);
    auto made = type && type->make ? type->make() : nullptr;
    if (!dynamic_cast<Asset*>(made.get())) return std::make_unique<TemplateFile>();
    return std::unique_ptr<Asset>(static_cast<Asset*>(made.release()));
}

Asset* Content::Load(const Node& path) {
    if (path.text.empty()) return nullptr;
    if (const auto known = library.assets.find(path.text); known != library.assets.end()) return known->second.get();
    const std::string_view ending = EndingOf(path.text);
    std::string bytes;
    if (ending.empty() || !ReadFile(Text(path.text, ending), bytes)) {
        Mistake(path, Text("there is no '", path.text, "'"));
        return nullptr;
    }

    if (ending != ".json") {
        const auto maker =
            std::ranges::find(library.makers, ending, [](const auto& known) { return std::string_view(known.first); });
        Asset& asset = *(library.assets[path.text] = maker->second());
        asset.path = path.text;
        asset.LoadBytes(std::move(bytes));
        asset.OnLoad();
        return &asset;
    }
    Node file = ParseJson(bytes, Text(path.text, ending));
    if (file.items.empty()) {
        // It was cut off or damaged, so whoever wants it can't go on.
        const std::string finding = Text("there is nothing in '", path.text, "'");
        Mistake(path, finding);
        throw std::runtime_error(finding);
    }
    Asset& asset = *(library.assets[path.text] = MakeFor(file));  // listed first, so that files may name each other
    asset.path = path.text;
    try {
        asset.Load(std::move(file));
    } catch (...) {
        library.assets.erase(path.text);  // nobody shall find half of it
        throw;
    }
    return &asset;
}
