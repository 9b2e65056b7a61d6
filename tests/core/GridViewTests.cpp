#include "core/ui/UIEffects.h"
#include "core/ui/UIGridView.h"
#include "engine/Register.h"
#include <doctest/doctest.h>

void RegisterCoreUi();

// Fills one cell a frame, and notes which.
class Shelf : public Component, public UIGridViewController {
public:
    const TemplateFile& GetItemPrefab() const override { return *Content::Get<TemplateFile>("Item"); }
    int GetItemCount() const override { return count; }
    Routine OnItemShown(SceneObject& cell, int index) override {
        cell.name = Text(index);
        filled += Text(index, ' ');
        co_await NextFrame();
    }
    std::string Take() { return std::exchange(filled, {}); }
    int count = 10;
    std::string filled;
};

struct GridWorld : World {
    explicit GridWorld(std::string_view fields) {
        RegisterEngine();
        RegisterCoreUi();
        Content::Open({});
        Content::Put("Item.json", R"({"Rectangle": {}})");
        Content::Put(
            "Grid.json",
            Text(R"({"Canvas": {}, "Rectangle": {}, "children": [{"name": "View", "Rectangle": {"size": [350, 300]},
            "UIGridView": {"content": "@View/Content", "viewport": "@View", )",
                 fields, R"(}, "children": [{"name": "Content", "Rectangle": {}}]}]})"));
        grid = Content::Get<TemplateFile>("Grid")->Make(Root()).GetInChildren<UIGridView>();
        shelf = grid->Object().Add<Shelf>();
    }
    Vector PlaceOf(int index) { return grid->ItemAt(index)->Get<Rectangle>()->Place(); }
    Ref<UIGridView> grid;
    Ref<Shelf> shelf;
};

TEST_CASE("a grid measures its cells, its lines and its content") {
    struct Case {
        std::string_view fields;
        Vector item, content, fifth;
    };
    for (const auto& [fields, item, content, fifth] :
         {Case{R"("itemSize": [100, 80], "spacing": [10, 20], "padding": [10, 30, 10, 5])",
               {100, 80},
               {340, 4 * 80 + 3 * 20 + 35},
               {120, -105}},
          Case{R"("itemAdapter": "FixedCount", "constraintCount": 4, "itemSize": [1, 80], "spacing": [10, 0])",
               {80, 80},
               {350, 240},
               {0, -80}},
          Case{R"("startAxis": "Vertical", "itemSize": [100, 100], "flipY": true)", {100, 100}, {400, 300}, {100, 100}},
          // Wider than the view: still one in a line.
          Case{R"("itemSize": [900, 60])", {900, 60}, {900, 600}, {0, -240}}}) {
        GridWorld world(fields);
        world.grid->SetController(*world.shelf);
        world.Run(0.2f);
        CHECK(world.grid->ItemSize() == item);
        CHECK(world.grid->content->Size() == content);
        CHECK(world.PlaceOf(4) == fifth);
    }
}

TEST_CASE("only cells near the visible part exist, and they are used again") {
    GridWorld world(R"("itemSize": [100, 100])");
    world.shelf->count = 300;
    world.grid->SetController(*world.shelf);
    CHECK(world.shelf->Take() == "0 ");
    world.Run(0.2f);
    CHECK(world.shelf->Take() == "1 2 3 4 5 6 7 8 9 10 11 ");
    world.Run(0.1f);
    CHECK(world.shelf->Take() == "");

    world.grid->SetPosition({0, 0.5f});
    world.Run(0.5f);
    CHECK(world.grid->ItemAt(150));
    CHECK(!world.grid->ItemAt(0));
    CHECK(world.grid->content->Object().Children().size() <= 21);
    world.grid->ReloadContent(true);
    world.grid->Object().SetActive(false);  // the rest waits for the next reload
    world.Run(0.2f);
    CHECK(!world.grid->ItemAt(5));
    world.grid->Object().SetActive(true);
    world.grid->ReloadContent(false);
    world.Run(0.2f);
    CHECK(world.grid->ItemAt(5));
    CHECK(world.grid->IsStickTop());
}

TEST_CASE("an effect that is refreshed rests for four frames") {
    GridWorld world("");
    auto& effect = world.grid->Object().Add<Shine>();
    auto& refresher = world.grid->Object().Add<UIEffectRefresher>();
    refresher.Refresh();
    int resting = 0;
    for (int frame = 0; frame < 10; ++frame) {
        resting += !effect.IsEnabled();
        world.Frame(0.01f);
    }
    CHECK(resting == 4);
    refresher.Refresh();
    world.grid->Object().SetActive(false);
    CHECK(effect.IsEnabled());
}
