#pragma once
#include "base/Description.h"
#include "base/Random.h"

// Whether something with a certain chance happens. What can't succeed draws no number.
class Chance {
public:
    Chance(int successChance = 100, int maxima = 100, int minima = 0)
        : value(successChance), _maxima(maxima), _minima(minima) {}
    bool IsSuccess() const { return IsSuccess(value, _minima, _maxima); }

    static bool IsSuccess(int chance, int minima = 0, int maxima = 100) {
        return chance > minima && chance >= Random::Between(minima, maxima);
    }
    // Its range ends one higher: 100 of 100 fails about once in 101 times.
    static bool IsSuccess(float chance, float minima = 0, float maxima = 100) {
        return chance > minima && chance >= Random::Between(minima, maxima + 1);
    }

    int value;

    friend void ReadValue(Chance& chance, const Node& node, Reading& reading) {
        ReadValue(chance.value, node, reading);
    }
    friend void WriteValue(const Chance& chance, Node& node, const Writing& writing) {
        WriteValue(chance.value, node, writing);
    }

private:
    int _maxima, _minima;
};
