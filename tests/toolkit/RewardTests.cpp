/*
 * Sends reward icons from a spawner to their goal and checks when each step is told. The spawner
 * takes coins from a pool, moves them below a holder while they fly and gives them back
 * afterwards. Callbacks write a letter and the real time into one string, which fixes order and
 * timing together.
 */
#include "base/Random.h"
#include "engine/Register.h"
#include "toolkit/Register.h"
#include "toolkit/rewards/FlyingImage.h"
#include "toolkit/rewards/UIItemSpawner.h"
#include <doctest/doctest.h>

struct Counter : World {
    Counter() {
        RegisterEngine();
        RegisterToolkit();
        Content::Open({});
        Content::Put("Coin.json", R"({"Rectangle": {}, "EzPoolObject": {}, "Image": {}, "FlyingImage": {}})");
        Content::Put("Spawner.json", R"({"name": "Spawner", "Canvas": {}, "Rectangle": {},
            "UIItemSpawner": {"spawnItemPools": [{"type": "Coin_Gold", "objectPool": "@Coins"}], "holder": "@Holder"},
            "children": [{"name": "Holder", "Rectangle": {}}, {"name": "Coins", "Rectangle": {}, "EzPool": {"poolObject": ["Coin"]}}]})");
        spawner = Content::Get<TemplateFile>("Spawner")->Make(Root()).Get<UIItemSpawner>();
    }
    // Notes the letter with the real time in hundredths of a second. Real time goes on when the
    // game's time is stopped, as the first test needs.
    Callback<> Noting(char what) {
        return {&*spawner, [this, what] { notes += Text(what, std::lround(Time::Real() * 100), ' '); }};
    }
    // The s and e are told per icon and the c once for the batch. All batches wait 0.2 s first.
    ItemBatch Batch(int amount, MoveType type = MoveType::Normal) {
        return {.type = SpawnItemType::Coin_Gold,
                .amount = amount,
                .delay = 0.2f,
                .moveTimeMultiplier = 0.5f,
                .moveType = type,
                .onEachMoveStart = Noting('s'),
                .onEachMoveComplete = Noting('e'),
                .onComplete = Noting('c')};
    }
    Ref<UIItemSpawner> spawner;
    std::string notes;
};

TEST_CASE("icons burst out, fly one after another and go back to their pool, also while the game rests") {
    Counter counter;
    // Stops the game's time; everything below has to run on real time.
    Time::SetScale(0);
    counter.spawner->SpawnStuff(Vector{100, 100}, Vector{900, 1800}, counter.Batch(3));
    // At 0.7 s the last icon has started, at 0.45, and the first hasn't arrived, at 0.80, so all
    // three are below the holder.
    counter.Run(0.7f);
    CHECK(counter.Root().FindChild("Spawner/Holder")->Children().size() == 3);
    counter.Run(1.3f);
    // The icons start 0.07 s apart and fly for about half a second each. The batch is told
    // complete just before the last icon's own arrival.
    CHECK(counter.notes == "s31 s38 s45 e80 e88 c95 e95 ");
    CHECK(counter.Root().FindChild("Spawner/Holder")->Children().empty());
    // The icons are kept in the pool for the next batch instead of being destroyed.
    CHECK(counter.Root().FindChild("Spawner/Coins")->Children().size() == 3);
}

TEST_CASE("a batch without icons, or without anything to show, is complete after its delay") {
    Counter counter;
    counter.spawner->SpawnStuff(Vector{}, Vector{}, counter.Batch(0));
    ItemBatch keys = counter.Batch(2);
    // The spawner has a pool for gold coins only, so this type has no icon to show.
    keys.type = SpawnItemType::Key_Small;
    Log::Capture log;
    counter.spawner->SpawnStuff(Vector{}, Vector{}, keys);
    counter.Run(0.3f);
    // Both batches complete at 0.20 s with no start or arrival noted, so whoever waits for
    // onComplete isn't left hanging.
    CHECK(counter.notes == "c20 c20 ");
    CHECK(log.Has("no icon flies for rewards of the type Key_Small"));
}

TEST_CASE("a flying image takes its bend, arrives, and forgets its settings") {
    for (const Vector& point : FlyingImage::BentPath({1, 1}, {5, 1}, 0)) CHECK(point.y == 1);
    // A draw of 1 gives the full bend. The point half way along, (5, 0), is then turned by the
    // whole 50.
    Random::Script({1});
    CHECK((FlyingImage::BentPath({0, 0}, {10, 0}, 50)[2] - Turned({5, 0}, 50)).Length() < 0.001f);

    Counter counter;
    auto* pool = counter.Root().FindChild("Spawner/Coins")->Get<EzPool>();
    // The second flight takes its usual time.
    for (const auto& [seconds, isThere] : {std::pair(0.5f, true), std::pair(0.f, false)}) {
        auto* coin = pool->GetPoolObject<FlyingImage>(counter.Root().FindChild("Spawner/Holder"));
        coin->OnReached = {coin, [&](FlyingImage&) { counter.notes += '!'; }};
        // Only the first flight sets a duration. If the coin kept it, the second would also arrive
        // within 0.6 s and note its mark.
        if (seconds > 0) coin->SetFlyDuration(seconds);
        coin->Fly(nullptr, {0, 0}, {300, 0});
        counter.Run(0.6f);
        CHECK(std::exchange(counter.notes, "") == (isThere ? "!" : ""));
        // Gives the flight time to finish before the next round takes a coin.
        counter.Run(0.4f);
    }
}
