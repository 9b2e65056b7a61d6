#pragma once
#include "base/Node.h"

// Finds texts that code names but nobody wrote, and translations that lack a key, a placeholder or a tag of their
// English, or have one more. All are mistakes.
class TextCheck {
public:
    TextCheck();                                         // reads and compares the files in content/texts
    void CheckSources(const std::string& folder) const;  // what stands in Translated(...) and TextKey(...)
    void CheckCode(std::string_view code, const std::string& file) const;

private:
    using Language = std::map<std::string, Node, std::less<>>;  // its rows by their keys, in small letters
    static Language ReadLanguage(const std::vector<std::string>& files);
    void CheckTranslation(const Language& language, const std::string& folder) const;
    bool Has(std::string_view key) const;

    Language _english;
};
