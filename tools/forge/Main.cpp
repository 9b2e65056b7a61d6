// forge CONTENT OUTPUT [--pieces]: makes the pictures that each pictures.jsonc below CONTENT describes, as PNG files in the
// same folders below OUTPUT. With --pieces it shows the numbers of each icon's pieces and gaps instead.
#include "../Jobs.h"
#include "Drawing.h"
#include "Icon.h"
#include "base/Log.h"
#include <malloc.h>

static Job IconJob(const Node& entry, const std::string& folder, const std::string& content, bool showsPieces) {
    IconRecipe recipe;
    Reading reading;
    ReadValue(recipe, entry, reading);
    return {entry, Text(folder, "/", entry.name, ".png"), [=](const std::string& file) {
                SavePng((showsPieces ? ShowPieces : Forge)(recipe, Text(content, "/icons/", recipe.icon, ".svg")), file);
            }};
}

static void AddDrawings(std::vector<Job>& jobs, const Node& entry, const std::string& folder, const std::string& output) {
    const auto drawing = std::make_shared<Drawing>();
    Reading reading;
    ReadValue(*drawing, entry, reading);
    const auto add = [&](const std::string& ending, const Drawing::Variant& variant) {
        jobs.push_back({entry, Text(folder, "/", entry.name, ending, ".png"), [=](const std::string& file) { SavePng(Draw(*drawing, variant, output), file); }});
    };
    for (const auto& [name, variant] : drawing->variants) add("-" + name, variant);
    if (drawing->variants.empty()) add("", {});
}

int main(int count, char** arguments) {
    mallopt(M_MMAP_MAX, 0), mallopt(M_TRIM_THRESHOLD, 1 << 30);    // large pictures come and go: keep their memory
    if (count < 3) return Log::Error("usage: forge CONTENT OUTPUT [--pieces]"), 2;
    const std::string content = arguments[1], output = arguments[2];
    Mistakes mistakes;
    std::vector<Job> icons, drawings;    // drawings may hold finished icons
    EachEntry(content, output, "pictures.jsonc", [&](const Node& entry, const std::string& folder) {
        if (entry.Find("icon")) icons.push_back(IconJob(entry, folder, content, count > 3));
        else AddDrawings(drawings, entry, folder, output);
    });
    if (!ReportAll(mistakes) || !RunAll(icons) || !RunAll(drawings)) return 1;
    icons.insert(icons.end(), drawings.begin(), drawings.end());
    RemoveOthers(output, ".png", icons);
}
