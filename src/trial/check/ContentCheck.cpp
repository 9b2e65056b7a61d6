#include "trial/check/ContentCheck.h"
#include "trial/check/TextCheck.h"
#include "assets/Template.h"
#include "base/Log.h"
#include "trial/check/ConfigCheck.h"
#include "render/Sprite.h"
#include "scene/World.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Buttons.h"
#include "ui/Widgets.h"
#include <algorithm>
#include <set>

namespace {
// Templates that others start from may leave fields for those to wire.
void AddBases(const Node& node, std::set<std::string>& bases) {
    if (node.name == "template") bases.insert(node.text);
    for (const Node& item : node.items) AddBases(item, bases);
}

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

void CheckAssets(const TextCheck& texts) {
    std::set<std::string> bases;
    std::vector<const TemplateFile*> templates;
    for (const std::string& path : Content::List("")) {
        Asset* asset = Content::Get<Asset>(path);
        if (const auto* file = dynamic_cast<TemplateFile*>(asset)) {
            CheckTouches(*file);
            templates.push_back(file);
        }
        if (const auto* sprite = dynamic_cast<Sprite*>(asset)) sprite->Read();
        const Node tree = Content::Read(path);
        texts.CheckFile(tree);
        AddBases(tree, bases);
    }
    for (const TemplateFile* file : templates)
        if (!bases.contains(file->path)) file->ReportUnwired();
    // The template that every start makes.
    if (!Content::Has("Global")) Mistake({.file = "content"}, "there is no 'Global'");
}
}

std::vector<std::string> CheckContent(const std::string& sourceFolder) {
    Mistakes found;
    Log::Capture log;  // some are told by the game's own code as it reads
    World world;
    const TextCheck texts;
    TextName::onRead = [&](const Node& node) { texts.CheckName(node); };
    CheckAssets(texts);
    if (!sourceFolder.empty()) texts.CheckSources(sourceFolder);
    CheckConfig();

    std::vector<std::string> mistakes = std::move(found.all);
    for (size_t i = 0; i < log.lines.size(); ++i)
        if (log.levels[i] == Log::Level::Error) mistakes.push_back(log.lines[i]);
    std::ranges::sort(mistakes);  // a template's are found again wherever it is placed
    mistakes.erase(std::ranges::unique(mistakes).begin(), mistakes.end());
    return mistakes;
}
