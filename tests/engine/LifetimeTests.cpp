#include "base/Random.h"
#include <cstring>
#include <doctest/doctest.h>

// At every step of its life it does something rash to somebody, itself included.
class Rascal : public Component {
public:
    static inline std::vector<Ref<Rascal>> all;
    static inline int awake = 0, enabled = 0, deeds = 0;

private:
    void Mischief() {
        Rascal* victim = all.empty() ? nullptr : all[static_cast<size_t>(Random::Below(static_cast<int>(all.size())))];
        if (++deeds > 20000 || !victim) return;
        SceneObject& object = victim->Object();
        switch (Random::Below(12)) {
        case 0: return Destroy(object);
        case 1: return DestroyNow(object);
        case 2: return Destroy(*victim);
        case 3: return object.SetActive(!object.IsActive());
        case 4: return victim->SetEnabled(!victim->IsEnabled());
        case 5: return object.IsChildOf(Object()) ? void() : Object().SetParent(object);
        case 6: victim->Nap(Random::Below(3)); return;
        case 7: Tween::MoveLocal(object, {1}, 0.05f).Then(this, [this] { Mischief(); }); return;
        case 8: return Tweens::CompleteAll(object);
        default: all.emplace_back((deeds % 2 ? object : World::Current().Root()).AddChild("rascal").Add<Rascal>());
        }
    }
    Routine Nap(int kind) {
        if (kind == 0) co_await EndOfFrame();
        else if (kind == 1) co_await NextFixedStep();
        else co_await Nap(0);
        Mischief();
    }

    void OnWake() override {
        ++awake;
        Mischief();
    }
    void OnEnable() override {
        ++enabled;
        Mischief();
    }
    void OnStart() override { Mischief(); }
    void OnFixedStep() override { Mischief(); }
    void OnFrame() override { Mischief(); }
    void OnLateFrame() override { Mischief(); }
    void OnDisable() override {
        --enabled;
        Mischief();
    }
    void OnDestroy() override {
        --awake;
        Mischief();
    }
    void OnQuit() override { Mischief(); }
};

TEST_CASE("whatever is destroyed, moved or switched at whatever moment, every life ends once and in order") {
    for (uint64_t seed = 1; seed <= 10; ++seed) {
        Random::Seed(seed);
        Rascal::all.clear();
        Rascal::deeds = 0;
        {
            World world;
            for (int i = 0; i < 300; ++i) {
                while (Rascal::all.size() < 20) Rascal::all.emplace_back(world.Root().AddChild("rascal").Add<Rascal>());
                for (Rascal& rascal : Living(Rascal::all))
                    if (i % 5 == 0) {
                        rascal.Object().SetActive(true);
                        rascal.SetEnabled(true);
                    }
                world.Frame(0.015f);
                std::erase(Rascal::all, nullptr);
            }
        }
        CAPTURE(seed);
        CHECK(Rascal::deeds > 5000);
        CHECK(Rascal::awake == 0);
        CHECK(Rascal::enabled == 0);
        std::erase(Rascal::all, nullptr);
        CHECK(Rascal::all.empty());
    }
}

TEST_CASE("the scene's memory gives no place to two at once, and uses again what comes back") {
    SceneMemory memory;
    std::map<std::byte*, size_t> taken;
    const auto takeMany = [&](int count) {  // of all sizes, several blocks full
        for (int i = 0; i < count; ++i) {
            const size_t bytes = SceneMemory::LineBytes * static_cast<size_t>(1 + i % 32);
            REQUIRE(taken.emplace(static_cast<std::byte*>(std::memset(memory.Take(bytes), 0xFF, bytes)), bytes).second);
        }
    };
    takeMany(6000);
    const std::byte* end = nullptr;
    for (const auto& [place, bytes] : taken) {
        REQUIRE(reinterpret_cast<uintptr_t>(place) % SceneMemory::LineBytes == 0);
        REQUIRE(place >= end);
        end = place + bytes;
    }

    const auto before = std::exchange(taken, {});
    for (const auto& [place, bytes] : before) memory.GiveBack(place, bytes);
    takeMany(6000);
    CHECK((taken == before));
}
