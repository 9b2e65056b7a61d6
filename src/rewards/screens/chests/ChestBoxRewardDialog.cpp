#include "rewards/screens/chests/ChestBoxRewardDialog.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/ChestPity.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

void ChestPityButton::Describe(Description& button) {
    button.Required<&ChestPityButton::_price, &ChestPityButton::pityText, &ChestPityButton::progressObject>();
    button.Operations<&ChestPityButton::OnClick>();
}

void ChestPityButton::UpdateInfo() {
    constexpr int MostMarkers = 10;
    if (!ChestPity::IsOpen()) return;
    _price->ShowPrice(ChestPity::Currency(), ChestPity::Config().Price);
    pityText->text = Translated("ChestPity.PityDescription", {ChestPity::DrawsLeft()});
    const int counted = ChestPity::DrawsCounted();  // 0 after the draw that filled the row
    progressObject->Resize(static_cast<size_t>(counted == 0 ? MostMarkers : std::min(counted, MostMarkers)));
}

void ChestPityButton::OnClick() {
    if (!ChestPity::CanAfford(ChestPity::Purchase::One)) return ChestPity::ReportShortage();
    OnBuyEvent.Raise();
    AfterReal(0.5f, [] {
        if (ChestPity::CanAfford(ChestPity::Purchase::One)) ChestPity::Buy(ChestPity::Purchase::One);
    });
}

void ChestBoxRewardDialog::Describe(Description& dialog) {
    ChestScreen::Describe(dialog);
    dialog.Required<&ChestBoxRewardDialog::chestBoxItem, &ChestBoxRewardDialog::chestPityButton>();
}

void ChestBoxRewardDialog::OnWake() {
    EventDispatcher::Of<ChestPityCardsEvent>().Add<&ChestBoxRewardDialog::Show>(this);
    chestPityButton->OnBuyEvent.Add<&ChestBoxRewardDialog::Close>(this);
}

void ChestBoxRewardDialog::Show(const ChestPityCardsEvent& draw) {
    std::vector<RewardEntry> entries;
    for (const auto& [unit, cards] : draw.units)
        entries.push_back({unit, cards, std::ranges::count(draw.newUnits, unit) > 0});
    std::ranges::sort(entries, std::greater(),
                      [](const RewardEntry& entry) { return std::pair(entry.IsNew, entry.UnitId); });
    ChestScreen::Show(chestBoxItem, std::move(entries));
}
