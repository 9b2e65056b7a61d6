#pragma once
#include "base/Date.h"

// What a device holds and says when a test, a script or a tool starts the game on it.
struct Opening {
    int chapter = 0, stage = 0;               // a player who is past chapter 0 starts in the lobby
    bool isNewcomer = false;                  // otherwise the lobby has told and taught such a player all it has to
    std::map<std::string, std::string> save;  // JSON by document: {{"CloudChapterData", R"({"ch_d_ci": 2})"}}
    std::map<std::string, int> preferences;
    std::map<std::string, std::string> remote;  // JSON by key
    std::string servers;                        // in place of content/save/Servers.json
    std::map<std::string, std::string> stored;  // JSON by key, in the SaveStore
    Date clock{2027, 1, 6, 10};                 // a Wednesday
    uint64_t seed = 1;
    std::string language;         // "DE", as if the player had chosen it
    std::string scene = "First";  // any other opens without the game's start
};

// The whole game from its first scene on, in the data folder that is open. Its time moves only when its world is told
// to.
class Session {
public:
    explicit Session(Opening opening);

    ~Session() { SendLast(); }

    World& GetWorld() { return *_world; }
    static bool IsLoading();           // the start, or the way to another scene
    static void Pass(double seconds);  // at once, as on a device that sleeps with the game open
    // After a frame that took no time: a server and the background thread get theirs.
    static void LetOthersCatchUp(float frameSeconds);
    void Restart(double secondsAway = 0);  // closes the game in good order, and starts it on what it has saved
    // The same without a last word: the next start finds the disk as the last frame could have left it.
    void Kill(double secondsAway = 0);

private:
    void Start();
    void SendLast();  // what the player did last, his other device is to know

    Opening _opening;
    std::optional<World> _world;
};
