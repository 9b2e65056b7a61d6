#include "input/Pointer.h"
#include <algorithm>
#include <deque>
#include <vector>

namespace {
struct News {
    enum class Kind { Press, Move, Release } kind;
    Vector position;
};
struct PointerState {
    Vector position;
    bool isDown = false, wentDown = false, wentUp = false, isOnInterface = false;
};
std::deque<News> news;    // not yet seen
PointerState state;
std::vector<int> pressedKeys, seenKeys;
std::string typed;
}

Vector Pointer::Position() { return state.position; }
bool Pointer::IsDown() { return state.isDown; }
bool Pointer::WentDown() { return state.wentDown; }
bool Pointer::WentUp() { return state.wentUp; }
bool Pointer::IsOnInterface() { return state.isOnInterface; }
void Pointer::GiveToInterface() { state.isOnInterface = true; }

void Pointer::Press(Vector position) { news.push_back({News::Kind::Press, position}); }
void Pointer::MoveTo(Vector position) { news.push_back({News::Kind::Move, position}); }
void Pointer::Release() { news.push_back({News::Kind::Release, {}}); }

bool Keyboard::WentDown(int key) { return std::ranges::find(seenKeys, key) != seenKeys.end(); }
std::string Keyboard::TakeText() { return std::exchange(typed, {}); }
void Keyboard::Press(int key) { pressedKeys.push_back(key); }
void Keyboard::Type(std::string_view text) { typed += text; }

void SampleInput() {
    seenKeys = std::exchange(pressedKeys, {});
    if (state.wentUp) state.isOnInterface = false;    // who asks in the frame of the release still gets the truth
    state.wentDown = state.wentUp = false;
    while (!news.empty() && !state.wentDown && !state.wentUp) {
        const auto [kind, position] = news.front();
        news.pop_front();
        if (kind != News::Kind::Release) state.position = position;
        if (kind == News::Kind::Press) state.wentDown = !state.isDown;
        if (kind == News::Kind::Release) state.wentUp = state.isDown;
        state.isDown = (state.isDown || state.wentDown) && !state.wentUp;
    }
}
