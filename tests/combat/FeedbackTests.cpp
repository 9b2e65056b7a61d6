#include "app/Game.h"
#include "assets/Template.h"
#include "combat/feedback/DPIManager.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/PopText.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "core/DevicePerformanceClassifier.h"
#include "lobby/ui/ToastNotification.h"
#include "render/Camera.h"
#include "scene/World.h"
#include "ui/Graphic.h"
#include <doctest/doctest.h>

struct Stage : World {
    explicit Stage(std::string_view path) {
        RegisterGame();
        OpenContent();
        stage = Content::Get<TemplateFile>(path)->Make(Root());
        Frame(0.02f);
    }
    Ref<SceneObject> stage;
};

struct Numbers : Stage {
    Numbers() : Stage("combat/feedback/DamageNumbers") { Frame(0.12f); }
    void Hit(size_t enemy, float damage, DamageKind kind = DamageKind::Hit, Vector place = {}) {
        manager.ShowDPI(damage, place, kind, enemies.at(enemy));
    }
    std::string Shown() const {
        std::string shown;
        for (const DamagePointIndicator& number : Living(manager.ActiveIndicators))
            shown += Text(shown.empty() ? "" : " ", number.Object().GetInChildren<Label>()->text);
        return shown;
    }
    DPIManager& manager = *stage->Get<DPIManager>();
    std::array<DamageSums, 100> enemies;
};

TEST_CASE("damage numbers are whole and short") {
    const struct {
        float damage;
        DamageKind kind;
        const char* shown;
    } cases[] = {{0.99f, DamageKind::Hit, ""},
                 {1, DamageKind::Hit, "1"},
                 {12.5f, DamageKind::Poison, "13"},
                 {1204.3f, DamageKind::Critical, "1,204!"},
                 {12345, DamageKind::Frost, "12.3K"}};
    for (const auto& [damage, kind, shown] : cases) {
        Numbers numbers;
        numbers.Hit(0, damage, kind);
        CHECK(numbers.Shown() == shown);
    }
}

TEST_CASE("quick hits of one kind on one enemy become one number") {
    Numbers numbers;
    numbers.Hit(0, 10);
    numbers.Hit(0, 5);
    numbers.Frame(0.1f);
    numbers.Hit(0, 3, DamageKind::Poison);
    numbers.Frame(0.1f);
    numbers.Hit(1, 7, DamageKind::Hit, {5, 0});
    numbers.Hit(0, 0.6f);
    numbers.Frame(0.1f);
    CHECK(numbers.Shown() == "16 3 7");

    numbers.Run(1.2f, 0.02f);
    numbers.Hit(2, 8);  // in the place of one that has faded
    numbers.Frame(0.1f);
    for (size_t enemy = 0; enemy < 2; ++enemy) {
        numbers.Hit(enemy, 1, DamageKind::Hit, {5 + 5.f * static_cast<float>(enemy), 0});
        numbers.Frame(0.1f);
    }
    CHECK(numbers.Shown() == "8 1 1");
}

TEST_CASE("beside a large damage number those below a tenth of it are left out") {
    Numbers numbers;
    size_t enemy = 0;
    for (const float damage : {300.f, 29.f, 31.f}) {
        numbers.Hit(enemy, damage, DamageKind::Hit, {5 * static_cast<float>(enemy), 0});
        numbers.Frame(0.1f);
        ++enemy;
    }
    CHECK(numbers.Shown() == "300 31");
}

TEST_CASE("no damage number lies on another, and a critical one finds room") {
    Numbers numbers;
    numbers.manager.minShowInterval = 0;
    for (size_t enemy = 0; enemy < 20; ++enemy) {
        numbers.Hit(enemy, 888);
        numbers.Frame(0.01f);
    }
    numbers.Frame(0.1f);
    CHECK(numbers.manager.ActiveIndicators.size() >= 3);
    std::vector<Area> taken;
    for (const DamagePointIndicator& number : Living(numbers.manager.ActiveIndicators)) {
        const Vector size = number.Object().GetInChildren<Label>()->WantedSize() * numbers.stage->scale;
        const Area area = Area::Around(number.WorldPosition(), size);
        for (const Area& other : taken) CHECK(area.Cut(other).IsEmpty());
        taken.push_back(area);
    }

    numbers.Hit(20, 999, DamageKind::Critical);
    CHECK(numbers.Shown().ends_with("999!"));
}

TEST_CASE("there are only as many damage numbers as the device can bear") {
    Numbers numbers;
    const auto& shown = numbers.manager.ActiveIndicators;
    size_t enemy = 0;
    const auto hitNext = [&] {
        ++enemy;
        numbers.Hit(enemy, 5, DamageKind::Hit, {3.f * static_cast<float>(enemy), 0});
    };
    numbers.manager.ApplyTierLimits(PerformanceTier::Low);
    hitNext();
    hitNext();  // too soon after the last one
    CHECK(shown.size() == 1);

    numbers.manager.minShowInterval = 0;
    for (int i = 0; i < 9; ++i) hitNext();
    CHECK(shown.size() == 4);
    for (int i = 0; i < 60; ++i) {
        numbers.Frame(0.001f);
        hitNext();
    }
    CHECK(shown.size() == 40);
    numbers.manager.ShowText("MARKED", {}, White, 0.75f, 1);
    CHECK(shown.size() == 41);
    numbers.Run(0.9f, 0.02f);
    CHECK(shown.empty());
}

TEST_CASE("a toast stays for its time, also while the game is paused") {
    Stage stage("lobby/Toasts");
    Time::SetScale(0);
    bool isOver = false;
    stage.stage->Get<ToastNotificationManager>()->ShowToast("Hello", 3, {stage.stage, [&] { isOver = true; }});
    const Ref<ToastNotification> toast = stage.stage->GetInChildren<ToastNotification>();
    REQUIRE(toast);
    stage.Run(3.7f, 0.05f);
    CHECK_FALSE(isOver);
    stage.Run(0.3f, 0.05f);
    Time::SetScale(1);
    CHECK(isOver);
    CHECK_FALSE(toast->Object().IsActive());
}

TEST_CASE("pop texts fly on unseen while they are hidden") {
    Stage stage("combat/feedback/PopTexts");
    stage.Root().AddChild("camera").Add<Camera>();
    auto& manager = *stage.stage->Get<PopTextManager>();
    manager.SetVisibility(false);
    PopTextManager::ShowText("Missed!", OutBack, InQuad, {1, 1}, White, 45, 0.5f);
    const Ref<PopText> popText = stage.stage->GetInChildren<PopText>();
    REQUIRE(popText);
    const float start = popText->WorldPosition().y;
    stage.Run(0.45f, 0.05f);
    CHECK(popText->WorldPosition().y > start + 40);
    stage.Run(0.2f, 0.05f);
    CHECK_FALSE(popText->Object().IsActive());
}

TEST_CASE("a health bar takes only shares, and shows what was lost a moment longer") {
    World world;
    SceneObject& object = world.Root().AddChild("bar");
    RegisterGame();
    Content::Open({});
    Content::Put("Bar.json", R"({"ProgressionBar2D": {"foreground": "@Fill", "background": "@Lost"},
        "children": [{"name": "Fill", "SpriteRenderer": {}}, {"name": "Lost", "SpriteRenderer": {}}]})");
    auto& bar = *Content::Get<TemplateFile>("Bar")->Make(object).Get<ProgressionBar2D>();
    bar.SetValue(5, 0, 0.1f);
    bar.SetValue(12, 10, 0.1f);
    world.Run(0.5f, 0.02f);
    CHECK(bar.ForegroundFillAmount() == 1);
    bar.SetValue(4, 10, 0.1f);
    world.Run(0.2f, 0.02f);
    CHECK(bar.ForegroundFillAmount() == doctest::Approx(0.4));
    CHECK(bar.BackgroundFillAmount() == 1);
    world.Run(0.2f, 0.02f);
    CHECK(bar.BackgroundFillAmount() == doctest::Approx(0.4));
    bar.SetValue(0, 10, 1);
    CHECK(bar.BackgroundFillAmount() == 0);
}

TEST_CASE("a healthy enemy's bar is left out") {
    World world;
    SceneObject& object = world.Root().AddChild("bar");
    RegisterGame();
    Content::Open({});
    Content::Put("Bar.json", R"({"ProgressionBar2D": {"healthHolder": "@Look", "fullestShown": 0.5},
        "children": [{"name": "Look"}]})");
    auto& bar = *Content::Get<TemplateFile>("Bar")->Make(object).Get<ProgressionBar2D>();
    const SceneObject& look = *bar.Object().FindChild("Look");
    for (const auto& [health, isShown] : {std::pair{1.f, false}, {0.6f, false}, {0.4f, true}, {1.f, false}}) {
        bar.SetValue(health);
        CHECK(look.IsActive() == isShown);
    }
}
