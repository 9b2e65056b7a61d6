#include "battle/shop/InGameShopLogic.h"
#include "assets/Template.h"
#include "units/PlacableItem.h"

void InGameShopLogic::AddPlacedItem(PlacableItem& item) { (item.blockType == BlockType::Unit ? placedUnitsPlaceableItemList : _placedBouncers).emplace_back(item); }
