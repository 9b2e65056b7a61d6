#pragma once
#include "scene/SceneObject.h"

// The preferences hold the numbers.
enum class LocalizedLanguage {
    English,
    Korean,
    French,
    German,
    Russian,
    Portuguese,
    Turkish,
    Chinese_Simplified,
    Chinese_Traditional,
    Japanese,
    BahasaIndonesia,
    Spanish,
    Italian
};

// A row of the language menu.
class UILanguageItem : public Component {
public:
    static void Describe(Description& item);
    void SetActiveState(bool isActive);

    LocalizedLanguage LanguageType = LocalizedLanguage::English;
    Ref<class Button> button;

private:
    Ref<SceneObject> _activeBG;
};

// The page of the settings that lists the languages which the game has texts for. A choice takes effect when the page
// is left: the scene is built again in that language.
class SettingLanguageMenu : public Component {
public:
    static void Describe(Description& menu);
    static std::string CodeOf(LocalizedLanguage language);  // empty for one that has none
    static void Choose(const std::string& code);            // without the menu; an unknown one is English
    static void ApplyChoice();  // English until there is one; for the loading screen, which comes before the menu
    static constexpr const char* _languageKey = "zq_language";

    void Load();
    void SwitchLanguage(LocalizedLanguage language);
    void Show();
    void Hide();

private:
    void OnStart() override;
    void OnLanguageSelect(LocalizedLanguage language);
    void Highlight(LocalizedLanguage language);

    Ref<class Popup> _popup;
    Ref<class ScrollView> _scrollRect;
    std::vector<Ref<UILanguageItem>> _uiLanguageItemList;
    LocalizedLanguage _currentLanguageType = LocalizedLanguage::English;
    std::optional<LocalizedLanguage> _choice;  // since the page was opened
};
