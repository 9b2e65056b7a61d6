#include "lobby/ui/ToastNotification.h"
#include "toolkit/EzPool.h"
#include "ui/Graphic.h"
#include "ui/Layout.h"

constexpr float LongestLine = 860, Height = 86, HeightOfMoreLines = 132;

void ToastNotification::Describe(Description& toast) {
    toast.Required<&ToastNotification::CanvasGroup, &ToastNotification::_rectTransform, &ToastNotification::_text,
                   &ToastNotification::_chip, &ToastNotification::_ezPoolObject>();
    toast.Fields<&ToastNotification::_startYPosition, &ToastNotification::_endYPosition>();
}

// A line that would leave the screen becomes two.
void ToastNotification::Write(std::string text) {
    _text->text = std::move(text);
    _text->breaksLines = false;
    const bool isLong = _text->WantedSize().x > LongestLine;
    _text->breaksLines = isLong;
    _text->GetOrAdd<LayoutElement>().preferredSize.x = isLong ? LongestLine : -1;
    _chip->SetSize({_chip->Size().x, isLong ? HeightOfMoreLines : Height});
}

Tween ToastNotification::Show(std::string text, float stayDuration, Callback<> onComplete) {
    sequence.Complete();
    Write(std::move(text));
    Object().scale = {0, 0, 1};
    _rectTransform->SetPlace({-10, _startYPosition - 70});
    CanvasGroup->alpha = 0;
    Object().SetActive(true);

    const auto moveTo = [this](float y, float seconds) {
        return Tween::To<&Rectangle::Place, &Rectangle::SetPlace>(*_rectTransform, Vector{-10, y}, seconds);
    };
    sequence = Sequence(*this)
                   .Append(Tween::To<&CanvasGroup::alpha>(*CanvasGroup, 1, 0.2f))
                   .Join(Tween::Scale(Object(), {1.1f, 1.1f, 1}, 0.35f).Along(OutBack.By(4)))
                   .Join(moveTo(_startYPosition, 0.3f))
                   .Wait(stayDuration)
                   .Append(Tween::To<&CanvasGroup::alpha>(*CanvasGroup, 0, 0.4f))
                   .Join(Tween::Scale(Object(), {1, 1, 1}, 0.4f).Along(InBack.By(2)))
                   .Join(moveTo(_endYPosition, 0.5f))
                   .Play()
                   .InRealTime()
                   .Then(_ezPoolObject, [this, onComplete = std::move(onComplete)] {
                       _ezPoolObject->ReturnToPool();
                       onComplete();
                   });
    return sequence;
}

void ToastNotificationManager::Describe(Description& manager) {
    manager.Required<&ToastNotificationManager::_toastPool>();
}

Tween ToastNotificationManager::ShowToast(std::string text, float stayDuration, Callback<> onComplete) {
    auto* toast = _toastPool->GetPoolObject<ToastNotification>(&Object());
    if (!toast) return {};
    toast->Object().SetSiblingIndex(Object().Children().size());
    return toast->Show(std::move(text), stayDuration, std::move(onComplete));
}
