#include "app/Game.h"
#include "rewards/ResourceManager.h"
#include "rewards/ui/UIResourceTracker.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDataManager.h"
#include "save/documents/CloudStatsData.h"
#include "ui/Graphic.h"
#include <doctest/doctest.h>

constexpr auto Nowhere = Transaction::PlacementType::none;
static std::string changes;
static void NoteChange(ResourceType type) {
    changes += Text(static_cast<int>(type), ":", ResourceManager::GetRemainingAmount(type), " ");
}

struct Purse {
    Purse() {
        changes.clear();
        CloudDataManager::StartUnsaved();
        resources = world.Root().AddChild("Resources").Add<ResourceManager>();
        ResourceManager::OnResourceChangeEvent.Add<&NoteChange>();
    }
    ~Purse() { ResourceManager::OnResourceChangeEvent.Remove<&NoteChange>(); }

    World world;
    Ref<ResourceManager> resources;
};

TEST_CASE("nobody spends more than he has, and what is spent is counted") {
    const struct {
        ResourceType type;
        std::string counted;
    } cases[] = {
        {ResourceType::Coin_Gold, "{GoldGain: 10, GoldSpend: 10}"},
        {ResourceType::Gem_Purple, "{DiamondGain: 10, DiamondSpend: 10}"},
        {ResourceType::Key_Small, "{UseNormalKey: 10, UseAnyKey: 10}"},
        {ResourceType::Key_Large, "{UseGoldKey: 10, UseAnyKey: 10}"},
        {ResourceType::Coin_Silver, "{}"},
    };
    for (const auto& [type, counted] : cases) {
        Purse purse;
        purse.resources->AddResource(type, 10, Nowhere);
        purse.resources->SubtractResource(type, 11, Nowhere);
        purse.resources->SubtractResource(type, 10, Nowhere);
        const int id = static_cast<int>(type);
        CHECK(changes == Text(id, ":10 ", id, ":0 "));
        CHECK(Printed(NakamaManager::GetData<CloudStatsData>().Total) == counted);
    }
}

TEST_CASE("a counter runs to the latest balance of its own currency") {
    RegisterGame();
    OpenContent();
    Content::Put("Gems.json",
                 R"({"template": "widgets/Balance", "UIResourceTracker": {"ResourceType": "Gem_Purple"}})");
    Purse purse;
    purse.resources->AddResource(ResourceType::Gem_Purple, 100, Nowhere);
    SceneObject& counter = Content::Get<TemplateFile>("Gems")->Make(purse.world.Root());
    const auto shown = [&] { return counter.FindChild("Number")->Get<Label>()->text; };
    purse.world.Frame(0.01f);
    CHECK(shown() == "100");
    purse.resources->AddResource(ResourceType::Coin_Gold, 7, Nowhere);
    purse.resources->AddResource(ResourceType::Gem_Purple, 100, Nowhere);
    purse.world.Run(0.1f, 0.01f);
    CHECK(shown() > "100");
    CHECK(shown() < "200");
    purse.resources->AddResource(ResourceType::Gem_Purple, 1500, Nowhere);
    purse.world.Run(0.3f, 0.01f);
    CHECK(shown() == "1.70K");
}
