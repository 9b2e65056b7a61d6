#include "app/journey/Books.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"

constexpr std::pair<ResourceType, const char*> BookedCurrencies[] = {{ResourceType::Coin_Gold, "gold"},
                                                                     {ResourceType::Gem_Purple, "gems"},
                                                                     {ResourceType::Key_Small, "small keys"},
                                                                     {ResourceType::Key_Large, "large keys"}};

Books::Books() { EventDispatcher::Of<ResourceBookedEvent>().Add<&Books::OnBooked>(this); }

void Books::OnBooked(const ResourceBookedEvent& change) {
    Diary::Sums& sums = _sums[change.type];
    (change.isEarned ? sums.earned : sums.spent) += change.amount;
}

Diary::Sums Books::Of(ResourceType currency) const {
    const auto found = _sums.find(currency);
    return found == _sums.end() ? Diary::Sums{} : found->second;
}

std::vector<std::string> Books::Audit() {
    std::vector<std::string> findings;
    for (const auto& [currency, name] : BookedCurrencies) {
        const auto [earned, spent] = Of(currency);
        const int saved = ResourceManager::GetRemainingAmount(currency), fitting = saved - earned + spent;
        int& opening = _opening.try_emplace(currency, fitting).first->second;
        if (opening != fitting)
            findings.push_back(Text("the books don't balance: ", opening, " + ", earned, " - ", spent, " ", name,
                                    ", but ", saved, " are saved"));
        opening = fitting;  // each gap is told once
    }
    return findings;
}

std::map<std::string, int> Books::Balances() {
    std::map<std::string, int> balances;
    for (const auto& [currency, name] : BookedCurrencies)
        balances[name] = ResourceManager::GetRemainingAmount(currency);
    return balances;
}
