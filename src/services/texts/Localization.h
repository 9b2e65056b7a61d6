#pragma once

class Label;

namespace Ostrel::Distribution {

// The words of the game in the player's language. Features ask by Translated(), labels by their textKey.
struct Localization {
    // Neither blanks around a key nor its case count. An unknown one is logged and has no text; a language that the
    // game lacks is English.
    static std::string GetTranslation(std::string_view key, std::string_view languageCode = {});
    static bool KeyExist(std::string_view key);

    static void SetLanguage(const std::string& code);
    static void SwitchLanguage(const std::string& code);  // for trying one out: it holds over every choice
    static void ShowLongestTexts(bool isOn);              // of all languages, to see whether they fit
    static void TranslateAll();
    static std::string LanguageCode();
    static std::vector<std::string> LanguageCodes();
    static std::vector<std::string> TranslationKeys();
    static bool IsValid();  // there are texts
    static bool IsRightToLeftLanguage() { return LanguageCode() == "HE"; }
    static void UpdateRightToLeft(Label& label);  // its lines begin at the side from which the language is read

    static inline Event<> languageChanged;  // for texts that code puts together
};

struct LocalizationLanguageCode {
    static std::string SystemLanguageToLanguageCode(std::string_view deviceLanguage);  // "pt-BR" is "PT"
};

}
