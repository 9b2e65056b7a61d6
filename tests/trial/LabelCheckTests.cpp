/*
 * Builds small signs, and then all templates of the content, and asks the label checks which texts
 * don't show as they should. The planted cases go through one helper that wraps their JSON in a
 * canvas and a plate and runs the world briefly before the labels are judged. The last case judges
 * the real content instead, without running a frame.
 */
#include "app/Folders.h"
#include "app/Game.h"
#include "render/Camera.h"
#include "trial/LabelCheck.h"
#include "ui/Graphic.h"
#include <doctest/doctest.h>

using Flaws = std::vector<std::string>;

// A plate of 300 x 100 with these children.
static SceneObject& ShowPlate(World& world, std::string_view children) {
    Content::Put("Sign.json", Text(R"({"name": "Sign", "Canvas": {}, "children": [
        {"name": "Plate", "Rectangle": {"size": [300, 100]}, "Image": {}, "children": [)",
                                   children, "]}]}"));
    SceneObject& sign = Content::Get<TemplateFile>("Sign")->Make(world.Root());
    world.Run(0.1f);
    return sign;
}

TEST_CASE("each planted flaw of a label is found") {
    RegisterGame();
    struct {
        std::string_view children, flaw;
    } cases[] = {
        {R"({"Rectangle": {"size": [280, 40]}, "Label": {"text": "Nearest to the wall"}})", ""},
        {R"({"Rectangle": {"size": [280, 40]}, "Label": {"text": "Wave {0}"}})", "shows its key or a placeholder"},
        {R"({"Rectangle": {"size": [280, 40]}, "Label": {"text": "Wave \uE123"}})", "has a letter that no font has"},
        {R"({"Rectangle": {"size": [40, 40]}, "Label": {"text": "Nearest to the wall"}})", "doesn't fit its box"},
        {R"({"Rectangle": {"size": [150, 40]}, "Label": {"text": "Nearest to the wall"}})", "has shrunk from 40 to 1"},
        {R"({"Rectangle": {"size": [280, 40]}, "LayoutGroup": {"alignment": [0, 0.5]}, "children": [
            {"Rectangle": {}, "Label": {"text": "Whoever is nearest to the wall"}}]})",
         "runs out of its panel"},
        {R"({"Rectangle": {"place": [-30, 0]}, "Label": {"text": "Wall"}},
            {"Rectangle": {"place": [30, 0]}, "Label": {"text": "Gate"}})",
         "runs into another"},
    };
    for (const auto& [children, flaw] : cases) {
        CAPTURE(children);
        Content::Open({ContentFolder});
        World world;
        const Flaws flaws = FindFlawedLabels(ShowPlate(world, children));
        // Works both ways: the row without a flaw must yield nothing, and the others at least one.
        // The loop below then wants the expected words in each finding, so a second flaw of
        // another kind fails the row too.
        REQUIRE(flaws.empty() == flaw.empty());
        for (const std::string& found : flaws) CHECK(found.find(flaw) != std::string::npos);
    }
}

TEST_CASE("a family's texts are tried in every language where one of them shows") {
    RegisterGame();
    Content::Open({ContentFolder});
    Content::Put("texts/en/bells.csv", "key,text\nBell.Low,Dong x{0}\nBell.High,Ding\nHorn,Toot");
    Content::Put("texts/de/bells.csv", "key,text\nBell.High,Klingelingelingelingeling\nHorn,Tutututututututututut");
    World world;
    // "DONG X3" is the English "Dong x{0}" with 3 filled in and in capitals. That one match brings
    // in the whole family: Bell.High is tried here as well, and its German text is too long.
    // Horn's is long too, but no label shows "Toot", so only that is reported.
    const SceneObject& sign = ShowPlate(world, R"({"name": "Text", "Rectangle": {}, "Label": {"text": "DONG X3"}})");

    CHECK(FindFlawedTexts(sign, "Bell.*", "8") ==
          Flaws{"DE Bell.High: the label Sign/Plate/Text ('KLINGELINGELINGELINGELING') doesn't fit its box"});
    CHECK(sign.FindChild("Plate/Text")->Get<Label>()->text == "DONG X3");
    CHECK(FindFlawedTexts(sign, "Horn", "8") == Flaws{"no label shows a text of 'Horn'"});
}

TEST_CASE("every label that names its text has room for it in every language") {
    RegisterGame();
    OpenContent();
    World world;
    std::string flaws;
    for (const std::string& path : Content::List("")) {
        const auto* file = dynamic_cast<TemplateFile*>(Content::Get<Asset>(path));
        if (!file) continue;
        SceneObject& shelf = world.Root().AddChild(path);
        shelf.SetActive(false);
        file->Make(shelf);
        // No frame runs in this case, so canvases outside the world get the screen's size by hand.
        // Without it their labels would be measured against boxes of another size.
        for (Canvas* canvas : shelf.GetAllInChildren<Canvas>(false))
            if (canvas->mode != Canvas::Mode::World) canvas->GetOrAdd<Rectangle>().SetSize(ScreenSize);
        for (const std::string& flaw : FindFlawedKeys(shelf)) flaws += flaw + "\n";
        DestroyNow(shelf);
    }
    CHECK(flaws == "");
}
