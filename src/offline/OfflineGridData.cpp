/*
 * Names the fields that files can fill in the week's boards and the card chances, and hands out
 * the week that ships with the game as a shared asset.
 */
#include "offline/OfflineGridData.h"
#include "config/SharedAsset.h"

void OfflineGridInfo::Describe(Description& board) {
    board.Fields<&OfflineGridInfo::GridIndex, &OfflineGridInfo::GridName, &OfflineGridInfo::UnitList>();
}

void OfflineGridData::Describe(Description& week) { week.Fields<&OfflineGridData::GridList>(); }

void OfflineContent::Describe(Description& content) {
    content.Fields<&OfflineContent::GridList, &OfflineContent::CardChances>();
}

const OfflineContent& OfflineContent::Instance() { return SharedAsset<OfflineContent>("offline/OfflinGridData"); }
