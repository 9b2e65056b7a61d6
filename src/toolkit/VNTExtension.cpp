#include "toolkit/VNTExtension.h"
#include "base/Numbers.h"
#include "render/Camera.h"
#include "toolkit/Wording.h"
#include "ui/Canvas.h"
#include "ui/Graphic.h"

// Scaled is the precision in which the number is divided; it shows in the last digit. Whole numbers come as double, so
// that none is rounded up to the next letter.
template <class Scaled, class Number>
static std::string Shorten(Number value) {
    struct Step {
        double from, unit;
        std::string_view pattern;
    };
    constexpr Step steps[] = {{1e12, 1e12, "#,0.0'T'"}, {1e9, 1e9, "#.00'B'"}, {1e7, 1e6, "#.0'M'"},
                              {1e6, 1e6, "#.00'M'"},    {1e4, 1e3, "#.0'K'"},  {1e3, 1e3, "#.00'K'"}};
    for (const auto& [from, unit, pattern] : steps)
        if (value >= static_cast<Number>(from))
            return FormatNumber(static_cast<Scaled>(value) / static_cast<Scaled>(unit), pattern);
    return FormatNumber(value, "0.##");
}
std::string VNTExtension::ToStringShort(int value) { return Shorten<float, double>(value); }
std::string VNTExtension::ToStringShort(long long value) { return Shorten<float>(static_cast<double>(value)); }
std::string VNTExtension::ToStringShort(float value) { return Shorten<float>(value); }
std::string VNTExtension::ToStringShort(double value) { return Shorten<double>(value); }

std::string VNTExtension::SecondsToTimeString(int seconds) {
    return WrittenTime(seconds % 86400, {{3600, "{1}H[ {2}M]"}, {60, "{2}M[ {3}S]"}, {0, "[{3}S]"}});
}
std::string VNTExtension::SecondsToHourString(int seconds) {
    const int hours = std::max(seconds, 0) / 3600 % 24;
    return hours == 0 ? "" : Text(hours, hours == 1 ? " HOUR" : " HOURS");
}

Tween VNTExtension::RevealText(Label& label, float duration, float delay, std::function<void()> onComplete) {
    label.visibleCharacters = 0;
    return Tween::Count(label, 0, label.CharacterCount(), duration,
                        [&label](int count) { label.visibleCharacters = count; })
        .Along(Linear)
        .After(delay)
        .InRealTime()
        .Then(&label, [&label, onComplete = std::move(onComplete)] {
            label.visibleCharacters = -1;
            if (onComplete) onComplete();
        });
}

Tween VNTExtension::DOSetText(Label& label, int first, int second, float duration) {
    return Tween::Count(label, first, second, duration, [&label](int value) { label.text = ToStringShort(value); });
}
Tween VNTExtension::DOSetText(Label& label, float first, float second, float duration, std::string suffix) {
    return Tween::Change(label, duration, [&label, first, second, suffix = std::move(suffix)](float progress) {
        label.text = ToStringShort(Mixed(first, second, progress)) + suffix;
    });
}

void VNTExtension::ToggleCanvasGroup(CanvasGroup& group, bool state, float duration, bool changeActiveState) {
    Tweens::CompleteAll(group);
    group.blocksInput = group.isInteractable = state;
    Tween fade = Tween::To<&CanvasGroup::alpha>(group, state, duration).Along(Linear).InRealTime();
    if (!changeActiveState) return;
    if (state) fade.OnStart(&group, [&group] { group.Object().SetActive(true); });
    fade.Then(&group, [&group, state] { group.Object().SetActive(state); });
}

int VNTExtension::RoundMin(int value, int roundTo) {
    return value <= 0 || roundTo <= 0 ? value : value - value % roundTo;
}
int VNTExtension::RoundMax(int value, int roundTo) {
    return value <= 0 || roundTo <= 0 || value % roundTo == 0 ? value : RoundMin(value, roundTo) + roundTo;
}

Area VNTExtension::WorldRect(const Rectangle& rectangle) {
    return Area::Around(rectangle.WorldMiddle(), rectangle.Size() * rectangle.Object().WorldScale());
}

bool VNTExtension::Overlaps(const Rectangle& a, const Rectangle& b, bool allowInverse) {
    const auto areaOf = [allowInverse](const Rectangle& rectangle) {
        const Area area = WorldRect(rectangle);
        return allowInverse ? Area::Around(area.Middle(), {std::abs(area.Width()), std::abs(area.Height())}) : area;
    };
    return !areaOf(a).Cut(areaOf(b)).IsEmpty();
}

float VNTUtility::Map(float value, float sourceMin, float sourceMax, float destMin, float destMax) {
    if (value <= sourceMin) return destMin;
    if (value >= sourceMax) return destMax;
    return (value - sourceMin) / (sourceMax - sourceMin) * (destMax - destMin) + destMin;
}
int VNTUtility::MapToInt(float value, int sourceMin, int sourceMax, int destMin, int destMax) {
    return ToInt(Map(value, static_cast<float>(sourceMin), static_cast<float>(sourceMax), static_cast<float>(destMin),
                     static_cast<float>(destMax)));
}

Vector VNTUtility::CalculateQuadraticeCurve(float t, Vector p0, Vector p1, Vector p2) {
    return p0 * ((1 - t) * (1 - t)) + p1 * (2 * (1 - t) * t) + p2 * (t * t);
}

bool VNTUtility::IsOutOfView(Vector position, const Camera& camera) {
    const Vector place = camera.ToViewport(position);
    return !(place.x > -0.2f && place.x < 1.2f && place.y > -0.2f && place.y < 1.2f);
}

Tween VNTExtension::UpdateText(Label& label, int startCount, int endCount, float duration, const TextCount& count) {
    label.text = ToStringShort(startCount) + count.suffix;
    if (count.OnStart) Tween::Delay(label, count.delay, count.OnStart);
    const auto show = [&label, count, startCount, endCount](float share) {
        label.text = count.prefix + ToStringShort(std::lerp(startCount, endCount, share)) + count.suffix;
        if (count.OnUpdate) count.OnUpdate();
    };
    Tween counting = Tween::Change(label, duration, show);
    return count.OnComplete ? counting.Then(&label, count.OnComplete) : counting;
}

void VNTExtension::ScrollToChildRectTransform(Rectangle& content, const Rectangle& target) {
    RebuildLayout(content.Object());
    content.SetPlace(Vector{} - content.Object().ToLocal(target.WorldPosition()));
}

std::vector<Vector> VNTUtility::CreatePathBetweenPoints(int numberOfPoints, Vector p0, Vector p1, Vector p2) {
    std::vector<Vector> points{p0};
    for (int i = 1; i <= numberOfPoints; ++i)
        points.push_back(
            CalculateQuadraticeCurve(static_cast<float>(i) / static_cast<float>(numberOfPoints), p0, p1, p2));
    return points;
}

float VNTUtility::ConvertToFloat(std::string_view text) { return static_cast<float>(ConvertToDouble(text)); }

double VNTUtility::ConvertToDouble(std::string_view text) {
    std::string digits(text);
    std::erase(digits, ',');
    double value = 0;
    if (!text.empty() && !ParseNumber(digits, value)) throw std::runtime_error(Text("'", text, "' is no number"));
    return value;
}
