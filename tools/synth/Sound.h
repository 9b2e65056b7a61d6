#pragma once
#include "base/Description.h"

constexpr int Rate = 44100;  // samples a second

// One instrument and what it plays. Times are seconds.
struct Voice {
    static void Describe(Description& voice);

    enum class Wave { Sine, Triangle, Square, Saw, Noise };
    Wave wave = Wave::Sine;
    // "C5 E5+G5:2 - Bb4": two notes together for two steps, then a rest. "C5! E5?" is loud, then soft; "[C5 -]4" comes
    // four times.
    std::string notes = "A4";
    float step = 0.1f;  // from one note to the next
    float start = 0;
    float volume = 1;
    float pan = 0;   // -1 left, 1 right
    float wide = 0;  // two play it, so many semitones apart, one on each side
    float room = 1;  // how much of it the room hears

    float attack = 0.002f, hold = 0;
    float sustain = 0;                   // held besides: a share of the time until the next note
    float decay = 0.2f;                  // until nothing is left to be heard
    float bend = 0, bendTime = 0.05f;    // semitones by which a note moves away from where it begins, and how soon
    float vibrato = 0, vibratoRate = 6;  // semitones, times a second
    float ring = 0, ringRatio = 2;  // how much of a second tone colours it, which fades first: bells, strings, metal
    float lowPass = 18000, lowPassEnd = 0;  // Hz, at a note's start and end; without an end it stays
    float highPass = 20;
};

// A sound effect, or a piece of music that begins again where it ends.
struct Sound {
    static void Describe(Description& sound);

    std::vector<Voice> voices;
    float loudness = -20;  // of its loudest moment, in decibels below full scale as ears weigh it
    float room = 0.1f;     // how much comes back from the walls
    float loop = 0;        // length of music
};

struct Samples {
    std::vector<float> left, right;
};

Samples Play(const Sound& sound);
float LoudnessOf(const Samples& samples);
void SaveWav(const Samples& samples, const std::string& file);
