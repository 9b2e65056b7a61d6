/*
 * Reads every listed asset within a fresh world, so that the reading itself brings mistakes to
 * light. They come by two ways, through Mistake and through errors in the captured log.
 * CheckContent joins both, drops repeats and lets ApplyAwaited have the last word.
 */
#include "app/ContentCheck.h"
#include "assets/Template.h"
#include "base/Log.h"
#include "config/ConfigCheck.h"
#include "render/Sprite.h"
#include "scene/World.h"
#include <algorithm>
#include <set>
#include <sstream>

constexpr const char* Awaited = "config/awaited.txt";

namespace {
using Keys = std::set<std::string, std::less<>>;

Keys TextKeys() {
    Keys keys;
    std::string csv;
    Content::ReadFile("texts/en.csv", csv);
    for (const Node& row : ParseCsv(csv, "texts/en.csv").items)
        if (const Node* key = row.Find("key"); key && !keys.insert(key->text).second)
            Mistake(row, Text("there is a text '", key->text, "' already"));
    return keys;
}

// Goes down the whole tree; an empty textKey passes without a complaint.
void CheckTexts(const Node& node, const Keys& keys) {
    if (node.name == "textKey" && !node.text.empty() && !keys.contains(node.text))
        Mistake(node, Text("there is no text '", node.text, "'"));
    for (const Node& item : node.items) CheckTexts(item, keys);
}

void CheckAssets() {
    const Keys keys = TextKeys();
    for (const std::string& path : Content::List("")) {
        Asset* asset = Content::Get<Asset>(path);
        // The results are dropped: these calls matter for what they complain of on the way.
        if (const auto* file = dynamic_cast<TemplateFile*>(asset)) file->Sample();
        if (const auto* sprite = dynamic_cast<Sprite*>(asset)) sprite->Read();
        CheckTexts(Content::Read(path), keys);
    }
    // The template that every start makes.
    if (!Content::Has("Global")) Mistake({.file = "content"}, "there is no 'Global'");
}

// What is awaited is no mistake, but what is awaited in vain is one.
void ApplyAwaited(std::vector<std::string>& mistakes) {
    std::string text, name;
    Content::ReadFile(Awaited, text);
    std::istringstream lines(text);
    std::vector<std::string> arrived;
    for (int line = 1; std::getline(lines, name); ++line) {
        // The quotation marks belong to the match: an awaited 'Ball' leaves a mistake about
        // 'BallRed' standing.
        std::erase_if(mistakes, [quoted = Text("'", name, "'")](const std::string& mistake) {
            return mistake.find(quoted) != std::string::npos;
        });
        if (Content::Has(name) || Content::FindType(name))
            arrived.push_back(Text(Awaited, ":", line, ": '", name, "' is there, so take it off this list"));
    }
    // Added after the loop, as a name that stands twice in the list would erase its own complaint.
    mistakes.insert(mistakes.end(), arrived.begin(), arrived.end());
}
}

std::vector<std::string> CheckContent() {
    // Both collectors stand before the world is made, so they hear what its making reports too.
    Mistakes found;
    Log::Capture log;  // some are told by the game's own code as it reads
    World world;
    CheckAssets();
    CheckConfig();

    std::vector<std::string> mistakes = std::move(found.all);
    for (size_t i = 0; i < log.lines.size(); ++i)
        if (log.levels[i] == Log::Level::Error) mistakes.push_back(log.lines[i]);
    std::ranges::sort(mistakes);  // a template's are found again wherever it is placed
    mistakes.erase(std::ranges::unique(mistakes).begin(), mistakes.end());
    ApplyAwaited(mistakes);
    return mistakes;
}
