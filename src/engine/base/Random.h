#pragma once
#include <cstdint>
#include <vector>

// The game's one source of chance. Tests seed it, or script the next draws one by one.
namespace Random {
void Seed(uint64_t seed);
void Script(std::vector<float> draws);  // each in [0, 1]; afterwards chance takes over again

float Value();                         // in [0, 1], both ends included
float Between(float low, float high);  // both ends included
int Between(int low, int high);        // both ends included
int Below(int count);                  // from 0 to count - 1; 0 for an empty range
}
