#pragma once
#include "base/Area.h"
#include "base/Random.h"
#include <utility>

class Camera;
class CanvasGroup;
class Label;
class Rectangle;

// What players read, fades of whole screens, and lists in random order.
namespace VNTExtension {
std::string ToStringShort(int value);  // 750, 1.50K, 12.3M
std::string ToStringShort(long long value);
std::string ToStringShort(float value);
std::string ToStringShort(double value);
std::string SecondsToTimeString(int seconds);  // "1H 5M", "2M 5S"; whole days don't show
std::string SecondsToHourString(int seconds);  // "5 HOURS"

// Types the text out, on real time.
Tween RevealText(Label& label, float duration, float delay = 0, std::function<void()> onComplete = nullptr);
// Counts from one number to the other, in short form.
Tween DOSetText(Label& label, int first, int second, float duration);
Tween DOSetText(Label& label, float first, float second, float duration, std::string suffix);
// Counts in short form, between a prefix and a suffix. Only the news of its start wait for the delay.
struct TextCount {
    std::string prefix, suffix;
    float delay = 0;
    std::function<void()> OnStart, OnUpdate, OnComplete;
};
Tween UpdateText(Label& label, int startCount, int endCount, float duration, const TextCount& count = {});
// Fades a screen in or out, on real time. It takes input, or none any more, at once.
void ToggleCanvasGroup(CanvasGroup& group, bool state, float duration = 0.2f, bool changeActiveState = true);

int RoundMin(int value, int roundTo);  // to a multiple; what is 0 or less stays
int RoundMax(int value, int roundTo);
Area WorldRect(const Rectangle& rectangle);  // as if it were not turned
// Edges that only touch don't. A mirrored one covers nothing, unless that is allowed.
bool Overlaps(const Rectangle& a, const Rectangle& b, bool allowInverse = false);
// Moves a list at once so that one of its children stands where its own pivot belongs.
void ScrollToChildRectTransform(Rectangle& content, const Rectangle& target);

template <class T>
T GetRandom(const std::vector<T>& list) {
    return list.empty() ? T{} : list[static_cast<size_t>(Random::Below(static_cast<int>(list.size())))];
}
template <class T>
void Shuffle(std::vector<T>& list) {
    for (size_t place = 0; place + 1 < list.size(); ++place)
        std::swap(
            list[place],
            list[static_cast<size_t>(Random::Between(static_cast<int>(place), static_cast<int>(list.size()) - 1))]);
}
template <class T>
std::vector<T> GetShuffle(std::vector<T> list) {
    Shuffle(list);
    return list;
}
}

namespace VNTUtility {
// From one range to another; what lies outside becomes the nearer end.
float Map(float value, float sourceMin, float sourceMax, float destMin, float destMax);
int MapToInt(float value, int sourceMin, int sourceMax, int destMin, int destMax);  // towards zero
Vector CalculateQuadraticeCurve(float t, Vector p0, Vector p1, Vector p2);
// One more than so many points of that curve, from p0 to p2.
std::vector<Vector> CreatePathBetweenPoints(int numberOfPoints, Vector p0, Vector p1, Vector p2);
float ConvertToFloat(std::string_view text);  // "1,200.5"; an empty text is 0, and what is no number throws
double ConvertToDouble(std::string_view text);
bool IsOutOfView(Vector position, const Camera& camera);  // a fifth of the picture beyond its edge
}
