#include "services/texts/Localization.h"
#include "platform/Device.h"
#include "services/texts/LocalizationIO.h"
#include "ui/Graphic.h"

namespace Ostrel::Distribution {

constexpr const char* English = "EN";

namespace {
struct Words : Singleton<Words> {
    Words() {
        LocalizationIO::Instance().sheetChanged.Add<&Words::Mount>(this);
        Mount();
        if (!set) {
            Log::Error("No valid Localization dataset could be load.");
            return;
        }
        const std::string code = LocalizationLanguageCode::SystemLanguageToLanguageCode(Device::Language());
        if (set->languages.contains(code)) languageCode = code;
        else Log::Error(code, " is not defined in the localization registry. Switching to English as default.");
    }
    void Mount() { set = LocalizationIO::Instance().SetupSheet(); }

    const std::string* Find(std::string_view key, const std::string& code) const {
        if (!set) return nullptr;
        auto language = set->languages.find(UpperCase(code));
        if (language == set->languages.end()) language = set->languages.find(UpperCase(set->codes[0]));
        const auto found = language->second.translations.find(LowerCase(std::string(key)));
        return found == language->second.translations.end() ? nullptr : &found->second;
    }

    std::optional<LocalizationSet> set;
    std::string languageCode = English, forcedLanguage;
    bool longestStringModeEnabled = false;
};

std::string_view TrimmedKey(std::string_view key) {
    key.remove_prefix(std::min(key.find_first_not_of(" \t\r\n"), key.size()));
    return key.substr(0, key.find_last_not_of(" \t\r\n") + 1);
}

int RoughWidth(std::string_view text) {
    int width = 0;
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        if (std::u32string_view(U"MWmw").find(character) != std::u32string_view::npos) width += 4;
        else width += std::u32string_view(U"Iil").find(character) != std::u32string_view::npos ? 1 : 2;
    }
    return width;
}
}

std::string Localization::GetTranslation(std::string_view key, std::string_view languageCode) {
    const Words& words = Words::Instance();
    key = TrimmedKey(key);
    const std::string* text = words.Find(key, languageCode.empty() ? LanguageCode() : std::string(languageCode));
    if (!text) {
        Log::Error("Key: <color=cyan>", key, "</color> doesn't exist.");
        return {};
    }
    if (!words.longestStringModeEnabled) return *text;

    std::string longest;
    for (const std::string& code : words.set->codes)
        if (const std::string& other = *words.Find(key, code); RoughWidth(other) > RoughWidth(longest)) longest = other;
    return longest;
}

bool Localization::KeyExist(std::string_view key) { return Words::Instance().Find(TrimmedKey(key), English); }

void Localization::SetLanguage(const std::string& code) {
    Words::Instance().languageCode = code;
    TranslateAll();
}

void Localization::SwitchLanguage(const std::string& code) {
    Words::Instance().forcedLanguage = code;
    ShowLongestTexts(false);
}

void Localization::ShowLongestTexts(bool isOn) {
    Words::Instance().longestStringModeEnabled = isOn;
    TranslateAll();
}

void Localization::TranslateAll() {
    Label::TranslateAll();
    languageChanged.Raise();
}

std::string Localization::LanguageCode() {
    const Words& words = Words::Instance();
    return words.forcedLanguage.empty() ? words.languageCode : words.forcedLanguage;
}

std::vector<std::string> Localization::LanguageCodes() {
    return IsValid() ? Words::Instance().set->codes : std::vector<std::string>{};
}

std::vector<std::string> Localization::TranslationKeys() {
    return IsValid() ? Words::Instance().set->keys : std::vector<std::string>{};
}

void Localization::UpdateRightToLeft(Label& label) {
    label.align = IsRightToLeftLanguage() ? Align::Right : Align::Left;
}

bool Localization::IsValid() { return Words::Instance().set.has_value(); }

std::string LocalizationLanguageCode::SystemLanguageToLanguageCode(std::string_view deviceLanguage) {
    const std::string code = UpperCase(std::string(deviceLanguage));
    if (code == "ZH-TW" || code == "ZH-HK" || code == "ZH-MO") return "ZH-TW";
    const std::string language = code.substr(0, code.find('-'));
    if (language == "ZH") return "ZH-CN";
    for (const char* known : {"AR", "FR", "DE", "HE", "ID", "IT", "JA", "KO", "PT", "RU", "ES", "TH"})
        if (language == known) return language;
    return English;
}

}
