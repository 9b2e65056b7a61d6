#pragma once
#include "base/Node.h"

// Finds texts that are named but not there, and translations that don't match their English. All are mistakes.
class TextCheck {
public:
    TextCheck();                                         // reads and compares the files in content/texts
    void CheckFile(const Node& node) const;              // its fields "textKey" and "sentenceKey"
    void CheckSources(const std::string& folder) const;  // what stands in Translated(...) and TextKey(...)
    void CheckCode(std::string_view code, const std::string& file) const;

private:
    void CheckLanguage(const std::vector<std::string>& files, bool isEnglish);
    bool Has(std::string_view key) const;

    std::map<std::string, std::string, std::less<>> _english;  // by key, in small letters
};
