#pragma once
#include <string>
#include <string_view>

// What the machine is, and the few things it can do for the game. Tests set the facts they need.
struct Device {
    enum class Network { None, Carrier, Local };

    static int MemoryMegabytes();
    static int ProcessorCount();
    static int GraphicsMegabytes();
    static std::string Language();  // "en", "pt-BR"
    static std::string Version();   // of the game: "0.1.0"
    static std::string NewId();     // that nobody else has: "3f2504e0-4f89-4d3a-9a0c-0305e82c3301"
    static int UtcOffsetSeconds();  // of its time zone, now
    static bool IsDeveloperBuild();
    static int UtcOffsetSeconds(double unixSeconds);  // how far its own clock is ahead at that moment

    static inline Network network = Network::Local;
    static void NoticeNetwork();  // asks the system, once a second at most
    static inline bool allowsHaptics = true;
    static inline int frameRate = 60;  // wanted

    static void Tap(bool isHeavy);            // haptics; silent where there are none
    static void Copy(std::string_view text);  // to the clipboard
    static std::string Pasted();
    static bool OpenLink(std::string_view address);  // https only
    static inline int taps = 0;                      // since the start; tests count them
};
