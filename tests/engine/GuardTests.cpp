#include "base/BoundedFile.h"
#include "base/Numbers.h"
#include "core/Singletons.h"
#include "store/DataFolder.h"
#include <doctest/doctest.h>

namespace {
struct Lamplighter : Singleton<Lamplighter> {
    void Light() { ++lit; }
    int lit = 0;
};
}
enum class FarCondition { Near, Far = 301 };

TEST_CASE("an empty Ref throws with its type's name") {
    Ref<SceneObject> gone;
    {
        World world;
        gone = world.Root().AddChild("short-lived");
    }
    CHECK_THROWS_WITH(gone->SetActive(false), "an empty Ref<SceneObject> was used");
}

TEST_CASE("a plain singleton and its handlers end with the world") {
    Event<> dusk;
    for (int evening = 0; evening < 2; ++evening) {
        World world;
        dusk.Add<&Lamplighter::Light>(&Lamplighter::Instance());
        dusk.Raise();
        CHECK(Lamplighter::Instance().lit == 1);
    }
    CHECK(dusk.Count() == 0);
}

TEST_CASE("a member of an enumeration is read back however large it is") {
    FarCondition read = FarCondition::Near;
    CHECK(ReadJson(read, WriteJson(FarCondition::Far), "test"));
    CHECK(read == FarCondition::Far);
}

TEST_CASE("neither a number's pattern nor a log grows without end") {
    CHECK(Formatted("{0:D291111111}", {7}).size() < 100);
    BoundedFile file(DataFolder::PathOf("lines"), 100);
    for (int i = 0; i < 1000; ++i) file.Add(Text("line ", i));
    std::string kept, before;
    DataFolder::Read("lines", kept);
    DataFolder::Read("lines.old", before);
    CHECK((before + kept).size() < 220);
    CHECK((before + kept).ends_with("line 998\nline 999\n"));
}
