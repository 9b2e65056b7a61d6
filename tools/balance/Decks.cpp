#include "Decks.h"
#include "trial/Rehearsal.h"
#include <cstdio>

namespace {

constexpr int HighestLevel = 30;
constexpr int RunsToSettle = 4;  // they don't count, and take long steps

// Rises after each defeat and falls after each win, and so keeps about the level at which both are as likely.
class Staircase {
public:
    double Climb(StagePlace place, int runs) {
        double levels = 0;
        for (int run = -RunsToSettle; run < runs; ++run) {
            const Rehearsal played = PlayStage(place.chapter, place.stage, ++_seed, 1000, _level);
            const int step = played.isWon ? -1 : 1;
            if (run >= 0) levels += std::max(1., _level + step / 2.);
            _level = std::clamp(_level + step * std::max(1, -run), 1, HighestLevel);
            Note(played);
        }
        return levels / runs;
    }

    void ReportBoards() const {
        std::puts("before wave  towers  bouncers  balls");
        for (size_t wave = 0; wave < _boards.size(); ++wave) {
            const auto& [towers, bouncers, balls, runs] = _boards[wave];
            std::printf("%11zu %7.1f %9.1f %6.1f\n", wave + 1, towers / runs, bouncers / runs, balls / runs);
        }
    }

    int stuckRuns = 0;

private:
    struct BoardSums {
        double towers = 0, bouncers = 0, balls = 0, runs = 0;
    };

    void Note(const Rehearsal& played) {
        stuckRuns += played.isStuck;
        _boards.resize(std::max(_boards.size(), played.boards.size()));
        for (size_t wave = 0; wave < played.boards.size(); ++wave) {
            _boards[wave].towers += played.boards[wave].towers;
            _boards[wave].bouncers += played.boards[wave].bouncers;
            _boards[wave].balls += played.boards[wave].balls;
            ++_boards[wave].runs;
        }
    }

    int _level = 1;
    uint64_t _seed = 0;
    std::vector<BoardSums> _boards;  // by wave
};

}

bool ReportDecks(int runs, const std::vector<StagePlace>& stages) {
    Staircase staircase;
    std::puts("chapter  stage  level");
    for (const StagePlace& place : stages) {
        std::printf("%7d %6d %6.1f\n", place.chapter, place.stage + 1, staircase.Climb(place, runs));
        std::fflush(stdout);
    }
    staircase.ReportBoards();
    if (staircase.stuckRuns > 0) std::printf("%d runs got stuck\n", staircase.stuckRuns);
    return staircase.stuckRuns == 0;
}
