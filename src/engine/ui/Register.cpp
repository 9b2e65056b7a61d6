#include "assets/Content.h"
#include "ui/Layout.h"
#include "ui/Widgets.h"

void RegisterUi() {
    Content::Register<Rectangle>();
    Content::Register<Canvas>();
    Content::Register<CanvasGroup>();
    Content::Register<TouchArea>();
    Content::Register<Image>();
    Content::Register<Shine>();
    Content::Register<Label>();
    Content::Register<LayoutGroup>();
    Content::Register<LayoutElement>();

    Content::Register<Button>();
    Content::Register<Toggle>();
    Content::Register<ToggleGroup>();
    Content::Register<Slider>();
    Content::Register<Bar>();
    Content::Register<Popup>();
    Content::Register<Skin>();
    Content::Register<InputField>();
    Content::Register<ScrollView>();
    Content::Register<SnapList>();
}
