#include "services/texts/LocalizationIO.h"

// A row of a file is one line, so a text writes \n where it breaks.
static std::string WithLineBreaks(std::string text) {
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos;) text.replace(at, 2, "\n");
    return text;
}

namespace Ostrel::Distribution {

// "texts/de/shop" is German.
static std::string LanguageOf(std::string_view path) {
    const auto names = Split(path, '/');
    return UpperCase(std::string(names[names.size() - 2]));
}

LocalizationSheet LocalizationSheet::Read(const std::string& folder) {
    LocalizationSheet sheet{.name = "LocData"};
    std::vector<std::string> files = Content::List(folder);
    std::ranges::sort(files, {}, [](const std::string& path) { return std::pair(LanguageOf(path) != "EN", path); });
    std::unordered_map<std::string, size_t> places;
    for (const std::string& path : files) {
        if (sheet.languageCodes.empty() || sheet.languageCodes.back() != LanguageOf(path)) {
            sheet.languageCodes.push_back(LanguageOf(path));
            for (LocalizationRow& row : sheet.translationRows) row.translations.push_back(row.translations[0]);
        }
        std::string csv;
        Content::ReadFile(path + ".csv", csv);
        for (const Node& line : ParseCsv(csv, path + ".csv").items) {
            if (line.items.size() != 2) continue;
            const std::string &key = line.items[0].text, text = WithLineBreaks(line.items[1].text);
            if (const auto known = places.find(key); known != places.end()) {
                if (!text.empty()) sheet.translationRows[known->second].translations.back() = text;
            } else if (sheet.languageCodes.size() == 1) {
                places[key] = sheet.translationRows.size();
                sheet.translationRows.push_back({key, {text}});
            }
        }
    }
    return sheet;
}

LocalizationIO::LocalizationIO() {
    LocalizationSheet sheet = LocalizationSheet::Read("texts");
    if (sheet.translationRows.empty()) return;
    Data.sheetVersions.push_back(std::move(sheet));
    Data.selectedSheetIndex = 0;
}

const LocalizationSheet* LocalizationIO::Sheet() const {
    if (!HasData() || Data.selectedSheetIndex < 0) return nullptr;
    return &Data.sheetVersions[std::min(static_cast<size_t>(Data.selectedSheetIndex), Data.sheetVersions.size() - 1)];
}

std::optional<LocalizationSet> LocalizationIO::SetupSheet() const {
    const LocalizationSheet* sheet = Sheet();
    if (!sheet) return std::nullopt;
    LocalizationSet set{.codes = sheet->languageCodes};
    for (const LocalizationRow& row : sheet->translationRows) set.keys.push_back(row.key);
    for (size_t column = 0; column < set.codes.size(); ++column) {
        auto& translations = set.languages[UpperCase(set.codes[column])].translations;
        for (const LocalizationRow& row : sheet->translationRows)
            translations.emplace(LowerCase(row.key), row.translations[column]);
    }
    return set;
}

void LocalizationIO::SelectSheet(int index) {
    if (index >= std::ssize(Data.sheetVersions)) return;
    Data.selectedSheetIndex = index;
    sheetChanged.Raise();
}

int LocalizationIO::SheetIndexOf(std::string_view name) const {
    const auto found = std::ranges::find(Data.sheetVersions, name, &LocalizationSheet::name);
    return found == Data.sheetVersions.end() ? -1 : static_cast<int>(found - Data.sheetVersions.begin());
}

std::vector<std::string> LocalizationIO::GetSheetNames() const {
    std::vector<std::string> names;
    for (const LocalizationSheet& sheet : Data.sheetVersions) names.push_back(sheet.name);
    return names;
}

}
