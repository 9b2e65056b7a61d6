#include "rewards/ui/UIResourceTracker.h"
#include "render/Sprite.h"
#include "rewards/ResourceManager.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/rewards/UIItemDestination.h"
#include "ui/Graphic.h"

void UIResourceTracker::Describe(Description& tracker) {
    tracker.Fields<&UIResourceTracker::ResourceType, &UIResourceTracker::_icon, &UIResourceTracker::_text,
                   &UIResourceTracker::_trackValue, &UIResourceTracker::_changeDuration>();
}

void UIResourceTracker::OnStart() {
    _icon->sprite = ResourceManager::GetItemIcon(ResourceType);
    if (!_trackValue) return;
    _icon->GetOrAdd<UIItemDestination>().type = ItemSpawnerManager::GetType(ResourceType);
    Show(ResourceManager::GetRemainingAmount(ResourceType));
    ResourceManager::OnResourceChangeEvent.Add<&UIResourceTracker::OnResourceChange>(this);
}

void UIResourceTracker::OnResourceChange(::ResourceType changed) {
    if (changed != ResourceType) return;
    _valueTween.Kill();
    _valueTween = Tween::Count(*this, _currentValue, ResourceManager::GetRemainingAmount(ResourceType), _changeDuration,
                               [this](int value) { Show(value); })
                      .InRealTime();
}

void UIResourceTracker::Show(int value) {
    _currentValue = value;
    _text->text = VNTExtension::ToStringShort(value);
}
