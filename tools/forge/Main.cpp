// forge CONTENT OUTPUT [--pieces]: makes the pictures that each pictures.jsonc below CONTENT describes, as PNG files in
// the same folders below OUTPUT. With --pieces it shows the numbers of each icon's pieces and gaps instead.
#include "../Jobs.h"
#include "Drawing.h"
#include "Icon.h"
#include "base/Log.h"
#include <malloc.h>

namespace {
// The jobs keep the recipe long after this call, inside closures that get copied, so it sits in a
// shared pointer that each copy holds on to.
template <class Recipe>
std::shared_ptr<Recipe> Read(const Node& entry) {
    const auto recipe = std::make_shared<Recipe>();
    Reading reading;
    ReadValue(*recipe, entry, reading);
    return recipe;
}

// The job's source is the printed entry followed by the text of the SVG file, so a change in
// either one changes it.
Job IconJob(const Node& entry, const std::string& folder, const std::string& content, bool showsPieces) {
    const auto recipe = Read<IconRecipe>(entry);
    const std::string svg = Text(content, "/icons/", recipe->icon, ".svg");
    return {entry, Text(folder, "/", entry.name, ".png"), Text(Printed(entry), ReadFile(svg)),
            [=](const std::string& file) { SavePng((showsPieces ? ShowPieces : Forge)(*recipe, svg), file); }};
}

// A drawing is made again when an icon in it changes.
std::string SourceOf(const Node& entry, const Drawing& drawing, const std::vector<Job>& icons,
                     const std::string& output) {
    std::string source = Printed(entry);
    // A picture that no icon job writes adds nothing here. The names are compared as whole paths
    // below the output folder, since that is how the icon jobs hold them.
    const auto add = [&](const std::string& picture) {
        for (const Job& icon : icons)
            if (icon.file == Text(output, "/", picture, ".png")) source += icon.source;
    };
    for (const Drawing::Plant& plant : drawing.plants) add(plant.picture);
    for (const Layer& layer : drawing.layers) add(layer.picture);
    return source;
}

void AddDrawings(std::vector<Job>& jobs, const Node& entry, const std::string& folder, const std::vector<Job>& icons,
                 const std::string& output) {
    const auto drawing = Read<Drawing>(entry);
    const std::string source = SourceOf(entry, *drawing, icons, output);
    // Makes one job per variant, with the same source for each: an entry "tree" with a variant
    // "red" becomes tree-red.png. Without variants there is a single tree.png, drawn from a
    // default Variant.
    const auto add = [&](const std::string& ending, const Drawing::Variant& variant) {
        jobs.push_back({entry, Text(folder, "/", entry.name, ending, ".png"), source,
                        [=](const std::string& file) { SavePng(Draw(*drawing, variant, output), file); }});
    };
    for (const auto& [name, variant] : drawing->variants) add("-" + name, variant);
    if (drawing->variants.empty()) add("", {});
}
}

int main(int count, char** arguments) {
    // Large blocks then come from the heap as well, where the threshold below applies. Blocks that
    // malloc maps on their own would go back to the system at each free.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);  // large pictures come and go: keep their memory
    if (count < 3) {
        Log::Error("usage: forge CONTENT OUTPUT [--pieces]");
        return 2;
    }
    const std::string content = arguments[1], output = arguments[2];
    Mistakes mistakes;
    std::vector<Job> icons, drawings;
    EachEntry(content, output, "pictures.jsonc", [&](const Node& entry, const std::string& folder) {
        if (entry.Find("icon")) icons.push_back(IconJob(entry, folder, content, count > 3));
    });
    // A second walk, because SourceOf searches the list of icon jobs: a drawing may come before
    // its icon in the first walk, and the icon's source would then be left out of the drawing's.
    EachEntry(content, output, "pictures.jsonc", [&](const Node& entry, const std::string& folder) {
        if (!entry.Find("icon")) AddDrawings(drawings, entry, folder, icons, output);
    });
    if (!ReportAll(mistakes)) return 1;
    return MakeAll(output + "/.forged", {icons, drawings}) ? 0 : 1;
}
