#pragma once
#include <algorithm>
#include <chrono>

struct Cost {
    double milliseconds = 0, bare = 0;    // as it is played, and in a plain loop over plain numbers
};

template <class Work>
double Milliseconds(Work work) {    // of the best of many runs
    double best = 1e9;
    for (double sum = 0; sum < 200;) {
        const auto start = std::chrono::steady_clock::now();
        work();
        const double spent = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        best = std::min(best, spent);
        sum += spent;
    }
    return best;
}

Cost LateWave(int enemies);
