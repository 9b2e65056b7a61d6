#pragma once
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "scene/SceneObject.h"

// One slot of the shop, with the piece on offer and its price.
class UIOptionItem : public Component {
public:
    bool IsPlaceThroughRvPossible() const { return _inGameUnitPurchaseInfo && _inGameUnitPurchaseInfo->IsForAd(); }
    bool IsPlaceThroughGemPossible() const { return _inGameUnitPurchaseInfo && _inGameUnitPurchaseInfo->IsForGems(); }
    bool HasEnoughGemForPurchase() const;

private:
    int _currentPrice = 0;
    std::optional<InGameUnitPurchaseInfo> _inGameUnitPurchaseInfo;    // none while the slot is empty
};
