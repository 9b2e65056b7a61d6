#include "Sound.h"
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <stdexcept>

void Voice::Describe(Description& voice) {
    voice.Fields<&Voice::wave, &Voice::notes, &Voice::step, &Voice::start, &Voice::volume, &Voice::pan, &Voice::wide,
                 &Voice::room, &Voice::attack, &Voice::hold, &Voice::sustain, &Voice::decay, &Voice::bend,
                 &Voice::bendTime, &Voice::vibrato, &Voice::vibratoRate, &Voice::ring, &Voice::ringRatio,
                 &Voice::lowPass, &Voice::lowPassEnd, &Voice::highPass>();
}
void Sound::Describe(Description& sound) {
    sound.Fields<&Sound::voices, &Sound::loudness, &Sound::room, &Sound::loop>();
}

namespace {
constexpr float circle = 2 * std::numbers::pi_v<float>;

struct Note {
    float frequency, start, length, volume;
};

// "Bb4" is 466 Hz.
float FrequencyOf(std::string_view name) {
    static constexpr int semitones[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
    int octave = 0;
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G' || !ParseNumber(name.substr(name.size() - 1), octave))
        throw std::runtime_error(Text("'", name, "' is no note"));
    const int sharp = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    return 440 * std::exp2(static_cast<float>(semitones[name[0] - 'A'] + sharp + 12 * octave - 57) / 12);
}

// "[C5 -]2" becomes "C5 - C5 -".
std::string Unfolded(std::string notes) {
    for (size_t close; (close = notes.find(']')) != std::string::npos;) {
        const size_t open = notes.rfind('[', close), end = std::min(notes.find_first_of(" ]", close + 1), notes.size());
        int times = 0;
        if (open == std::string::npos ||
            !ParseNumber(std::string_view(notes).substr(close + 1, end - close - 1), times))
            throw std::runtime_error(Text("'", notes.substr(0, end), "' is not repeated right"));
        const std::string phrase = notes.substr(open + 1, close - open - 1);
        std::string all = phrase;
        while (--times > 0) all += " " + phrase;
        notes.replace(open, end - open, all);
    }
    return notes;
}

std::vector<Note> NotesOf(const Voice& voice) {
    std::vector<Note> notes;
    float start = voice.start;
    const std::string unfolded = Unfolded(voice.notes);
    for (std::string_view left = unfolded; !left.empty();) {
        std::string_view group = left.substr(0, left.find(' '));
        left.remove_prefix(std::min(group.size() + 1, left.size()));
        const float volume = group.ends_with('!') ? 1.5f : group.ends_with('?') ? 0.5f : 1;
        if (volume != 1) group.remove_suffix(1);
        float steps = 1;
        if (const size_t colon = group.find(':'); colon != std::string_view::npos) {
            if (!ParseNumber(group.substr(colon + 1), steps))
                throw std::runtime_error(Text("'", group, "' has no length"));
            group = group.substr(0, colon);
        }
        for (std::string_view chord = group; !chord.empty() && group != "-";) {
            const std::string_view name = chord.substr(0, chord.find('+'));
            chord.remove_prefix(std::min(name.size() + 1, chord.size()));
            notes.push_back({FrequencyOf(name), start, steps * voice.step, volume});
        }
        start += steps * voice.step;
    }
    return notes;
}

// What a jump in a wave would add above the range of hearing is taken out around it.
float Smoothed(float phase, float advance) {
    if (phase < advance) return -(1 - phase / advance) * (1 - phase / advance);
    if (phase > 1 - advance) return (1 - (1 - phase) / advance) * (1 - (1 - phase) / advance);
    return 0;
}

class Oscillator {
public:
    Oscillator(const Voice& voice, uint32_t seed) : _voice(voice), _chance(seed) {}

    float Next(float frequency, float strength) {
        const float advance = frequency / Rate, phase = _phase;
        _phase = std::fmod(_phase + advance, 1.f);
        _second = std::fmod(_second + advance * _voice.ringRatio, 1.f);
        const float half = std::fmod(phase + 0.5f, 1.f);
        switch (_voice.wave) {
        case Voice::Wave::Sine: return std::sin(circle * phase + _voice.ring * strength * std::sin(circle * _second));
        case Voice::Wave::Triangle: return 4 * std::abs(phase - 0.5f) - 1;
        case Voice::Wave::Square:
            return (phase < 0.5f ? 1.f : -1.f) + Smoothed(phase, advance) - Smoothed(half, advance);
        case Voice::Wave::Saw: return 2 * phase - 1 - Smoothed(phase, advance);
        default:
            return static_cast<float>(static_cast<int32_t>(_chance = _chance * 1664525u + 1013904223u)) / 2147483648.f;
        }
    }

private:
    const Voice& _voice;
    float _phase = 0, _second = 0;
    uint32_t _chance;  // no two noises are the same
};

// Lets through what lies below one frequency and above another.
class Filter {
public:
    float Next(float value, float lowPass, float highPass) {
        const float open = 1 - std::exp(-circle * lowPass / Rate);
        _first += open * (value - _first);
        _second += open * (_first - _second);
        _deep += (1 - std::exp(-circle * highPass / Rate)) * (_second - _deep);
        return _second - _deep;
    }

private:
    float _first = 0, _second = 0, _deep = 0;
};

float StrengthAt(const Voice& voice, float hold, float time) {
    if (time < voice.attack) return time / voice.attack;
    const float fading = std::max(0.f, time - voice.attack - hold) / voice.decay;
    return std::exp(-6.9f * fading) * std::min(1.f, (1 - fading) * 8);
}

float SecondsOf(const Voice& voice, const Note& note) {
    return voice.attack + voice.hold + voice.sustain * note.length + voice.decay;
}

void PlayNote(const Voice& voice, const Note& note, uint32_t seed, Samples& samples, Samples& inRoom, bool isLoop) {
    Oscillator oscillator(voice, seed);
    Filter filter;
    const float seconds = SecondsOf(voice, note), hold = voice.hold + voice.sustain * note.length,
                lastLowPass = voice.lowPassEnd > 0 ? voice.lowPassEnd : voice.lowPass;
    const size_t first = static_cast<size_t>(note.start * Rate), length = samples.left.size();
    for (size_t i = 0; i < static_cast<size_t>(seconds * Rate); ++i) {
        const float time = static_cast<float>(i) / Rate, strength = StrengthAt(voice, hold, time);
        const float semitones = voice.bend * (1 - std::exp(-time / voice.bendTime)) +
                                voice.vibrato * std::sin(circle * voice.vibratoRate * time);
        const float lowPass = lastLowPass * std::pow(voice.lowPass / lastLowPass, 1 - time / seconds);
        const float value =
            voice.volume * note.volume * strength *
            filter.Next(oscillator.Next(note.frequency * std::exp2(semitones / 12), strength), lowPass, voice.highPass);
        const size_t place = isLoop ? (first + i) % length : first + i;
        const float left = value * std::min(1.f, 1 - voice.pan), right = value * std::min(1.f, 1 + voice.pan);
        samples.left[place] += left;
        samples.right[place] += right;
        inRoom.left[place] += voice.room * left;
        inRoom.right[place] += voice.room * right;
    }
}

// A room: its corners scatter what comes in, and each of a few echoes returns to itself, a little duller every time.
class Room {
public:
    explicit Room(int width) {
        for (const int length : {1116, 1277, 1422, 1557})
            _echoes.push_back({std::vector<float>(static_cast<size_t>(length + width))});
        for (const int length : {556, 441, 341, 225, 142, 89})
            _corners.push_back({std::vector<float>(static_cast<size_t>(length + width))});
    }
    float Next(float value) {
        for (Echo& corner : _corners) {
            float& kept = corner.line[corner.at];
            const float out = kept - 0.6f * value;
            kept = value + 0.6f * out;
            corner.at = (corner.at + 1) % corner.line.size();
            value = out;
        }
        float sum = 0;
        for (Echo& echo : _echoes) {
            float& returned = echo.line[echo.at];
            echo.dull += 0.6f * (returned - echo.dull);
            sum += returned;
            returned = value + 0.8f * echo.dull;
            echo.at = (echo.at + 1) % echo.line.size();
        }
        return sum * 0.25f;
    }

private:
    struct Echo {
        std::vector<float> line;
        size_t at = 0;
        float dull = 0;
    };
    std::vector<Echo> _echoes, _corners;
};

void AddRoom(std::vector<float>& side, const std::vector<float>& inRoom, float share, int width, bool isLoop) {
    Room room(width);
    if (isLoop)
        for (const float value : inRoom) room.Next(value);  // what is still in the air when it begins again
    for (size_t i = 0; i < side.size(); ++i) side[i] += share * room.Next(inRoom[i]);
}

void Amplify(Samples& samples, float factor) {
    for (auto* side : {&samples.left, &samples.right})
        for (float& value : *side) value *= factor;
}

// What nobody hears any more would still keep one of the game's voices from others.
void EndSoftly(Samples& samples, float peak) {
    size_t end = samples.left.size();
    while (end > 1 && std::max(std::abs(samples.left[end - 1]), std::abs(samples.right[end - 1])) < 0.01f * peak) --end;
    const size_t fade = std::min<size_t>(end / 3, Rate / 20);
    for (auto* side : {&samples.left, &samples.right}) {
        side->resize(end);
        for (size_t i = 0; i < fade; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(fade);
            (*side)[end - 1 - i] *= share * share;
        }
    }
}

// Ears hear high tones better than low ones: a shelf above 1.7 kHz, and little below 40 Hz.
struct Ear {
    float Next(float value) {
        const float shelved =
            1.5308412f * value - 2.6509799f * _in1 + 1.1690790f * _in2 + 1.6636551f * _shelf1 - 0.7125955f * _shelf2;
        _in2 = _in1;
        _in1 = value;
        const float heard = shelved - 2 * _shelf1 + _shelf2 + 1.9891696f * _out1 - 0.9891990f * _out2;
        _shelf2 = _shelf1;
        _shelf1 = shelved;
        _out2 = _out1;
        _out1 = heard;
        return heard;
    }

    float _in1 = 0, _in2 = 0, _shelf1 = 0, _shelf2 = 0, _out1 = 0, _out2 = 0;
};
}

float LoudnessOf(const Samples& samples) {
    Ear left, right;
    constexpr size_t moment = Rate / 10;
    std::vector<double> sums{0};
    for (size_t i = 0; i < samples.left.size(); ++i) {
        const double l = left.Next(samples.left[i]), r = right.Next(samples.right[i]);
        sums.push_back(sums.back() + (l * l + r * r) / 2);
    }
    double loudest = 1e-12;
    for (size_t i = 0; i + 1 < sums.size(); i += moment / 4)
        loudest = std::max(loudest, (sums[std::min(i + moment, sums.size() - 1)] - sums[i]) / moment);
    return static_cast<float>(10 * std::log10(loudest));
}

Samples Play(const Sound& sound) {
    const bool isLoop = sound.loop > 0;
    float seconds = sound.loop;
    std::vector<std::vector<Note>> notes;
    for (const Voice& voice : sound.voices) {
        notes.push_back(NotesOf(voice));
        for (const Note& note : notes.back())
            if (!isLoop) seconds = std::max(seconds, note.start + SecondsOf(voice, note) + (sound.room > 0 ? 0.8f : 0));
    }
    Samples samples{std::vector<float>(static_cast<size_t>(seconds * Rate) + 1), {}};
    samples.right = samples.left;
    Samples inRoom = samples;
    uint32_t seed = 1;
    for (size_t i = 0; i < notes.size(); ++i)
        for (const Note& note : notes[i])
            for (const float side : sound.voices[i].wide > 0 ? std::vector{-1.f, 1.f} : std::vector{0.f}) {
                Voice voice = sound.voices[i];
                Note played = note;
                played.frequency *= std::exp2(side * voice.wide / 24);
                if (side != 0) voice.pan = side;
                PlayNote(voice, played, seed += 0x9E3779B9, samples, inRoom, isLoop);
            }
    AddRoom(samples.left, inRoom.left, sound.room, 0, isLoop);
    AddRoom(samples.right, inRoom.right, sound.room, 23, isLoop);

    Amplify(samples, std::pow(10.f, (sound.loudness - LoudnessOf(samples)) / 20));
    float peak = 0;
    for (const auto* side : {&samples.left, &samples.right})
        for (const float value : *side) peak = std::max(peak, std::abs(value));
    if (peak > 0.89f) Amplify(samples, 0.89f / peak);
    if (!isLoop) EndSoftly(samples, std::min(peak, 0.89f));
    return samples;
}

void SaveWav(const Samples& samples, const std::string& file) {
    std::string bytes;
    // little-endian, as this machine is.
    const auto add = [&](auto value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); };
    const uint32_t size = static_cast<uint32_t>(samples.left.size() * 4);
    bytes += "RIFF";
    add(size + 36);
    bytes += "WAVEfmt ";
    add(uint32_t{16});
    add(uint16_t{1});
    add(uint16_t{2});
    add(uint32_t{Rate});
    add(uint32_t{Rate * 4});
    add(uint16_t{4});
    add(uint16_t{16});
    bytes += "data";
    add(size);
    for (size_t i = 0; i < samples.left.size(); ++i)
        for (const float value : {samples.left[i], samples.right[i]})
            add(static_cast<int16_t>(std::lround(std::clamp(value, -1.f, 1.f) * 32767)));
    std::ofstream stream(file, std::ios::binary);
    if (!stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        throw std::runtime_error(Text("'", file, "' can't be written"));
}
