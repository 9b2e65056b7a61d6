#pragma once

// What the shop asks for and what it gives. Saved documents and tables hold the numbers.
enum class ShopResourceType {
    None,
    Ads,  // a price: one rewarded ad
    Gems,
    Coin,
    Cash,  // a price that nothing pays: such goods are given at the press
    NoAds,
    NormalChestBox,
    EpicChestBox,
    SGradeSuppliesChestBox,
    NoAds24Hours,
    UnitCard,
    Free,
    KeyNormalChest,
    KeyEpicChest,
    CommanderCard,
    UnitCardRarityChance,
    BoosterPack,
    DoubleSpeedBoost,
};
