#include "input/Pointer.h"
#include <algorithm>
#include <deque>
#include <vector>

namespace {
struct PointerNews {
    enum class Kind { Press, Move, Release } kind;
    Vector position;
    bool isFinger = true;
};
struct PointerState {
    Vector position;
    float wheel = 0, unseenWheel = 0;
    bool isDown = false, wentDown = false, wentUp = false, isOnInterface = false, isFinger = true;
};
std::deque<PointerNews> pointerNews;  // not yet seen
PointerState pointer;
std::vector<int> pressedKeys, seenKeys;
std::string typed;
}

Vector Pointer::Position() { return pointer.position; }
bool Pointer::IsDown() { return pointer.isDown; }
bool Pointer::WentDown() { return pointer.wentDown; }
bool Pointer::WentUp() { return pointer.wentUp; }
float Pointer::Wheel() { return pointer.wheel; }
bool Pointer::IsOnInterface() { return pointer.isOnInterface; }
bool Pointer::IsFinger() { return pointer.isFinger; }
void Pointer::GiveToInterface() { pointer.isOnInterface = true; }

void Pointer::Press(Vector position, bool isFinger) {
    pointerNews.push_back({PointerNews::Kind::Press, position, isFinger});
}
void Pointer::MoveTo(Vector position) { pointerNews.push_back({PointerNews::Kind::Move, position}); }
void Pointer::Release() { pointerNews.push_back({PointerNews::Kind::Release, {}}); }
void Pointer::TurnWheel(float notches) { pointer.unseenWheel += notches; }

bool Keyboard::WentDown(int key) { return std::ranges::find(seenKeys, key) != seenKeys.end(); }
std::string Keyboard::TakeText() { return std::exchange(typed, {}); }
void Keyboard::Press(int key) { pressedKeys.push_back(key); }
void Keyboard::Type(std::string_view text) { typed += text; }

void SampleInput() {
    seenKeys = std::exchange(pressedKeys, {});
    pointer.wheel = std::exchange(pointer.unseenWheel, 0);
    if (pointer.wentUp) pointer.isOnInterface = false;  // who asks in the frame of the release still gets the truth
    pointer.wentDown = pointer.wentUp = false;
    while (!pointerNews.empty() && !pointer.wentDown && !pointer.wentUp) {
        const auto [kind, position, isFinger] = pointerNews.front();
        pointerNews.pop_front();
        if (kind != PointerNews::Kind::Release) pointer.position = position;
        if (kind == PointerNews::Kind::Press) {
            pointer.wentDown = !pointer.isDown;
            pointer.isFinger = isFinger;
        }
        if (kind == PointerNews::Kind::Release) pointer.wentUp = pointer.isDown;
        pointer.isDown = (pointer.isDown || pointer.wentDown) && !pointer.wentUp;
    }
}
