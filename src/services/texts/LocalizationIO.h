#pragma once
#include "core/Singletons.h"
#include <unordered_map>

namespace Ostrel::Distribution {

struct LocalizationRow {
    std::string key;
    std::vector<std::string> translations;  // one for each language of the sheet
};

struct LocalizationSheet {
    // From <folder>/<language>/<feature>.csv. English comes first, and stands in for what another language lacks.
    static LocalizationSheet Read(const std::string& folder);

    std::string name;
    std::vector<std::string> languageCodes;  // "EN", "ZH-CN"
    std::vector<LocalizationRow> translationRows;
};

struct LocalizationData {
    int selectedSheetIndex = -1;
    std::vector<LocalizationSheet> sheetVersions;
};

struct LanguageRegistry {
    std::unordered_map<std::string, std::string> translations;  // by key, in small letters
};

struct LocalizationSet {
    std::vector<std::string> codes, keys;               // in the order of the sheet
    std::map<std::string, LanguageRegistry> languages;  // by code
};

// Holds "LocData", all the words of the game, which is put together from the files in content/texts.
class LocalizationIO : public Singleton<LocalizationIO> {
public:
    LocalizationIO();
    bool HasData() const { return !Data.sheetVersions.empty(); }
    const LocalizationSheet* Sheet() const;  // the selected one
    std::optional<LocalizationSet> SetupSheet() const;
    void SelectSheet(int index);
    int SheetIndexOf(std::string_view name) const;  // -1 for none
    std::vector<std::string> GetSheetNames() const;

    LocalizationData Data;
    Event<> sheetChanged;
};

}
