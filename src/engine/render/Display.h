#pragma once
#include "base/Event.h"
#include "render/Sprite.h"

// The window, or a picture of the same size that nobody sees. All that draws works without it, too.
class Display {
public:
    enum class Kind { Window, Hidden };
    static bool Open(Kind kind, std::string_view title);  // false without a display; throws for a useless one
    static void SetIcon(const Sprite& icon);
    static void Close();
    static bool IsOpen();
    static inline float renderScale = 1;  // below 1 the window is drawn with fewer pixels and stretched

    static void DrawWorld();                           // cameras, world, canvases, in the picture of this frame
    static void Show();                                // brings it to the window
    static Sprite::Pixels Picture();                   // what was drawn last, 1080 x 1920
    static bool SavePicture(const std::string& file);  // PNG
    static bool HandleEvents();  // pointer, keys, size of the window; false when the player closes it
    // The player has turned to another window, or left the game for another on a phone (true); or he is back.
    static inline Event<bool> OnAwayEvent;
};
