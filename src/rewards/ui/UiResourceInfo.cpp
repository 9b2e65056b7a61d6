#include "rewards/ui/UiResourceInfo.h"
#include "render/Sprite.h"
#include "ui/Graphic.h"

void UiResourceInfo::Describe(Description& info) {
    info.Fields<&UiResourceInfo::Holder, &UiResourceInfo::icon, &UiResourceInfo::backgroundImage,
                &UiResourceInfo::nameText>();
}

void UiResourceInfo::SetIcon(Sprite* sprite) { icon->sprite = sprite; }
void UiResourceInfo::SetName(std::string name) { nameText->text = std::move(name); }
void UiResourceInfo::SetBackgroundImage(Sprite* sprite) { backgroundImage->sprite = sprite; }
