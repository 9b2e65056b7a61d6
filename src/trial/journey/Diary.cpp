#include "trial/journey/Diary.h"
#include <fmt/format.h>

// All that the game offers to somebody who pays nothing and watches no ads.
constexpr const char* FreeFeatures[] = {"ball",
                                        "reroll",
                                        "skill",
                                        "super chest",
                                        "commander's ability",
                                        "chapter box",
                                        "player level",
                                        "login gift",
                                        "tasks",
                                        "seven days",
                                        "missions",
                                        "battle pass",
                                        "fund",
                                        "idle board",
                                        "daily offer",
                                        "wooden chest",
                                        "royal chest",
                                        "dragon's chest",
                                        "guaranteed card",
                                        "commander cards",
                                        "deck",
                                        "tower level",
                                        "change of commander",
                                        "commander level",
                                        "research",
                                        "change of artifact"};

void Diary::Sums::Describe(Description& sums) { sums.Fields<&Sums::earned, &Sums::spent>(); }

void Diary::Stage::Describe(Description& stage) {
    stage.Fields<&Stage::chapter, &Stage::stage, &Stage::day, &Stage::attempts, &Stage::isWon, &Stage::deckLevel,
                 &Stage::wallLeft, &Stage::gold, &Stage::gems>();
}

void Diary::Use::Describe(Description& use) { use.Fields<&Use::firstDay, &Use::times>(); }

void Diary::Account::Describe(Description& account) {
    account.Fields<&Account::sums, &Account::left, &Account::mostLeft>();
}

void Diary::Describe(Description& diary) {
    diary.Fields<&Diary::stages, &Diary::uses, &Diary::accounts, &Diary::days, &Diary::kills, &Diary::daysWithoutGain,
                 &Diary::daysWithoutProgress, &Diary::hours, &Diary::isFinished, &Diary::faults>();
}

void Diary::NoteUse(std::string_view feature) {
    ++uses.try_emplace(std::string(feature), Use{.firstDay = days}).first->second.times;
}

namespace {
// Of one stage or one chapter, over all diaries.
struct DiaryRow {
    void Add(const Diary::Stage& stage, bool isArrival) {
        travellers += isArrival;
        day += isArrival ? stage.day : 0;
        ++stages;
        attempts += stage.attempts;
        mostAttempts = std::max(mostAttempts, stage.attempts);
        deckLevel += stage.deckLevel;
        wallLeft += stage.wallLeft;
        goldEarned += stage.gold.earned;
        goldSpent += stage.gold.spent;
        gemsEarned += stage.gems.earned;
        gemsSpent += stage.gems.spent;
    }
    std::string Tell(std::string_view place) const {
        return fmt::format(
            "{:>7} {:>6} {:>6.1f} {:>9.2f} {:>5} {:>6.1f} {:>5.0f} % {:>8.0f} {:>7.0f} {:>8.0f} {:>7.0f}\n", place,
            travellers, day / travellers, attempts / stages, mostAttempts, deckLevel / stages, 100 * wallLeft / stages,
            goldEarned / travellers, goldSpent / travellers, gemsEarned / travellers, gemsSpent / travellers);
    }

    int travellers = 0, stages = 0, mostAttempts = 0;
    double day = 0, attempts = 0, deckLevel = 0, wallLeft = 0;
    double goldEarned = 0, goldSpent = 0, gemsEarned = 0, gemsSpent = 0;
};
}

static std::string TellRows(const std::vector<Diary>& diaries, bool isByStage) {
    std::map<std::pair<int, int>, DiaryRow> rows;
    for (const Diary& diary : diaries)
        for (const Diary::Stage& stage : diary.stages)
            if (stage.attempts > 0)
                rows[{stage.chapter, isByStage ? stage.stage : 0}].Add(stage, isByStage || stage.stage == 0);
    std::string text = "chapter  seeds    day  attempts  most   deck    wall   gold +       -   gems +       -\n";
    for (const auto& [place, row] : rows)
        text += row.Tell(isByStage ? Text(place.first, '-', place.second + 1) : Text(place.first));
    return text;
}

std::string TellChapters(const std::vector<Diary>& diaries) { return TellRows(diaries, false); }
std::string TellStages(const std::vector<Diary>& diaries) { return TellRows(diaries, true); }

std::string TellFeatures(const std::vector<Diary>& diaries) {
    std::vector<std::string> features(std::begin(FreeFeatures), std::end(FreeFeatures));
    for (const Diary& diary : diaries)
        for (const auto& [feature, use] : diary.uses)
            if (std::ranges::count(features, feature) == 0) features.push_back(feature);
    std::string text = "feature              seeds  first day   times\n";
    for (const std::string& feature : features) {
        double users = 0, firstDay = 0, times = 0;
        for (const Diary& diary : diaries) {
            const auto use = diary.uses.find(feature);
            if (use == diary.uses.end()) continue;
            ++users;
            firstDay += use->second.firstDay;
            times += use->second.times;
        }
        text += users > 0
                    ? fmt::format("{:<20} {:>5} {:>10.1f} {:>7.0f}\n", feature, users, firstDay / users, times / users)
                    : fmt::format("{:<20} never used\n", feature);
    }
    return text;
}

std::string TellCurrencies(const std::vector<Diary>& diaries) {
    std::map<std::string, Diary::Account> totals;
    for (const Diary& diary : diaries)
        for (const auto& [currency, account] : diary.accounts) {
            Diary::Account& total = totals[currency];
            total.sums.earned += account.sums.earned;
            total.sums.spent += account.sums.spent;
            total.left += account.left;
            total.mostLeft = std::max(total.mostLeft, account.mostLeft);
        }
    const auto average = [&](int total) { return std::lround(total / static_cast<double>(diaries.size())); };
    std::string text = "currency           earned    spent     left  most overnight\n";
    for (const auto& [currency, total] : totals)
        text += fmt::format("{:<16} {:>8} {:>8} {:>8} {:>15}\n", currency, average(total.sums.earned),
                            average(total.sums.spent), average(total.left), total.mostLeft);
    return text;
}
