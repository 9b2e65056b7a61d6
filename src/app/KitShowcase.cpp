/*
 * Fills each widget once at the start with fixed samples, save for the rewards, whose texts are a
 * field of the component and are parsed as their cards are set up.
 */
#include "app/KitShowcase.h"
#include "lobby/ui/Alerts.h"
#include "rewards/ui/RewardCard.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"

void KitShowcase::Describe(Description& showcase) {
    showcase.Required<&KitShowcase::_rewards, &KitShowcase::_cards, &KitShowcase::_prices, &KitShowcase::_countdown,
                      &KitShowcase::_alert>();
}

void KitShowcase::OnStart() {
    _cards->Show<RewardCard>(
        _rewards, [](RewardCard& card, const std::string& reward) { card.Setup(RewardItemBase::Parse(reward)); });
    // Five first, as At takes the places 0 to 4 below.
    _prices->Resize(5);
    _prices->At<PriceButton>(0).ShowPrice(ResourceType::Coin_Gold, 1200);
    _prices->At<PriceButton>(1).ShowPrice(ResourceType::Gem_Purple, 5);
    _prices->At<PriceButton>(2).ShowPrice(ResourceType::Key_Large, 1);
    _prices->At<PriceButton>(3).ShowAd();
    _prices->At<PriceButton>(4).ShowFree();
    // Three hours in seconds, 10800.
    _countdown->RunFor(3 * 3600);
    _alert->ActivateAlert(AlertType::Basic);
}
