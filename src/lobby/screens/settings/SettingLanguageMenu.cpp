#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "core/SceneLoader.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "services/texts/Localization.h"
#include "store/Preferences.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

// By LocalizedLanguage.
constexpr const char* MenuCodes[]{"EN", "KO", "FR", "DE", "RU", "PT", "", "ZH-CN", "ZH-TW", "JA", "ID", "ES", "IT"};

void UILanguageItem::Describe(Description& item) {
    item.Fields<&UILanguageItem::LanguageType>();
    item.Required<&UILanguageItem::button, &UILanguageItem::_activeBG>();
}

void UILanguageItem::SetActiveState(bool isActive) {
    _activeBG->SetActive(isActive);
    if (!isActive) return;
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.1f, 0.1f, 0}, 0.3f).InRealTime();
}

void SettingLanguageMenu::Describe(Description& menu) {
    menu.Required<&SettingLanguageMenu::_popup, &SettingLanguageMenu::_scrollRect>();
    menu.Operations<&SettingLanguageMenu::Hide>();
}

std::string SettingLanguageMenu::CodeOf(LocalizedLanguage language) {
    const auto index = static_cast<size_t>(language);
    return index < std::size(MenuCodes) ? MenuCodes[index] : "";
}

void SettingLanguageMenu::Choose(const std::string& code) {
    const auto found = std::ranges::find(MenuCodes, code);
    Preferences::SetInt(_languageKey, found == std::end(MenuCodes) ? 0 : static_cast<int>(found - MenuCodes));
}

void SettingLanguageMenu::ApplyChoice() {
    StudioHelper::SetLanguage(CodeOf(static_cast<LocalizedLanguage>(Preferences::GetInt(_languageKey))));
}

void SettingLanguageMenu::OnStart() {
    Load();
    const std::vector<std::string> offered = Ostrel::Distribution::Localization::LanguageCodes();
    _uiLanguageItemList = Object().GetAllInChildren<UILanguageItem>(false);
    for (UILanguageItem& item : Living(_uiLanguageItemList)) {
        item.Object().SetActive(std::ranges::count(offered, CodeOf(item.LanguageType)) > 0);
        item.button->OnClickEvent.Add<&SettingLanguageMenu::OnLanguageSelect>(this, item.LanguageType);
    }
}

void SettingLanguageMenu::Load() { SwitchLanguage(static_cast<LocalizedLanguage>(Preferences::GetInt(_languageKey))); }

void SettingLanguageMenu::SwitchLanguage(LocalizedLanguage language) {
    _currentLanguageType = language;
    Preferences::SetInt(_languageKey, static_cast<int>(language));
    StudioHelper::SetLanguage(CodeOf(language));
}

void SettingLanguageMenu::Show() {
    _popup->Show();
    RebuildLayout(_scrollRect->Object());
    Tween::Change(*_scrollRect, 0.4f, [this](float share) { _scrollRect->SetPosition({0, share}); }).InRealTime();
    Highlight(_currentLanguageType);
}

void SettingLanguageMenu::OnLanguageSelect(LocalizedLanguage language) {
    _choice = language;
    Highlight(language);
}

void SettingLanguageMenu::Highlight(LocalizedLanguage language) {
    for (UILanguageItem& item : Living(_uiLanguageItemList)) item.SetActiveState(item.LanguageType == language);
}

void SettingLanguageMenu::Hide() {
    _popup->Hide();
    if (!_choice) return;
    SwitchLanguage(*std::exchange(_choice, std::nullopt));
    if (SettingMenu* menu = SettingMenu::Instance()) menu->Hide();
    if (SceneLoader* loader = SceneLoader::Instance()) loader->Initialize();
}
