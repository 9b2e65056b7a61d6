#include "trial/journey/Books.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"
#include "roster/UnitDataManager.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "units/data/UnitData.h"

constexpr std::pair<ResourceType, const char*> BookedCurrencies[] = {{ResourceType::Coin_Gold, "gold"},
                                                                     {ResourceType::Coin_Silver, "silver"},
                                                                     {ResourceType::Gem_Purple, "gems"},
                                                                     {ResourceType::Key_Small, "small keys"},
                                                                     {ResourceType::Key_Large, "large keys"},
                                                                     {ResourceType::Unit_Card, "tower cards"},
                                                                     {ResourceType::Commander_Card, "commander cards"}};

static int BalanceOf(ResourceType currency) {
    int cards = 0;
    if (currency == ResourceType::Unit_Card) {
        const UnitDataManager& roster = *UnitDataManager::Instance();
        for (const UnitData& unit : Living(roster.GetAllUnitDataList())) cards += roster.GetCardNumber(unit.ConfigId);
        return cards;
    }
    if (currency == ResourceType::Commander_Card) {
        for (const CommanderData& commander : Living(CommanderDataManager::CommanderDataList()))
            cards += CommanderDataManager::GetCommanderCardAmount(commander.CommanderConfigId);
        return cards;
    }
    return ResourceManager::GetRemainingAmount(currency);
}

Books::Books() {
    EventDispatcher::Of<ResourceBookedEvent>().Add<&Books::OnBooked>(this);
    CommanderDataManager::OnCommanderCardChangeEvent.Add<&Books::OnCardsChanged>(this, ResourceType::Commander_Card);
}

void Books::OnBooked(const ResourceBookedEvent& change) {
    Diary::Sums& sums = _sums[change.type];
    (change.isEarned ? sums.earned : sums.spent) += change.amount;
}

void Books::OnCardsChanged(ResourceType kind) {
    const int now = BalanceOf(kind), change = now - std::exchange(_cards[kind], now);
    (change > 0 ? _sums[kind].earned : _sums[kind].spent) += std::abs(change);
}

Diary::Sums Books::Of(ResourceType currency) const {
    const auto found = _sums.find(currency);
    return found == _sums.end() ? Diary::Sums{} : found->second;
}

std::vector<std::string> Books::Audit() {
    std::vector<std::string> findings;
    for (const auto& [currency, name] : BookedCurrencies) {
        const auto [earned, spent] = Of(currency);
        const int saved = BalanceOf(currency), fitting = saved - earned + spent;
        int& opening = _opening.try_emplace(currency, fitting).first->second;
        if (opening != fitting)
            findings.push_back(Text("the books don't balance: ", opening, " + ", earned, " - ", spent, " ", name,
                                    ", but ", saved, " are saved"));
        opening = fitting;  // each gap is told once
    }
    for (const ResourceType kind : {ResourceType::Unit_Card, ResourceType::Commander_Card})
        _cards[kind] = BalanceOf(kind);
    // Each start has a roster of its own.
    UnitDataManager::Instance()->OnUnitCardAddEvent.Add<&Books::OnCardsChanged>(this, ResourceType::Unit_Card);
    return findings;
}

void Books::CopyInto(Diary& diary) const {
    for (const auto& [currency, name] : BookedCurrencies) {
        Diary::Account& account = diary.accounts[name];
        account.sums = Of(currency);
        account.left = BalanceOf(currency);
        account.mostLeft = std::max(account.mostLeft, account.left);
    }
}
