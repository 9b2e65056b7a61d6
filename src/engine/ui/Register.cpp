#include "assets/Content.h"
#include "ui/Layout.h"
#include "ui/Widgets.h"

void RegisterUi() {
    Content::Register<Rectangle, Canvas, CanvasGroup, TouchArea, Image, Shine, Label, LayoutGroup, LayoutElement>();
    Content::Register<Button, Toggle, ToggleGroup, Slider, Bar, Popup, Skin, InputField, ScrollView, SnapList>();
}
