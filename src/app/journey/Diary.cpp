#include "app/journey/Diary.h"
#include <fmt/format.h>

void Diary::Sums::Describe(Description& sums) { sums.Fields<&Sums::earned, &Sums::spent>(); }

void Diary::Stage::Describe(Description& stage) {
    stage.Fields<&Stage::chapter, &Stage::stage, &Stage::day, &Stage::attempts, &Stage::isWon, &Stage::deckLevel,
                 &Stage::wallLeft, &Stage::gold, &Stage::gems>();
}

void Diary::Describe(Description& diary) {
    diary.Fields<&Diary::stages, &Diary::uses, &Diary::balances, &Diary::days, &Diary::daysWithoutGain, &Diary::kills,
                 &Diary::hours, &Diary::isFinished, &Diary::faults>();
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

static std::string TellAverages(const std::vector<Diary>& diaries, std::map<std::string, int> Diary::* counts) {
    std::map<std::string, double> sums;
    for (const Diary& diary : diaries)
        for (const auto& [name, count] : diary.*counts) sums[name] += count;
    std::string text;
    for (const auto& [name, sum] : sums)
        text += fmt::format("{}{} {:.0f}", text.empty() ? "" : ", ", name, sum / static_cast<double>(diaries.size()));
    return text;
}

std::string TellChapters(const std::vector<Diary>& diaries) {
    return Text(TellRows(diaries, false), "used: ", TellAverages(diaries, &Diary::uses),
                "\nleft: ", TellAverages(diaries, &Diary::balances), '\n');
}

std::string TellStages(const std::vector<Diary>& diaries) { return TellRows(diaries, true); }
