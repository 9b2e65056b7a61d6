#include "core/TimeCounter.h"
#include "core/TimeFetcher.h"
#include "net/Http.h"
#include <doctest/doctest.h>

TEST_CASE("delayed calls come by real time, the last of two equal ones first") {
    Log::Capture log;
    World world;
    Time::SetScale(0);
    std::string heard;
    SceneObject& listener = world.Root().AddChild("listener");
    SceneObject& patient = world.Root().AddChild("patient");
    const auto say = [&](std::string what) { return Callback<>(&patient, [&heard, what] { heard += what; }); };
    CHECK(TimerManager::SetupInvoke(1, say("b")) == 1);
    TimerManager::SetupInvoke(1, say("a"));
    TimerManager::CancelInvoke(TimerManager::SetupInvoke(0.5f, say("cancelled")));
    TimerManager::SetupInvoke(0.5f, {&listener, [&] { heard += "gone"; }});
    TimerManager::SetupInvoke(0, {&patient, [&] {
                                      heard += "0";
                                      TimerManager::SetupInvoke(0, say("1"));  // not in the same frame
                                      throw std::runtime_error("oh");
                                  }});
    Destroy(listener);
    world.Frame(0.01f);
    CHECK(heard == "0");
    world.Frame(0.01f);
    CHECK(heard == "01");
    world.Run(0.97f);
    CHECK(heard == "01");
    world.Run(0.02f);
    CHECK(heard == "01ab");
    CHECK(log.lines == std::vector<std::string>{"(anonymous namespace)::TimeBehaviour on 'TimeManager': oh"});
}

// The device says it is the first of March, ten at night.
constexpr double Evening = 1772402400;
static const char* const sources[] = {"https://one.test/v2/server_time", "https://two.test/api/timezone/Etc/UTC",
                                      "https://three.test/api/Time/current/zone?timeZone=UTC"};

struct Clockwork {
    Clockwork() {
        Time::SetUtc(Evening);
        SceneObject& object = world.Root().AddChild("clock");
        object.SetActive(false);
        object.Add<TimeFetcher>().TimeApiUrls.assign(std::begin(sources), std::end(sources));
        object.SetActive(true);
    }
    ~Clockwork() { Http::Answer(nullptr); }

    Log::Capture log;
    World world;
};

TEST_CASE("the clock takes its time from the first source that has a sound answer") {
    const struct {
        const char *first, *second, *third;  // empty: it can't be reached
        const char* time;                    // empty: not trusted
    } cases[] = {
        {R"({"epoch_seconds": 1772445600})", "", "", "2026-03-02 10:00:00"},
        {R"({"epoch_seconds": 0})", R"({"datetime": "2026-03-02T12:00:00.123456+02:00"})", "", "2026-03-02 10:00:00"},
        {"", "no json", R"({"dateTime": "2026-03-02T10:00:00.1234567"})", "2026-03-02 10:00:00"},
        {"", "[]", "{}", ""}};
    for (const auto& [first, second, third, time] : cases) {
        CAPTURE(first);
        Http::Answer([&](const HttpRequest& request, HttpReply& reply) {
            const char* const answers[] = {first, second, third};
            reply.body = answers[std::ranges::find(sources, request.address) - sources];
            reply.status = 200;
            return !reply.body.empty();
        });
        Clockwork clock;
        CHECK(TimeFetcher::FreshRun());
        while (TimeFetcher::FreshRun()) clock.world.Frame(0.01f);
        CHECK(TimeFetcher::Trusted() == (*time != 0));
        if (*time) CHECK(TimeFetcher::UtcNow().Format("yyyy-MM-dd HH:mm:ss") == time);

        const Date before = TimeFetcher::UtcNow();  // turning the device's clock helps nobody
        Time::SetUtc(Evening + 1e6);
        clock.world.Frame(1);
        Time::Skip(1000);  // nor does letting it sleep
        CHECK(TimeFetcher::UtcNow() - before == doctest::Approx(1001));
    }
}

TEST_CASE("what a clock that was ahead has noted counts from when it was set right") {
    constexpr double Day = TimeFetcher::SecondsADay, Hour = 3600;
    const Date noted = Date::FromUnix(Evening + 100 * Day);
    const struct {
        double daysLater;  // than a Sunday evening
        double timeLeft, timeSince;
        bool isNewDay, isNewWeek;
    } starts[] = {{100, 5 * Hour, 0, false, false},
                  {0, 5 * Hour, 0, false, false},
                  {0.125, 2 * Hour, 3 * Hour, true, true},
                  {8, 5 * Hour - 8 * Day, 8 * Day, true, true}};
    const auto usual = std::exchange(TimeFetcher::ServerAddress, [] { return std::string("http://the.server"); });
    for (const auto& [daysLater, timeLeft, timeSince, isNewDay, isNewWeek] : starts) {
        CAPTURE(daysLater);
        Http::Answer([seconds = static_cast<long long>(Evening + daysLater * Day)](const HttpRequest& request,
                                                                                   HttpReply& reply) {
            reply.status = 200;
            reply.body = Text(R"({"epoch_seconds": )", seconds, "}");
            return request.address == "http://the.server";  // which is asked before any service of the web
        });
        Clockwork clock;
        while (TimeFetcher::FreshRun()) clock.world.Frame(0.01f);
        REQUIRE(TimeFetcher::Trusted());
        CHECK(std::abs(TimeFetcher::TimeLeft(noted.Plus(5 * Hour), 5 * Hour) - timeLeft) < 1);
        CHECK(std::abs(TimeFetcher::TimeSince(noted) - timeSince) < 1);
        CHECK(TimeFetcher::IsNewDay(noted) == isNewDay);
        CHECK(TimeFetcher::IsNewWeek(noted) == isNewWeek);
    }
    TimeFetcher::ServerAddress = usual;
}

static int newDays = 0;
static void CountDay() { ++newDays; }
static void Stumble() { throw std::runtime_error("over a day"); }

TEST_CASE("a new day is told around each midnight, once the clock is trusted") {
    std::string answer;
    Http::Answer([&](const HttpRequest&, HttpReply& reply) {
        reply.status = 200;
        reply.body = answer;
        return !answer.empty();
    });
    Clockwork clock;
    newDays = 0;
    TimeFetcher::OnNewDays.Add<&Stumble>();
    TimeFetcher::OnNewDays.Add<&CountDay>();
    while (TimeFetcher::FreshRun()) clock.world.Frame(0.01f);
    CHECK(newDays == 0);

    answer = R"({"dateTime": "2026-03-01T22:00:00.5"})";
    TimeFetcher::Refresh();
    while (TimeFetcher::FreshRun()) clock.world.Frame(0.01f);
    clock.world.Run(7195, 1);
    CHECK(newDays == 0);
    clock.world.Run(10, 0.25f);
    CHECK(newDays == 2);
    clock.world.Run(86380, 10);
    CHECK(newDays == 2);
    clock.world.Run(30, 0.25f);
    CHECK(newDays >= 3);  // the passes slip a frame each day
    TimeFetcher::OnNewDays.RemoveAll();
}

TEST_CASE("a countdown outlives the run, tells its end once and says what is left") {
    const struct {
        double seconds;
        const char* text;
    } cases[] = {{90061, "01d 01h 01m "}, {3661.9, "01h 01m 01s"}, {0.4, "00h 00m 00s"}, {-1, "-- : -- : --"}};
    for (const auto& [seconds, text] : cases) CHECK(TimeCounter::GetTimeFullString(seconds) == text);

    World world;
    const auto add = [&]() -> TimeCounter& {
        TimeCounter& counter = world.Root().AddChild("counter").Add<TimeCounter>();
        counter.saveKey = "offer";
        return counter;
    };
    CHECK(add().IsComplete());
    add().ResetTime(3601);
    TimeCounter& counter = add();
    counter.updateActive = true;
    counter.LoadAndResetTime();
    CHECK(counter.IsRuning);
    CHECK(counter.GetTimeString() == "01h 01s");
    int ends = 0;
    struct Listener : Component {
        void Hear() { ++*count; }
        int* count;
    };
    Listener& listener = counter.Object().Add<Listener>();
    listener.count = &ends;
    counter.OnEndEvent.Add<&Listener::Hear>(&listener);
    world.Run(3590, 1);
    CHECK(ends == 0);
    world.Run(20, 0.5f);
    CHECK(ends == 1);
    CHECK(!counter.IsRuning);
    counter.ResetTime();  // an update may have changed the length since
    CHECK(counter.GetDistanceSeconds() == 86400);
}
