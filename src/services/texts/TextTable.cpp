#include "services/texts/TextTable.h"
#include "assets/Content.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Graphic.h"
#include <unordered_map>

static void Answer(std::string_view key, std::string& text) { text = TextTable::Find(key); }

void TextTable::Open() {
    StudioHelper::RequestLocalizationText.Remove<&Answer>();
    StudioHelper::RequestLocalizationText.Add<&Answer>();
    Label::translate = StudioHelper::GetTranslation;
}

std::string TextTable::Find(std::string_view key) {
    static const std::unordered_map<std::string, std::string> texts = [] {
        std::unordered_map<std::string, std::string> read;
        if (const auto* file = Content::Get<TextAsset>("texts/en"))
            for (const Node& row : ParseCsv(file->text, "texts/en.csv").items)
                if (row.items.size() == 2) read[row.items[0].text] = row.items[1].text;
        return read;
    }();
    const auto found = texts.find(std::string(key));
    return found == texts.end() ? "" : found->second;
}
