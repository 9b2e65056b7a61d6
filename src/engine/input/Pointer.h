#pragma once
#include "base/Vector.h"
#include <string>
#include <string_view>

// The one finger or mouse that plays. Places are in the 1080 x 1920 picture, from its lower left corner, whatever the
// window's size is.
struct Pointer {
    static Vector Position();
    static bool IsDown();
    static bool WentDown();       // in this frame
    static bool WentUp();         // in this frame; a lost or cancelled touch counts as up
    static float Wheel();         // notches in this frame; away from the player is positive
    static bool IsOnInterface();  // its press began on an element of the interface, and belongs to it until it is over
    static void GiveToInterface();  // by the interface, in the frame of the press
    static bool IsFinger();         // it hides what lies under it, as a mouse does not

    // From the window, from tests and from scripts. They are seen from the next frame on, one press or release a frame.
    static void Press(Vector position, bool isFinger = true);
    static void MoveTo(Vector position);
    static void Release();
    static void TurnWheel(float notches);
};

struct Keyboard {
    static constexpr int WithControl = 1 << 24;  // added to the code of a key that is pressed with it
    static bool WentDown(int key);               // in this frame; an SDL key code
    static std::string TakeText();               // what was typed since it was last asked
    static void Press(int key);
    static void Type(std::string_view text);
};

void SampleInput();  // by the frame loop, before everything else
