#include "render/Letter.h"
#include "services/texts/Localization.h"
#include "services/texts/LocalizationDebugger.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Graphic.h"

using Ostrel::Distribution::Localization;

static void AnswerText(std::string_view key, std::string& text) { text = Localization::GetTranslation(key); }
static void AnswerKeys(std::vector<std::string>& keys) { keys = Localization::TranslationKeys(); }

// The loading screen has its texts before any service is up, so they are answered from the very start.
void RegisterTexts() {
    Content::Register<Ostrel::Distribution::LocalizationDebugger>();
    StudioHelper::RequestLocalizationText.RemoveAll();
    StudioHelper::RequestTranslationKeys.RemoveAll();
    StudioHelper::RequestSetLanguage.RemoveAll();
    StudioHelper::RequestLocalizationText.Add<&AnswerText>();
    StudioHelper::RequestTranslationKeys.Add<&AnswerKeys>();
    StudioHelper::RequestSetLanguage.Add<&Localization::SetLanguage>();
    Label::translate = StudioHelper::GetTranslation;
    Letter::language = [] { return World::IsPlaying() ? Localization::LanguageCode() : ""; };
}
