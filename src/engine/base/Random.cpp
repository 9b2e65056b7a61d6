#include "base/Random.h"
#include <algorithm>

static uint64_t state = 1;
static std::vector<float> script;  // the next draw last

void Random::Seed(uint64_t seed) {
    state = seed;
    script.clear();
}
void Random::Script(std::vector<float> draws) { script.assign(draws.rbegin(), draws.rend()); }

static double Draw() {
    if (!script.empty()) {
        const float draw = script.back();
        script.pop_back();
        return draw;
    }
    uint64_t mixed = state += 0x9E3779B97F4A7C15;  // splitmix64
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
    return static_cast<double>((mixed ^ (mixed >> 31)) >> 11) * 0x1p-53;
}

float Random::Value() { return static_cast<float>(Draw()); }
float Random::Between(float low, float high) { return low + (high - low) * Value(); }
int Random::Between(int low, int high) {
    const long long offset = static_cast<long long>(Draw() * (static_cast<double>(high) - low + 1));
    return static_cast<int>(std::clamp<long long>(low + offset, std::min(low, high), std::max(low, high)));
}
int Random::Below(int count) { return count > 0 ? Between(0, count - 1) : 0; }
