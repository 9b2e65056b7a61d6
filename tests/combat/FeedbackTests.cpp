#include "app/Game.h"
#include "combat/feedback/DPIManager.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/PopText.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "core/DevicePerformanceClassifier.h"
#include "lobby/ui/ToastNotification.h"
#include "render/Camera.h"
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
    std::string Shown() const {
        std::string shown;
        for (const DamagePointIndicator& number : Living(manager.ActiveIndicators))
            shown += Text(shown.empty() ? "" : " ", number.Object().GetInChildren<Label>()->text);
        return shown;
    }
    DPIManager& manager = *stage->Get<DPIManager>();
};

TEST_CASE("each hit shows its damage") {
    Numbers numbers;
    for (const float damage : {23456.f, 12.345f, 1.f, 0.99f}) {
        numbers.manager.ShowDPI(damage, {}, false);
        numbers.Frame(0.1f);
    }
    CHECK(numbers.Shown() == "23456 12.35 1");
}

TEST_CASE("there are only as many damage numbers as the device can bear") {
    Numbers numbers;
    const auto& shown = numbers.manager.ActiveIndicators;
    const auto hit = [&] { numbers.manager.ShowDPI(5, {}, true); };
    numbers.manager.ApplyTierLimits(PerformanceTier::Low);
    hit();
    hit();  // too soon after the last one
    CHECK(shown.size() == 1);

    numbers.manager.minShowInterval = 0;
    for (int i = 0; i < 9; ++i) hit();
    CHECK(shown.size() == 4);
    for (int i = 0; i < 60; ++i) {
        numbers.Frame(0.001f);
        hit();
    }
    CHECK(shown.size() == 40);
    numbers.manager.ShowText("MARKED", {}, White, 0.75f, 1);
    CHECK(shown.size() == 41);
    numbers.Run(1.1f, 0.02f);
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
