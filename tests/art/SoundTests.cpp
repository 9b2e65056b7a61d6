#include "app/Folders.h"
#include "base/Text.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <doctest/doctest.h>
#include <stdexcept>
#include <vector>

namespace {
// A finished sound, from -1 to 1; left and right take turns.
std::vector<float> Made(std::string_view name) {
    SDL_AudioSpec form;
    uint8_t* bytes = nullptr;
    uint32_t size = 0;
    if (!SDL_LoadWAV(Text(ForgedFolder, "/", name, ".wav").c_str(), &form, &bytes, &size))
        throw std::runtime_error(SDL_GetError());
    REQUIRE(form.format == AUDIO_S16LSB);
    REQUIRE(form.freq == 44100);
    REQUIRE(form.channels == 2);
    std::vector<float> values;
    for (uint32_t i = 0; i < size / 2; ++i)
        values.push_back(static_cast<float>(reinterpret_cast<const int16_t*>(bytes)[i]) / 32768);
    SDL_FreeWAV(bytes);
    return values;
}

float Loudest(const std::vector<float>& values, float fromSecond, float toSecond) {
    const auto at = [&](float second) {
        return values.begin() + std::min<ptrdiff_t>(std::ssize(values), 2 * std::lround(second * 44100));
    };
    float loudest = 0;
    std::for_each(at(fromSecond), at(toSecond), [&](float value) { loudest = std::max(loudest, std::abs(value)); });
    return loudest;
}
}

TEST_CASE("an effect begins at once, ends in silence and is never cut off") {
    for (const auto& [name, seconds] :
         {std::pair("sounds/press", 0.1f), {"sounds/explosion", 0.44f}, {"sounds/win", 1.55f}}) {
        CAPTURE(name);
        const std::vector<float> values = Made(name);
        const float length = static_cast<float>(values.size()) / 2 / 44100;
        CHECK(length == doctest::Approx(seconds).epsilon(0.05));
        CHECK(Loudest(values, 0, 0.05f) > 0.03f);
        CHECK(Loudest(values, 0, length) < 0.9f);
        CHECK(Loudest(values, length - 0.01f, length) < 0.001f);
    }
}

TEST_CASE("music goes on where it begins again") {
    const std::vector<float> values = Made("music/lobby");
    CHECK(values.size() / 2 == doctest::Approx(44100 * 76.8).epsilon(0.0001));
    float largestStep = 0;
    for (size_t i = 2; i < values.size(); ++i) largestStep = std::max(largestStep, std::abs(values[i] - values[i - 2]));
    CHECK(std::abs(values[0] - values[values.size() - 2]) <= largestStep);
    CHECK(Loudest(values, 76.7f, 76.8f) > 0.001f);  // no gap
}
