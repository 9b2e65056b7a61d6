#include "tween/Curve.h"
#include "base/Vector.h"
#include <algorithm>

using Shape = float(float, float);

// Every curve is given by its first half; out is in backwards, and in-out is both, each in half the time.
template <Shape In> static float Out(float t, float overshoot) { return 1 - In(1 - t, overshoot); }
template <Shape In> static float InOut(float t, float overshoot) {
    return t < 0.5f ? In(2 * t, overshoot) / 2 : 1 - In(2 - 2 * t, overshoot) / 2;
}

static float Sine(float t, float) { return t == 1 ? 1 : 1 - std::cos(t * Pi / 2); }
static float Quad(float t, float) { return t * t; }
static float Cubic(float t, float) { return t * t * t; }
static float Quart(float t, float) { return t * t * t * t; }
static float Quint(float t, float) { return t * t * t * t * t; }
static float Expo(float t, float) { return t == 0 ? 0 : std::exp2(10 * (t - 1)); }
static float Circ(float t, float) { return 1 - std::sqrt(std::max(0.f, 1 - t * t)); }
static float Back(float t, float overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }
static float Elastic(float t, float amplitude) {
    if (t == 0 || t == 1) return t;
    amplitude = std::max(amplitude, 1.f);
    constexpr float period = 0.3f;
    const float shift = period / (2 * Pi) * std::asin(1 / amplitude);
    return -amplitude * std::exp2(10 * (t - 1)) * std::sin((t - 1 - shift) * 2 * Pi / period);
}
static float Bounce(float t, float) {
    t = 1 - t;
    constexpr float height = 7.5625f, width = 2.75f;
    float from = 0, lift = 0;
    if (t >= 2.5f / width) {
        from = 2.625f;
        lift = 0.984375f;
    } else if (t >= 2 / width) {
        from = 2.25f;
        lift = 0.9375f;
    } else if (t >= 1 / width) {
        from = 1.5f;
        lift = 0.75f;
    }
    const float x = t - from / width;
    return 1 - (height * x * x + lift);
}

const Curve Linear{[](float t, float) { return t; }};
const Curve InSine{Sine}, OutSine{Out<Sine>}, InOutSine{InOut<Sine>}, InQuad{Quad}, OutQuad{Out<Quad>},
    InOutQuad{InOut<Quad>}, InCubic{Cubic}, OutCubic{Out<Cubic>}, InOutCubic{InOut<Cubic>}, InQuart{Quart},
    OutQuart{Out<Quart>}, InOutQuart{InOut<Quart>}, InQuint{Quint}, OutQuint{Out<Quint>}, InOutQuint{InOut<Quint>},
    InExpo{Expo}, OutExpo{Out<Expo>}, InOutExpo{InOut<Expo>}, InCirc{Circ}, OutCirc{Out<Circ>}, InOutCirc{InOut<Circ>},
    InBack{Back}, OutBack{Out<Back>}, InOutBack{InOut<Back>}, InElastic{Elastic}, OutElastic{Out<Elastic>},
    InOutElastic{InOut<Elastic>}, InBounce{Bounce}, OutBounce{Out<Bounce>}, InOutBounce{InOut<Bounce>};

Vector Shaken(float progress, int shakes, bool fadesOut) {
    if (progress == 1) return {};
    const auto corner = [](int index) {
        return index == 0 ? Vector{} : Turned({1}, static_cast<float>(index) * 137.5f + (index % 2 ? 180.f : 0.f));
    };
    const float place = progress * static_cast<float>(std::max(shakes, 1));
    const int from = static_cast<int>(place);
    return Mixed(corner(from), corner(from + 1), place - static_cast<float>(from)) * (fadesOut ? 1 - progress : 1);
}

static const struct {
    std::string_view name;
    const Curve& curve;
} names[] = {
    {"Linear", Linear},         {"InSine", InSine},         {"OutSine", OutSine},        {"InOutSine", InOutSine},
    {"InQuad", InQuad},         {"OutQuad", OutQuad},       {"InOutQuad", InOutQuad},    {"InCubic", InCubic},
    {"OutCubic", OutCubic},     {"InOutCubic", InOutCubic}, {"InQuart", InQuart},        {"OutQuart", OutQuart},
    {"InOutQuart", InOutQuart}, {"InQuint", InQuint},       {"OutQuint", OutQuint},      {"InOutQuint", InOutQuint},
    {"InExpo", InExpo},         {"OutExpo", OutExpo},       {"InOutExpo", InOutExpo},    {"InCirc", InCirc},
    {"OutCirc", OutCirc},       {"InOutCirc", InOutCirc},   {"InBack", InBack},          {"OutBack", OutBack},
    {"InOutBack", InOutBack},   {"InElastic", InElastic},   {"OutElastic", OutElastic},  {"InOutElastic", InOutElastic},
    {"InBounce", InBounce},     {"OutBounce", OutBounce},   {"InOutBounce", InOutBounce}};

void ReadValue(Curve& value, const Node& node, Reading&) {
    const std::string_view text = node.text;
    const size_t blank = std::min(text.find(' '), text.size());
    for (const auto& [name, curve] : names) {
        if (name != text.substr(0, blank)) continue;
        value = curve;
        if (blank < text.size() && !ParseNumber(text.substr(blank + 1), value.overshoot)) break;
        return;
    }
    Mistake(node, Text("'", text, "' is no curve"));
}

void WriteValue(const Curve& value, Node& node, const Writing& writing) {
    for (const auto& [name, curve] : names)
        if (curve.shape == value.shape)
            return WriteValue(value.overshoot == curve.overshoot ? std::string(name) : Text(name, " ", value.overshoot),
                              node, writing);
}

void KeyedCurve::Key::Describe(Description& key) { key.Fields<&Key::x, &Key::y, &Key::slopeIn, &Key::slopeOut>(); }

float KeyedCurve::At(float x) const {
    if (keys.empty()) return 0;
    if (x <= keys.front().x) return keys.front().y;
    for (size_t i = 1; i < keys.size(); ++i) {
        const Key &from = keys[i - 1], &to = keys[i];
        if (x >= to.x) continue;
        const float width = to.x - from.x, t = (x - from.x) / width, u = 1 - t;  // a cubic that meets both slopes
        return (1 + 2 * t) * u * u * from.y + t * u * u * width * from.slopeOut + t * t * (3 - 2 * t) * to.y -
               t * t * u * width * to.slopeIn;
    }
    return keys.back().y;
}
