/*
 * Deals the day's offers out to the slots, and fills a slot again when its piece has been placed.
 * InitInfo queues what isn't used yet; a slot reports the index of its offer to OnItemPlace, which
 * marks it as used and brings up the next. Used indexes stay in memory until Save stores them.
 * They are places in the board's list of offers, so they mean something only for that same list.
 */
#include "offline/board/OfflineUIOptionPanel.h"
#include "battle/board/BoardSaver.h"
#include "offline/OfflineSystemData.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"
#include "units/PlacableItem.h"

void OfflineUIOptionItem::Describe(Description& slot) {
    OfferSlot::Describe(slot);
    slot.Required<&OfflineUIOptionItem::rvHolder, &OfflineUIOptionItem::_freeHolder>();
}

void OfflineUIOptionItem::SetupItem(const OfflineOffer& offer, int index) {
    _index = index;
    _isAdAvailable = offer.isForAd;
    rvHolder->SetActive(offer.isForAd);
    _freeHolder->SetActive(!offer.isForAd);
    Hold(offer.Make(Object()), 0);
}

void OfflineUIOptionItem::Clear() {
    Discard();
    _isAdAvailable = false;
    rvHolder->SetActive(false);
    _freeHolder->SetActive(false);
}

void OfflineUIOptionItem::OnTaken(class PlacableItem&) { OnItemPlaceEvent.Raise(_index, *this); }

void OfflineUIOptionPanel::Describe(Description& panel) {
    panel.Required<&OfflineUIOptionPanel::OfflineUIOptionItems, &OfflineUIOptionPanel::_saver,
                   &OfflineUIOptionPanel::_waitingText>();
}

void OfflineUIOptionPanel::OnWake() {
    // Has to come before the first piece is taken, or its index wouldn't be noted and its slot
    // would stay empty.
    for (OfflineUIOptionItem& slot : Living(OfflineUIOptionItems))
        slot.OnItemPlaceEvent.Add<&OfflineUIOptionPanel::OnItemPlace>(this);
}

void OfflineUIOptionPanel::InitInfo(const OfflineBoard& board, bool isReset) {
    _usedIndexCache = isReset ? std::vector<int>{} : OfflineSystemData::GetPutUnitInfo();
    _waiting.clear();
    for (int index = 0; index < std::ssize(board.offers); ++index) {
        const std::string& entry = board.offers[static_cast<size_t>(index)];
        const auto offer = OfflineOffer::Parse(entry, *_saver);
        // A faulty entry still uses up its index, so the ones after it keep theirs. With five good
        // offers of which 1 and 3 are used, 0, 2 and 4 wait in this order.
        if (!offer) Log::Warning("the idle board can't offer '", entry, "'");
        else if (std::ranges::count(_usedIndexCache, index) == 0) _waiting.emplace_back(index, *offer);
    }
    for (OfflineUIOptionItem& slot : Living(OfflineUIOptionItems)) Refill(slot);
}

void OfflineUIOptionPanel::OnItemPlace(int index, OfflineUIOptionItem& slot) {
    _usedIndexCache.push_back(index);
    Refill(slot);
}

void OfflineUIOptionPanel::Refill(OfflineUIOptionItem& slot) {
    // Cleared even if nothing follows, so that the slot loses its ad mark once the offers run out.
    slot.Clear();
    if (!_waiting.empty()) {
        slot.SetupItem(_waiting.front().second, _waiting.front().first);
        _waiting.erase(_waiting.begin());
    }
    // Counts only what is still queued, not what lies in the slots: three offers for two slots
    // leave 1.
    _waitingText->text = _waiting.empty() ? "" : Translated("Offline.MoreOffers", {_waiting.size()});
}

void OfflineUIOptionPanel::Save() const { OfflineSystemData::UpdatePutUnitInfo(_usedIndexCache); }
