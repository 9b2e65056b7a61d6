#include "shop/ui/PriceButton.h"
#include "render/Sprite.h"
#include "rewards/ResourceManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

void PriceButton::Describe(Description& button) {
    button.Required<&PriceButton::_icon, &PriceButton::_label, &PriceButton::_adIcon>();
    button.Fields<&PriceButton::_isInFull, &PriceButton::_shortColour, &PriceButton::_gemLook,
                  &PriceButton::_pressedGemLook>();
}

void PriceButton::OnWake() {
    Get<Button>()->hasPrice = true;
    ResourceManager::OnResourceChangeEvent.Add<&PriceButton::ShowShortage>(this);
    ShowShortage();
}

void PriceButton::ShowPrice(ResourceType currency, int amount) {
    if (amount <= 0) return ShowFree();
    Show(ResourceManager::GetItemIcon(currency), _isInFull ? Text(amount) : VNTExtension::ToStringShort(amount));
    _currency = currency;
    _amount = amount;
    ShowCurrency();
}

void PriceButton::ShowAd(std::string text) { Show(_adIcon, text.empty() ? Translated("Price.Ad") : std::move(text)); }

void PriceButton::ShowFree() { Show(nullptr, Translated("Shop.ButtonName.Free")); }

bool PriceButton::IsShort() const { return _amount > 0 && ResourceManager::GetRemainingAmount(_currency) < _amount; }

void PriceButton::Show(Sprite* icon, std::string text) {
    _amount = 0;
    _icon->sprite = icon;
    _icon->Object().SetActive(icon);
    _label->text = std::move(text);
    ShowCurrency();
}

void PriceButton::ShowCurrency() {
    auto& button = *Get<Button>();
    if (!_look) {
        _look = button.normal;
        _pressedLook = button.pressed;
    }
    const bool isGems = Currency() == ResourceType::Gem_Purple;
    button.Wear(isGems ? _gemLook : _look, isGems ? _pressedGemLook : _pressedLook);
    ShowShortage();
}

void PriceButton::ShowShortage() { _label->colour = IsShort() ? _shortColour : White; }
