#include "trial/check/ContentCheck.h"
#include "app/Game.h"
#include "render/Sprite.h"
#include "toolkit/screen/Buttons.h"
#include "trial/check/CardCheck.h"
#include "trial/check/ConfigCheck.h"
#include "trial/check/MentionCheck.h"
#include "trial/check/TextCheck.h"
#include "trial/check/TowerCheck.h"
#include "ui/Widgets.h"
#include <filesystem>
#include <set>

namespace {
// What files start from and are made of.
struct Usage {
    void Add(const Node& node) {
        if (node.name == "template") bases.insert(node.text);
        else words.insert(node.name);
        names.insert(node.text);
        if (node.name == "BulletKey") bullets.push_back(node);
        if (node.name == "EnemyEntity" && node.Find("UniqueKey")) enemies.push_back(*node.Find("UniqueKey"));
        if (node.name == "PoolInfoList" || node.name == "pools")
            for (const Node& pool : node.items) pools.insert(pool.name);
        for (const Node& item : node.items) Add(item);
    }
    std::set<std::string> bases, words, names, pools;
    std::vector<Node> bullets, enemies;
};

// What keeps a button, tab, switch, slider or field from answering a finger.
std::vector<const char*> WantsOf(const Selectable& control) {
    const auto* area = control.Get<TouchArea>();
    if (area && area->isSecret) return {};
    const auto* animation = control.Get<UIAnimation>();
    const auto* rectangle = control.Get<Rectangle>();
    // What covers a whole screen, to go on at a tap anywhere, is answered by what comes next.
    const bool isCover = rectangle && rectangle->Anchoring() == Anchor{{0, 0}, {1, 1}};
    const bool isLarge = rectangle && std::min(rectangle->Size().x, rectangle->Size().y) >= TouchArea::FingertipPixels;
    std::vector<const char*> wants;
    if (!animation || !animation->IsHeard()) wants.push_back("makes no sound when it is touched");
    if (!isCover && !control.body && !(animation && animation->Moves()))
        wants.push_back("doesn't move when it is touched");
    if (!isCover && !isLarge && !area) wants.push_back("is smaller than a fingertip");
    return wants;
}

void CheckTouches(const TemplateFile& file) {
    const std::string name = file.path + ".json";
    const auto controls = file.Sample().GetAllInChildren<Selectable>(false);
    for (const Selectable& control : Living(controls))
        for (const char* want : WantsOf(control))
            Mistake({.file = name.c_str(), .line = 1}, Text("'", control.Object().name, "' ", want));
}

// Nobody can go on without a file that holds nothing. Something else stands in for it, so that the others are checked.
void ReplaceEmptyFiles() {
    for (const std::string& path : Content::List("")) {
        const std::string file = path + ".json";
        std::string json;
        if (!Content::ReadFile(file, json) || !ParseJson(json, file).items.empty()) continue;
        Mistake({.file = file.c_str(), .line = 1}, "there is nothing in it");
        Content::Put(file, R"({"name": "empty"})");
    }
}

Usage CheckAssets() {
    Usage usage;
    std::vector<const TemplateFile*> templates;
    for (const std::string& path : Content::List("")) {
        if (path == "services/RemoteValues") continue;  // no asset
        Asset* asset = Content::Get<Asset>(path);
        if (const auto* file = dynamic_cast<TemplateFile*>(asset)) {
            CheckTouches(*file);
            templates.push_back(file);
        }
        if (const auto* sprite = dynamic_cast<Sprite*>(asset)) sprite->Read();
        usage.Add(Content::Read(path));
    }
    for (const TemplateFile* file : templates)
        if (!usage.bases.contains(file->path))
            file->ReportUnwired();  // others may leave fields for their heirs to wire
    // The template that every start makes.
    if (!Content::Has("Global")) Mistake({.file = "content"}, "there is no 'Global'");
    return usage;
}

// Building blocks that wait for a template to use them.
constexpr std::string_view spares[] = {"AlertTrackerUI",
                                       "ButtonHelper",
                                       "DamageTypeDatabase",
                                       "EZPoolManager",
                                       "ElectricBullet",
                                       "FindEnemyManager",
                                       "FrameRateSetter",
                                       "KTimerManager",
                                       "LookAtCamera",
                                       "LookAtTransform",
                                       "LookAtXZUI",
                                       "MolotovBullet",
                                       "PersistentFloatConnector",
                                       "ProcessedModulesController",
                                       "SelfDestructor",
                                       "ShaderTime",
                                       "ShowRandomObjectOnEnable",
                                       "UnitTestBrindo"};

std::string ReadAll(const std::string& folder) {
    std::string all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) all += ReadNamedFile(entry.path());
    return all;
}

std::set<std::string_view> WordsOf(std::string_view text) {
    std::set<std::string_view> words;
    const auto isPart = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; };
    for (auto start = text.begin(); start != text.end();) {
        start = std::find_if(start, text.end(), isPart);
        const auto end = std::find_if_not(start, text.end(), isPart);
        words.emplace(start, end);
        start = end;
    }
    return words;
}

// Finds components that no file has, no code adds or derives from, and no test tries.
void CheckComponents(const Usage& usage, const std::string& sourceFolder) {
    const std::string sources = ReadAll(sourceFolder), tests = ReadAll(sourceFolder + "/../tests");
    const std::set<std::string_view> tested = WordsOf(tests);
    for (const Description* type : Content::Types()) {
        const std::string_view name = type->name;
        if (!type->make || !dynamic_cast<Component*>(type->make().get())) continue;
        const bool isInCode = sources.find(Text("Add<", name, ">")) != std::string::npos ||
                              sources.find(Text("public ", name, " ")) != std::string::npos;
        const bool isUsed = isInCode || tested.contains(name) || usage.words.contains(std::string(name));
        const bool isSpare = std::ranges::count(spares, name) > 0;
        if (isUsed == isSpare)
            Mistake({.file = "src"}, Text(name, isUsed ? " is used, so it is no spare" : " is used by nothing"));
    }
}

// Finds files that nobody can ask for: neither they are named anywhere, nor is the folder from which one is chosen.
void CheckFiles(const Usage& usage, const std::string& sourceFolder) {
    const std::string code = ReadAll(sourceFolder) + ReadAll(sourceFolder + "/../tests");
    const std::string tables = ReadAll(sourceFolder + "/../content/config");
    const auto isInCode = [&code](std::string_view start) { return code.find(Text('"', start)) != std::string::npos; };
    for (const std::string& path : Content::List("")) {
        const std::string file = path + ".json", folder = path.substr(0, path.rfind('/'));
        if (!std::filesystem::exists(Text(sourceFolder, "/../content/", file))) continue;
        const bool isNamed = usage.bases.contains(path) || usage.names.contains(path) || isInCode(path) ||
                             tables.find(path) != std::string::npos;
        const bool isChosen = usage.names.contains(folder) || isInCode(folder + '"') || isInCode(folder + "/\"");
        if (!isNamed && !isChosen) Mistake({.file = file.c_str(), .line = 1}, "nothing names this file");
    }
}
}

std::vector<std::string> CheckContent(const std::string& sourceFolder) {
    Mistakes found;
    Log::Capture log;  // some are told by the game's own code as it reads
    World world;
    ReplaceEmptyFiles();
    const MentionCheck mentions;
    const Usage usage = CheckAssets();
    CheckConfig();
    CheckTowers();
    CheckCards();
    for (const Node& bullet : usage.bullets)
        if (!usage.pools.contains(bullet.text)) Mistake(bullet, Text("no pool has the bullets '", bullet.text, "'"));
    for (const Node& enemy : usage.enemies)
        if (!usage.pools.contains(enemy.text)) Mistake(enemy, Text("no pool has the enemies '", enemy.text, "'"));
    mentions.Report();
    const TextCheck texts;
    if (!sourceFolder.empty()) {
        texts.CheckSources(sourceFolder);
        CheckComponents(usage, sourceFolder);
        CheckFiles(usage, sourceFolder);
    }

    std::vector<std::string> mistakes = std::move(found.all);
    for (size_t i = 0; i < log.lines.size(); ++i)
        if (log.levels[i] == Log::Level::Error) mistakes.push_back(log.lines[i]);
    std::ranges::sort(mistakes);  // a template's are found again wherever it is placed
    mistakes.erase(std::ranges::unique(mistakes).begin(), mistakes.end());
    return mistakes;
}
