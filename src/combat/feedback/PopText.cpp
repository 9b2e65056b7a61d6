#include "combat/feedback/PopText.h"
#include "base/Numbers.h"
#include "render/Camera.h"
#include "toolkit/EZMath.h"
#include "toolkit/EzPool.h"
#include "ui/Graphic.h"

void PopText::Describe(Description& popText) {
    popText
        .Fields<&PopText::textUI, &PopText::ezPoolObject, &PopText::text, &PopText::worldPosition, &PopText::startColor,
                &PopText::fontSize, &PopText::duration, &PopText::popEase, &PopText::flyEase>();
}

void PopText::Show() {
    const Camera* camera = PopTextManager::MainCamera();
    if (!camera) return ezPoolObject->ReturnToPool();
    const Vector place = Canvas::FromScreen(Object(), camera->ToScreen(worldPosition));
    const Vector upPosition{0, ScreenSize.y / 20, 0};
    Object().SetWorldPosition(place);
    Object().scale = {0.2f, 0.2f, 1};
    textUI->text = text;
    textUI->colour = startColor;
    textUI->style.size = fontSize;

    Sequence(*this)
        .Append(Tween::Move(Object(), place + upPosition, duration).Along(flyEase))
        .Join(Tween::To<&Label::colour>(*textUI, startColor.WithAlpha(0), duration).Along(InQuad))
        .Join(Tween::Scale(Object(), {1, 1, 1}, 0.3f * duration).Along(popEase))
        .Call(ezPoolObject, [this] { ezPoolObject->ReturnToPool(); });
}

void PopTextManager::Describe(Description& manager) {
    manager.Fields<&PopTextManager::canvasGroup, &PopTextManager::textPool>();
}

Camera* PopTextManager::MainCamera() { return Camera::Main(); }

void PopTextManager::ShowText(std::string text, Curve popEase, Curve flyEase, Vector worldPosition, Colour startColor,
                              float fontSize, float duration) {
    PopTextManager* manager = Instance();
    PopText* popText = manager ? manager->textPool->GetPoolObject<PopText>(&manager->Object()) : nullptr;
    if (!popText) return;
    popText->Object().SetActive(true);
    popText->text = std::move(text);
    popText->popEase = popEase;
    popText->flyEase = flyEase;
    popText->worldPosition = worldPosition;
    popText->startColor = startColor;
    popText->fontSize = fontSize;
    popText->duration = duration;
    popText->Show();
}

void PopTextManager::SetVisibility(bool state) { canvasGroup->alpha = state ? 1 : 0; }

void PopTextInvoker::Describe(Description& invoker) {
    invoker.Fields<&PopTextInvoker::prefix, &PopTextInvoker::message, &PopTextInvoker::suffix,
                   &PopTextInvoker::numberPrecision, &PopTextInvoker::worldPositionTarget,
                   &PopTextInvoker::positionOffset, &PopTextInvoker::worldPositionScatter, &PopTextInvoker::startColor,
                   &PopTextInvoker::fontSize, &PopTextInvoker::duration>();
}

void PopTextInvoker::ShowPopText(std::string message) {
    if (!IsRunning()) return;
    const Vector place =
        VectorUtils::Scattered(worldPositionTarget->WorldPosition() + positionOffset, worldPositionScatter);
    PopTextManager::ShowText(prefix + message + suffix, OutBack, InQuad, place, startColor, fontSize, duration);
}

void PopTextInvoker::ShowPopText(float number) { ShowPopText(FormatNumber(number, Text("F", numberPrecision))); }
