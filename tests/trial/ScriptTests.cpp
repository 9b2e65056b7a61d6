/*
 * Plays short scripts of taps and waits against a panel whose button counts its clicks, and checks
 * when they stop and what error they leave. Mistakes in a script's wording throw while it is
 * parsed; a thing that never shows ends the running script instead.
 */
#include "engine/Register.h"
#include "trial/Script.h"
#include "ui/Widgets.h"
#include <doctest/doctest.h>

struct Counter : Component {
    static void Describe(Description& counter) { counter.Operations<&Counter::Count>(); }
    void Count() { ++count; }
    int count = 0;
};

TEST_CASE("a script finds, taps and waits, and names the line that can't be done") {
    World world;
    RegisterEngine();
    Content::Register<Counter>();
    Content::Put("Panel.json", R"({"Canvas": {}, "children": [
        {"name": "Go", "Rectangle": {"size": [200, 100]}, "Image": {}, "Button": {"OnClickEvent": ["@.Count"]}}], "Counter": {}})");
    const auto& panel = Content::Get<TemplateFile>("Panel")->Make(world.Root());
    panel.FindChild("Go")->SetActive(false);

    Routine script =
        PlayScript(ParseScript("tap \"Go\"\n# twice\n\ntap 500 930\nwait 0.5\ntap 100 100\nuntil \"Gone\" 2"), "");
    world.Run(1);
    CHECK(script.IsRunning());
    panel.FindChild("Go")->SetActive(true);
    world.Run(1);
    CHECK(panel.Get<Counter>()->count == 2);
    world.Run(2);
    CHECK_FALSE(script.IsRunning());
    CHECK(script.Error() == "line 7: 'Gone' never shows");
}

TEST_CASE("a script that can't be understood names its line") {
    for (const auto& [script, error] :
         {std::pair{"wait 1\njump", "line 2: 'jump' is no step, or has not what it needs"},
          {"tap 1", "line 1: 'tap' is no step, or has not what it needs"},
          {"shot", "line 1: 'shot' is no step, or has not what it needs"},
          {"wait 1 2", "line 1: 'wait' is no step, or has not what it needs"}})
        CHECK_THROWS_WITH(ParseScript(script), error);
    CHECK(ParseScript("until \"Tap to start\" 5\r\n")[0].text == "Tap to start");
}
