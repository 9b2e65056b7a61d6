#pragma once
#include "base/Description.h"
#include "base/Ref.h"

// Something that comes from a file and is shared by all who name it: pictures, sounds, templates, and numbers and lists
// that designers keep: {"BallConfig": {"MaxSpeed": 10}}. It stays for as long as the game runs; what the game changes
// in it is never written back.
class Asset : public Tracked {
public:
    std::string path;
    std::string_view FileName() const { return std::string_view(path).substr(path.rfind('/') + 1); }

private:
    friend class Content;
    virtual void Load(Node file);               // from JSON: its fields
    virtual void LoadBytes(std::string bytes);  // from any other file
    virtual void OnLoad() {}                    // once it is read
};

// A plain text file.
class TextAsset : public Asset {
public:
    std::string text;

private:
    void LoadBytes(std::string bytes) override { text = std::move(bytes); }
};

// All that is made of files, loaded when first named and found by its path without ending: "board/Ball" is
// board/Ball.json, "icons/turret" is icons/turret.png. Paths never leave the content.
class Content {
public:
    // Each folder of the game registers its types in one function that calls this.
    template <class... Types> static void Register() {
        for (const Description* type : {&DescriptionOf<Types>()...}) Register(*type);
    }
    template <std::derived_from<Asset> T> static void RegisterFiles(std::string_view ending) {  // ".png"
        RegisterFiles(ending, [] { return std::unique_ptr<Asset>(std::make_unique<T>()); });
    }
    static const Description* FindType(std::string_view name);
    static std::vector<const Description*> Types();  // all that are registered, by name

    // What stands in an earlier one hides what stands in a later one.
    static void Open(std::vector<std::string> folders);
    // "board/Ball.json", as if it were in the folders; from a bundle or a test.
    static void Put(std::string file, std::string bytes);
    static void Remove(std::string_view path);  // what was put; references to its asset turn empty

    static bool Has(std::string_view path);
    static std::vector<std::string> List(std::string_view folder);    // paths of all files in it and below, sorted
    static bool ReadFile(std::string_view file, std::string& bytes);  // "tables/WaveConfig.csv"
    static Node Read(std::string_view path);                          // a JSON file

    static Asset* Load(const Node& path);  // empty, and reported, when there is none
    template <class T> static T* Get(std::string_view path) {
        return dynamic_cast<T*>(Load({.text = std::string(path), .file = "code"}));
    }
    // May be missing.
    template <class T> static T* Find(std::string_view path) { return Has(path) ? Get<T>(path) : nullptr; }
    template <class T> static std::vector<Ref<T>> All(std::string_view folder) {
        std::vector<Ref<T>> all;
        for (const std::string& path : List(folder))
            if (T* asset = Get<T>(path)) all.emplace_back(asset);
        return all;
    }

private:
    using Make = std::unique_ptr<Asset> (*)();
    static void Register(const Description& type);
    static void RegisterFiles(std::string_view ending, Make make);
};

template <std::derived_from<Asset> T>
void ReadValue(Ref<T>& value, const Node& node, Reading&) {
    if (node.text.empty()) {
        value = nullptr;
        return;
    }
    Asset* asset = Content::Load(node);
    if (!asset) return;
    value = dynamic_cast<T*>(asset);
    if (!value) Mistake(node, Text("'", node.text, "' is no ", TypeName<T>()));
}
template <std::derived_from<Asset> T>
void WriteValue(const Ref<T>& value, Node& node, const Writing& writing) {
    if (value) WriteValue(value->path, node, writing);
}
