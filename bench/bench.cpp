// The program behind tools/bench, which says how it is used. A frame at 60 a second has 16.7 ms for everything.
#include "Cost.h"
#include "app/Game.h"
#include "assets/Content.h"
#include "render/Renderer.h"
#include "render/Sprite.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include "toolkit/KTimer.h"
#include <cstdio>
#include <numeric>

// The test piece of three measurements: its frame handler moves an object, Hear listens to an
// event, and Sleep is a routine that waits.
class Mover : public Component {
public:
    void OnFrame() override { Object().position.x += speed * Time::Step(); }
    void Hear(int amount) { speed += static_cast<float>(amount); }
    // A million seconds of game time are far more than the frames of 0.001 s add up to, so no
    // routine wakes while it is measured.
    Routine Sleep() { co_await GameSeconds(1e6f); }
    float speed = 1;
};

// Shared by the measurements, so each one that uses it has to assign its own count first.
static std::vector<Vector> places;  // what the bare loops work on

// From the first step to the list of triangles that a display gets.
static Cost ObjectsMovedAndDrawn(int count) {
    World world;
    for (int i = 0; i < count; ++i) {
        SceneObject& object = world.Root().AddChild("mover");
        object.Add<Mover>();
        object.Add<SpriteRenderer>().sprite = Content::Get<Sprite>("icons/turret");
    }
    // One frame goes by untimed, so that what new objects do only once isn't part of the figure.
    world.Frame(0.01f);
    Sight sight;
    Painter painter;
    const Placement camera{{540, 960}, {100}, {0, 100}};
    places.assign(static_cast<size_t>(count), {});
    std::vector<std::array<MeshPoint, 4>> meshes(places.size());
    // The parts of a braced list are worked out from left to right: the engine is timed first, and
    // the bare loop then finds the Time::Step of its last frame.
    return {Milliseconds([&] {
                world.Frame(0.001f);
                painter.Begin(1);
                sight.Collect(world.Root());
                sight.Draw(painter, &camera);
            }),
            Milliseconds([&] {
                // Each place is moved and gets the four corners of a square, through the same
                // camera as above. The index x + 2 * y puts (0,0), (1,0), (0,1) and (1,1) at 0, 1,
                // 2 and 3.
                for (size_t i = 0; i < places.size(); ++i) {
                    places[i].x += Time::Step();
                    for (const float x : {0.f, 1.f})
                        for (const float y : {0.f, 1.f})
                            meshes[i][static_cast<size_t>(x + 2 * y)] = {
                                camera(places[i] + Vector{x, y}), {x, y}, White};
                }
            })};
}

static Cost RunningTweens(int count) {
    World world;
    // A tween lasts 10000 s and a frame 0.001 s, so all of them are still running at the end and
    // the load stays the same.
    for (int i = 0; i < count; ++i) Tween::Move(world.Root().AddChild("moved"), {1}, 1e4f);
    places.assign(static_cast<size_t>(count), {});
    return {Milliseconds([&] { world.Frame(0.001f); }), Milliseconds([elapsed = 0.f]() mutable {
                elapsed += 0.001f;
                for (Vector& place : places) place = Mixed(Vector{}, Vector{1}, OutQuad.At(elapsed / 1e4f));
            })};
}

static Cost RunningTimers(int count) {
    World world;
    std::vector<std::unique_ptr<KTimer>> timers;
    // The list keeps the timers alive while they are measured. It is declared after the world, so
    // they are gone before the root that they were made with.
    for (int i = 0; i < count; ++i) timers.emplace_back(std::make_unique<KTimer>(world.Root()))->Start(1e4f);
    std::vector<float> left(static_cast<size_t>(count), 1e4f);
    // A volatile has to be written, so the compiler can't drop the loop that works out its value.
    // The awake of WaitingRoutines serves the same end.
    volatile int finished = 0;
    return {Milliseconds([&] { world.Frame(0.001f); }), Milliseconds([&] {
                int over = 0;
                // Takes the step off, stops at 0, stores the rest and adds 1 if nothing is left,
                // all in one expression.
                for (float& time : left) over += (time = std::max(time - Time::Step(), 0.f)) <= 0;
                finished = over;
            })};
}

// The count is that of raises, not of calls: 10000 raises reach five listeners, which makes 50000
// calls on either side.
static Cost RaisedEvents(int count) {
    World world;
    Event<int> event;
    std::vector<Mover*> movers;
    for (int i = 0; i < 5; ++i) movers.push_back(&world.Root().AddChild("listener").Add<Mover>());
    for (Mover* mover : movers) event.Add<&Mover::Hear>(mover);
    void (Mover::* volatile hear)(int) = &Mover::Hear;  // or nothing would be called at all
    return {Milliseconds([&] {
                for (int i = 0; i < count; ++i) event.Raise(1);
            }),
            Milliseconds([&] {
                for (int i = 0; i < count; ++i)
                    for (Mover* mover : movers) (mover->*hear)(1);
            })};
}

static Cost WaitingRoutines(int count) {
    World world;
    Mover& mover = world.Root().AddChild("sleeper").Add<Mover>();
    // All routines wait on the same object, so the figure shows the cost of waiting and not that
    // of many objects.
    for (int i = 0; i < count; ++i) mover.Sleep();
    std::vector<double> due(static_cast<size_t>(count), 1e6);
    volatile size_t awake = 0;
    return {Milliseconds([&] { world.Frame(0.001f); }), Milliseconds([&] {
                size_t over = 0;
                for (const double time : due) over += time <= Time::Game();
                awake = over;
            })};
}

static Cost LoadedContent(int times) {
    std::vector<std::string> files;
    // Paths are listed without their endings, so each ending is tried, and those that can be read
    // are kept. One path may give several files, such as a picture and its .json. This search
    // isn't timed.
    for (const std::string& path : Content::List(""))
        for (const char* ending : {".json", ".csv", ".png", ".wav", ".ogg"})
            if (std::string bytes; Content::ReadFile(path + ending, bytes)) files.push_back(path + ending);
    size_t sum = 0;
    return {Milliseconds([times] {
                // The content is opened anew in each round, so that loading starts from the
                // beginning every time.
                for (int i = 0; i < times; ++i) {
                    OpenContent();
                    Content::All<Asset>("");
                }
            }),
            Milliseconds([&] {
                std::string bytes;
                for (int i = 0; i < times; ++i)
                    for (const std::string& file : files) {
                        // The bare side reads the same files into one buffer and adds up their
                        // bytes, so that each byte is really touched. It does no decoding, which
                        // is what the ratio shows.
                        Content::ReadFile(file, bytes);
                        sum = std::accumulate(bytes.begin(), bytes.end(), sum);
                    }
            })};
}

static void ReportEngine() {
    const struct {
        const char* name;
        int count;
        Cost (*measure)(int count);
    } rows[] = {
        {"objects moved and drawn, a frame", 5000, ObjectsMovedAndDrawn},
        {"running tweens, a frame", 10000, RunningTweens},
        {"timers, a frame", 10000, RunningTimers},
        {"events raised to five handlers", 10000, RaisedEvents},
        {"waiting routines, a frame", 1000, WaitingRoutines},
        {"times all content loaded", 1, LoadedContent},
    };
    std::printf("\n%-42s %10s %12s %8s\n", "THE ENGINE", "ms", "x bare loop", "growth");
    for (const auto& [name, count, measure] : rows) {
        // Growth is the tenfold time divided by the single one. About 10 means that the cost keeps
        // step with the count; 1 ms and then 30 ms give 30, a cost that grows much faster.
        const Cost once = measure(count), tenfold = measure(count * 10);
        // Number, space and name take 8 + 1 + 33 = 42 places, the width of the title above, so the
        // columns stay in line.
        std::printf("%8d %-33s %10.3f %12.1f\n", count, name, once.milliseconds, once.milliseconds / once.bare);
        std::printf("%8d %-33s %10.3f %12.1f %8.1f\n", count * 10, name, tenfold.milliseconds,
                    tenfold.milliseconds / tenfold.bare, tenfold.milliseconds / once.milliseconds);
    }
}

// A figure without a goal keeps INFINITY. It is printed for comparison and can't be missed.
struct Figure {
    const char* name;
    double value, most = INFINITY;
};

// The goals are those of our build machine, with nothing else running. Answers whether all are met.
static bool Report(const char* title, std::initializer_list<Figure> figures) {
    bool areMet = true;
    std::printf("\n%-53s %12s\n", title, "at most");
    for (const auto& [name, value, most] : figures) {
        std::printf("%-42s %10.3f", name, value);
        if (most < INFINITY) std::printf(" %12.3f%s", most, value > most ? "   missed" : "");
        std::puts("");
        // A value that is exactly at its goal meets it. The loop goes on after a miss, so the
        // table is always complete.
        areMet &= value <= most;
    }
    // Output into a pipe or file is held back in a buffer. Without this, a finished table might
    // show only after the next long part.
    std::fflush(stdout);
    return areMet;
}

static bool ReportGame() {
    const GameCost game = WholeGame();
    const std::initializer_list<Figure> figures = {
        {"start to the lobby with a full save, ms", game.loading.start, 1000},
        {"lobby to battle, ms", game.loading.toBattle, 300},
        {"    and back", game.loading.toLobby, 300},
        {"the slowest frame of a journey, ms", game.slowestFrame, 16},
        {"memory without a display, MB", game.megabytes, 250},
        {"    growth after the first day, %", game.growth, 10},
    };
    return Report("THE WHOLE GAME", figures);
}

// One of the larger files, which the compiler's cache is not asked for.
static bool ReportBuild() {
    const auto run = [](const char* command) {
        // A command that fails throws, so that a broken build ends the program with an error and
        // isn't reported as a quick one.
        if (std::system(command) != 0) throw std::runtime_error(Text("'", command, "' has failed"));
    };
    // Everything is brought up to date before the clock starts, so the timed build has only the
    // touched file to deal with. The paths are relative: the program has to be started in the
    // project's root folder.
    run("PRESET=dev tools/make brassward >/dev/null");
    const double milliseconds = MillisecondsOnce([&] {
        run("touch src/battle/GameManager.cpp");
        // Touching changes the file's time but not its content, so ccache would answer with the
        // old result. CCACHE_RECACHE makes it compile again.
        run("CCACHE_RECACHE=1 cmake --build --preset dev --target brassward bundles >/dev/null");
    });
    return Report("THE DAILY BUILD", {{"one touched file, compiled and linked, s", milliseconds / 1000, 3}});
}

static bool ReportBattle() {
    const Cost once = LateWave(300), tenfold = LateWave(3000);
    const FrameCost frame = CrowdedFrame(), allKinds = AllKindsFrame();
    const Growth growth = GrowthOverWaves();
    const LobbyCost lobby = Lobby();
    // The calls within this list run while it is built, after all those above it. Nothing is
    // printed until the last of them is done. The goal of 0 for objects outside pools allows no
    // growth at all, while a decrease meets it.
    const std::initializer_list<Figure> figures = {
        {"all passes of a late wave, ms a step", once.milliseconds, 0.108},
        {"    a bare loop", once.bare},
        {"ten times that battle, times the cost", tenfold.milliseconds / once.milliseconds, 20},
        {"    a bare loop", tenfold.bare / once.bare},
        {"what the passes keep, MB", LateWaveMegabytes(300), 1},
        {"that wave in the whole game, ms a frame", frame.mean, 2},
        {"    the slowest frames but 1 %", frame.slow, 2},
        {"all kinds at level 20, ms a frame", allKinds.mean, 1},
        {"    the slowest frames but 1 %", allKinds.slow, 2},
        {"from wave 10 to 100: objects outside pools, %", growth.outsidePools, 0},
        {"    with pools, which keep each new peak", growth.objects},
        {"    handlers, %", growth.handlers},
        {"    memory, %", growth.memory},
        {"an early stage, ms a second of play", MillisecondsASecondOfPlay(), 10},
        {"the lobby, ms a frame", lobby.frame, 0.5},
        {"the slowest of its screens to open, ms", lobby.slowestOpening, 16},
    };
    return Report("THE BATTLE", figures);
}

// Of all parts, or only of that one.
static bool AreGoalsMet(std::string_view only) {
    const auto isWanted = [only](std::string_view part) { return only.empty() || only == part; };
    // An unknown part is refused before the first measurement, as otherwise nothing would run and
    // the answer would be that all goals are met.
    if (std::ranges::none_of(std::array{"game", "battle", "engine", "build"}, isWanted))
        throw std::runtime_error("The first lines of tools/bench name its parts.");
    bool areMet = true;
    // This part has to come first: its processes are forks and inherit whatever this one has
    // loaded. After RegisterGame and OpenContent they would no longer start empty.
    if (isWanted("game")) areMet &= ReportGame();
    // The other parts save into this folder, which has to last until they are done, so it is held
    // up to the end of the function.
    const ScratchFolder folder;
    DataFolder::Open(folder.Path());
    RegisterGame();
    OpenContent();
    if (isWanted("battle")) areMet &= ReportBattle();
    if (isWanted("engine")) ReportEngine();  // afterwards: no battle finds the memory as scattered as this leaves it
    if (isWanted("build")) areMet &= ReportBuild();
    return areMet;
}

// The exit code is 0 if all goals are met, 1 if one is missed and 2 if something has thrown.
// Without an argument all parts run; words after the first are ignored.
int main(int count, char** words) {
    try {
        return AreGoalsMet(count > 1 ? words[1] : "") ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
