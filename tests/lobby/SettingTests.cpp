#include "TestGame.h"
#include "app/Game.h"
#include "battle/GameManager.h"
#include "input/Pointer.h"
#include "lobby/SettingManager.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "platform/Device.h"
#include "rewards/ExperienceOrbManager.h"
#include "store/Preferences.h"
#include "toolkit/Texts.h"
#include "toolkit/audio/AudioManager.h"
#include "ui/Widgets.h"
#include <SDL_keycode.h>

static float Volume(AudioGroupType group) { return AudioManager::Instance()->GetVolume(group); }

static void TapItem(TestGame& game, std::string_view item) {
    game.Run(0.4f);
    SceneObject* row = SettingMenu::Instance()->Object().FindChild(Text("Dialog/Panel/", item));
    game.Tap(*row->FindChild("Mute"));
    game.Run(0.1f);
}

TEST_CASE("the sounds' control sets the music too, and muted music stays muted") {
    TestGame game({.chapter = 2});
    CHECK_FALSE(Device::allowsHaptics);
    game.Tap("Settings");
    TapItem(game, "Sounds");
    CHECK(Volume(AudioGroupType::MUSIC) == 0);
    TapItem(game, "Sounds");
    TapItem(game, "Music");
    TapItem(game, "Haptics");
    game.Tap("Close");
    game.Run(0.3f);

    game.Restart();
    game.Tap("Settings");
    game.Run(0.3f);
    CHECK(Volume(AudioGroupType::MUSIC) == 0);
    CHECK(Volume(AudioGroupType::SFX) == 1);
    CHECK(Device::allowsHaptics);
    CHECK_FALSE(game.Shows("Community", 0));
    CHECK_FALSE(game.Shows("Leave battle", 0));
}

TEST_CASE("in a battle the menu pauses, and leaving takes a second yes") {
    TestGame game({.chapter = 2});
    game.Open("Battle");
    game.Tap("Pause");
    game.Tap("Leave battle");
    CHECK(game.Shows("If you leave now, you get nothing for this battle."));
    game.Tap("Stay");
    CHECK(game.Shows("Leave battle"));
    CHECK(Time::Step() == 0);
    CHECK_FALSE(game.Shows("Language", 0));
    game.Tap("Continue");
    game.Run(0.3f);
    CHECK(Time::Step() > 0);

    ExperienceOrbManager::Instance().AddExp(3);  // a wave has been cleared
    game.Tap("Pause");
    game.Tap("Leave battle");
    CHECK(game.Shows("If you leave now, the battle is lost. You keep the orbs you have earned."));
    game.Tap("Yes");
    CHECK(GameManager::Instance()->IsUserQutting);
}

TEST_CASE("a language takes effect when its page is left, by building the scene again") {
    TestGame game({.chapter = 2, .preferences = {{"zq_language", 20}}});
    const Ref<SettingMenu> first = SettingMenu::Instance();
    game.Tap("Settings");
    game.Tap("Language");
    CHECK(game.Shows("English"));
    game.Tap("Close");
    game.Run(2);
    CHECK(first);
    CHECK(Preferences::GetInt("zq_language") == 20);

    game.Tap("Language");
    game.Tap("English");
    game.Tap("Close");
    CHECK(game.RunUntil([&] { return !first; }));
    CHECK(Preferences::GetInt("zq_language") == 0);
}

TEST_CASE("a language that the game is started in is the menu's choice, and gives way to the next") {
    TestGame game({.chapter = 2, .language = "DE"});
    CHECK(Preferences::GetInt("zq_language") == static_cast<int>(LocalizedLanguage::German));
    game.Tap("Settings");
    game.Tap("Sprache");
    game.Tap("Français");
    game.Tap("Close");
    CHECK(game.Shows("Jouer"));
}

TEST_CASE("the first loading screen speaks the language that was chosen") {
    RegisterGame();
    const Session session({.preferences = {{"zq_language", static_cast<int>(LocalizedLanguage::German)}}});
    CHECK(Translated("Loading.10") == "Das Tor geht auf");
}

TEST_CASE("the wheel scrolls the list under the pointer, and no further than its end") {
    TestGame game({.chapter = 2});
    game.Tap("Tasks");
    game.Tap("Weekly");
    game.Run(0.4f);
    const ScrollView& list = *Interface::FindShown("List")->Get<ScrollView>();
    Pointer::MoveTo(list.WorldPosition());
    for (const auto& [notches, position] : {std::pair(3.f, 1.f), {-9.f, 0.f}, {9.f, 1.f}}) {
        Pointer::TurnWheel(notches);
        game.Run(0.04f);
        CHECK(list.Position().y == doctest::Approx(position));
    }
}

TEST_CASE("a text field takes one line from the clipboard, and keeps a secret out of it") {
    TestGame game({.chapter = 2});
    SceneObject& object = Content::Get<TemplateFile>("widgets/InputField")->Make(SettingMenu::Instance()->Object());
    InputField& field = *object.Get<InputField>();
    field.isSecret = true;
    game.Tap(object);
    Device::Copy("two\r\n");
    Keyboard::Type("one ");
    Keyboard::Press(SDLK_PASTE);
    Keyboard::Press(SDLK_COPY);
    game.Run(0.1f);
    CHECK(field.Value() == "one two");
    CHECK(Device::Pasted() == "two\r\n");
}
