/*
 * Turns the text entries of a day's board into pieces that can be placed. OfDay picks the design
 * with its entries, Parse checks an entry and finds its template, and Make builds the piece. Parse
 * gives nothing unless the whole entry holds, so Make can count on a template and a level within
 * range.
 */
#include "offline/board/OfflineBoard.h"
#include "battle/board/BoardSaver.h"
#include "battle/board/GridData.h"
#include "offline/OfflineSystemData.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"

static bool ParseSides(std::string_view text, std::vector<Direction>& sides) {
    for (const std::string_view part : Split(text, '_')) {
        int side;
        // "0_3" gives the first and the last of SideDirections. A 4 or a word rejects the text,
        // though sides read before it stay in the list, so the caller has to drop that too.
        if (!ParseNumber(part, side) || side < 0 || side > 3) return false;
        sides.push_back(SideDirections[side]);
    }
    return true;
}

static Template<PlacableItem> FindPiece(std::string_view path, const BoardSaver& saver) {
    const auto* file = Content::Find<TemplateFile>(path);
    const auto* sample = file ? file->Sample().Get<PlacableItem>() : nullptr;
    if (!sample || !sample->UniqueKey()) return {};
    // The file at the path only tells which block type and id to ask for; the template itself is
    // the saver's.
    return saver.GetCellBlock(sample->blockType, sample->UniqueKey()->UniqueId()).As<PlacableItem>();
}

std::optional<OfflineOffer> OfflineOffer::Parse(std::string_view entry, const BoardSaver& saver) {
    const auto fields = Split(entry, ':');
    OfflineOffer offer;
    int kind = 0, adFlag = 0;
    if (fields.size() != 5 || !ParseNumber(fields[0], kind) || !ParseSides(fields[1], offer.directions) ||
        !ParseNumber(fields[3], adFlag) || !ParseNumber(fields[4], offer.mergeLevel))
        return {};
    offer.isForAd = adFlag == 1;
    offer.piece = FindPiece(fields[2], saver);
    if (!offer.piece || offer.mergeLevel < 1 || offer.mergeLevel > MergableItem::TopLevel) return {};
    // Kind 1 has to be a unit. Any other number means a bouncer, which needs exactly four
    // directions.
    const bool isAsNamed = kind == 1 ? offer.piece->blockType == BlockType::Unit
                                     : offer.piece->IsBouncer() && offer.directions.size() == 4;
    return isAsNamed ? std::optional(offer) : std::nullopt;
}

PlacableItem& OfflineOffer::Make(SceneObject& parent) const {
    PlacableItem& item = piece.Make(parent);
    item.Equip(directions, mergeLevel, true);
    if (item.IsBouncer()) item.BounceDirection = directions;
    return item;
}

OfflineBoard OfflineBoard::OfDay(int weekDay) {
    const auto day = static_cast<size_t>(weekDay);
    const OfflineGridInfo& wanted = OfflineSystemData::GridList().at(day);
    if (auto* design = Content::Find<GridData>(wanted.GridName)) return {design, wanted.UnitList};
    Log::Warning("the idle board '", wanted.GridName, "' is no design");
    // The offers are taken from the same board as the design, so that the two always belong
    // together.
    const OfflineGridInfo& own = OfflineContent::Instance().GridList.at(day);
    return {Content::Get<GridData>(own.GridName), own.UnitList};
}
