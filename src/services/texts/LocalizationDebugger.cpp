#include "services/texts/LocalizationDebugger.h"
#include "input/Pointer.h"
#include "platform/Device.h"
#include "services/texts/Localization.h"
#include "ui/Widgets.h"

namespace Ostrel::Distribution {

void LocalizationDebugger::OnWake() { SetEnabled(Device::IsDeveloperBuild()); }

void LocalizationDebugger::OnFrame() {
    if (InputField::IsAnySelected()) return;
    if (Keyboard::WentDown('o')) Localization::ShowLongestTexts(true);
    if (!Keyboard::WentDown('l')) return;
    const auto codes = Localization::LanguageCodes();
    if (!codes.empty()) Localization::SwitchLanguage(codes[_nextLanguage++ % codes.size()]);
}

}
