#include "battle/shop/ExtraBallPurchaseLogic.h"
#include "battle/CoinManager.h"
#include "battle/board/BallConfig.h"
#include "rewards/ResourceManager.h"

int ExtraBallPurchaseLogic::GetBallPurchasePrice(int purchaseCount, ResourceType kind) {
    const auto& tracks = BallConfig::Instance().extraBallResources;
    const auto track = std::ranges::find(tracks, kind, &ExtraBallResource::ballResourceType);
    if (track == tracks.end() || track->ballResourceAmount.empty())
        throw std::runtime_error(Text("there is no price of balls in ", Printed(kind)));
    const std::vector<int>& prices = track->ballResourceAmount;
    return prices[static_cast<size_t>(std::clamp(purchaseCount, 0, static_cast<int>(prices.size()) - 1))];
}

ExtraBallPriceInfo ExtraBallPurchaseLogic::GetBallPrice(int purchaseCount) {
    const int coins = GetBallPurchasePrice(purchaseCount, ResourceType::InGameCurrency);
    if (CoinManager::Instance()->HasCoins(coins)) return {ResourceType::InGameCurrency, coins};
    return {ResourceType::Gem_Purple, GetBallPurchasePrice(purchaseCount, ResourceType::Gem_Purple)};
}

bool ExtraBallPurchaseLogic::IsResourceAvailableForBallPurchase(int purchaseCount, bool hasPurchasedWithGem) {
    const ExtraBallPriceInfo price = GetBallPrice(purchaseCount);
    return price.ResourceType == ResourceType::InGameCurrency ||
           (!hasPurchasedWithGem && ResourceManager::GetRemainingAmount(price.ResourceType) >= price.Price);
}
