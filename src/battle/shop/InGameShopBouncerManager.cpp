#include "battle/shop/InGameShopBouncerManager.h"
#include "toolkit/VNTExtension.h"

Direction InGameShopBouncerManager::GetBounceForSpawning() {
    if (static_cast<int>(_weightedBouncePool.size()) >= Random::Between(6, 8)) _weightedBouncePool = _allBouncers;
    return VNTExtension::GetRandom(_weightedBouncePool);
}
