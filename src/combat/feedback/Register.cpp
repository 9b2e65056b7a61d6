#include "assets/Content.h"
#include "combat/feedback/DPIManager.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/PopText.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "core/DeveloperCommand.h"

static void HideDamagePointIndicator() {
    if (DPIManager* numbers = DPIManager::Instance()) numbers->ShowNumerber = false;
}

void RegisterFeedback() {
    DeveloperCommand::Register({{"", "HideDamagePointIndicator", HideDamagePointIndicator}});
    Content::Register<DamagePointIndicator>();
    Content::Register<DPIManager>();
    Content::Register<PopText>();
    Content::Register<PopTextInvoker>();
    Content::Register<PopTextManager>();
    Content::Register<ProgressionBar2D>();
}
