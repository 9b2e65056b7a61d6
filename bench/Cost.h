#pragma once
#include <chrono>
#include <malloc.h>
#include <numeric>

struct Cost {
    double milliseconds = 0, bare = 0;  // as it is played, and in a plain loop over plain numbers
};

template <class Work>
double MillisecondsOnce(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

template <class Work>
double Milliseconds(Work work) {  // of the best of many runs
    double best = 1e9;
    for (double sum = 0; sum < 200;) {
        const double spent = MillisecondsOnce(work);
        best = std::min(best, spent);
        sum += spent;
    }
    return best;
}

inline double PercentMore(double from, double to) { return 100 * (to - from) / from; }
inline double HeapBytes() { return static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd); }

Cost LateWave(int enemies);
double LateWaveMegabytes(int enemies);  // that the passes keep for themselves

struct FrameCost {
    double mean, slow;  // milliseconds; one frame in a hundred is slower than slow
};
template <class Step>
FrameCost CostOfFrames(int count, Step step) {
    std::vector<double> frames;
    for (int i = 0; i < count; ++i) frames.push_back(MillisecondsOnce(step));
    std::ranges::sort(frames);
    return {std::reduce(frames.begin(), frames.end()) / count, frames[frames.size() * 99 / 100]};
}
FrameCost CrowdedFrame();
FrameCost AllKindsFrame();  // every tower with all its abilities, and a crowd under all statuses

// What a battle of all kinds has more after 100 waves than after 10, in percent.
struct Growth {
    double objects, handlers, memory, outsidePools;
};
Growth GrowthOverWaves();
double MillisecondsASecondOfPlay();  // of an early stage, from its loading to its end

struct LobbyCost {
    double frame = 0, slowestOpening = 0;  // milliseconds; of a screen, with its first frame
};
LobbyCost Lobby();

struct LoadingCost {
    double start = 0, toBattle = 0, toLobby = 0;  // milliseconds, with a full save
};
struct GameCost {
    LoadingCost loading;
    double slowestFrame = 0;  // milliseconds of the processor, outside loading
    double megabytes = 0;     // that the process ever held
    double growth = 0;        // of those since the end of the first day, in percent
};
GameCost WholeGame();  // before this process has registered the game or opened a data folder
