/*
 * Turns a script into steps and plays them on the running game. ParseScript checks each step
 * against a table of forms, so later code takes the count of its numbers for granted.
 * PrepareOpening picks out the steps that set things up before the start; PlayScript passes over
 * those and plays the others in order, by touch through PlayTouch or by direct orders through
 * Arrange. The order of the step kinds matters, as PlayScript sorts them by comparing. A step that
 * fails throws, which ends the script.
 */
#include "app/Script.h"
#include "app/AutoPlayer.h"
#include "app/LabelCheck.h"
#include "app/ProvingGround.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Ball.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/UnitTables.h"
#include "core/SceneLoader.h"
#include "input/Pointer.h"
#include "lobby/ui/PopBoxController.h"
#include "render/Camera.h"
#include "render/Display.h"
#include "rewards/ChestBoxData.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPackData.h"
#include "scene/Scenes.h"
#include "services/texts/Localization.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "ui/Graphic.h"
#include "ui/Touch.h"
#include "units/MergableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

using Ostrel::Distribution::Localization;
using StepKind = ScriptStep::Kind;

constexpr float DragSeconds = 0.3f, LongestWait = 20, ShortestTry = 3;

[[noreturn]] static void Fail(int line, std::string_view what) {
    throw std::runtime_error(Text("line ", line, ": ", what));
}

// The next word, or a text in quotation marks without them.
static std::string_view TakeWord(std::string_view& line, bool& isQuoted) {
    // A search that finds nothing gives npos, which std::min cuts to the line's length, so a spent
    // line yields an empty word.
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r"), line.size()));
    isQuoted = line.starts_with('"');
    if (isQuoted) line.remove_prefix(1);
    const size_t end = std::min(line.find_first_of(isQuoted ? "\"" : " \t\r"), line.size());
    const std::string_view word = line.substr(0, end);
    // Takes the blank or the closing mark along: "Play now" 5 gives Play now and leaves the 5.
    line.remove_prefix(std::min(end + 1, line.size()));
    return word;
}

// Gathers the line's numbers and its text first and then looks for a form with the same word, the
// same need of a text and room for that many numbers. That is how one word can stand for two
// steps: tap "Play" seeks a text, tap 100 200 a place.
static ScriptStep ParseStep(std::string_view line, int number) {
    static constexpr struct {
        std::string_view word;
        StepKind kind;
        bool hasText;
        size_t fewest, most;  // numbers
    } forms[] = {
        {"chapter", StepKind::Chapter, false, 2, 2},
        {"save", StepKind::Save, true, 0, 0},
        {"preference", StepKind::Preference, true, 1, 1},
        {"remote", StepKind::Remote, true, 0, 0},
        {"store", StepKind::Store, true, 0, 0},
        {"language", StepKind::Language, true, 0, 0},
        {"clock", StepKind::Clock, true, 0, 0},
        {"newcomer", StepKind::Newcomer, false, 0, 0},
        {"wait", StepKind::Wait, false, 1, 1},
        {"until", StepKind::Until, true, 0, 1},
        {"until gone", StepKind::UntilGone, true, 0, 1},
        {"shot", StepKind::Shot, true, 0, 0},
        {"fit", StepKind::Fit, true, 0, 1},
        {"tap", StepKind::TapText, true, 0, 0},
        {"tap", StepKind::Tap, false, 2, 2},
        {"try", StepKind::Try, true, 0, 1},
        {"drag", StepKind::Drag, false, 4, 5},
        {"type", StepKind::Type, true, 0, 0},
        {"play", StepKind::Play, false, 0, 0},
        {"stage", StepKind::Stage, false, 2, 2},
        {"scene", StepKind::Scene, true, 0, 0},
        {"open", StepKind::Open, true, 0, 0},
        {"give", StepKind::Give, true, 0, 0},
        {"show", StepKind::Show, true, 0, 0},
        {"unpack", StepKind::Unpack, true, 0, 1},
        {"orbs", StepKind::Orbs, false, 1, 1},
        {"no-orbs", StepKind::NoOrbs, false, 0, 0},
        {"enemy", StepKind::Enemy, true, 0, 1},
        {"tower", StepKind::Tower, true, 0, 1},
        {"fire", StepKind::Fire, false, 0, 0},
        {"chest", StepKind::Chest, false, 1, 1},
        {"hours", StepKind::Hours, false, 1, 1},
        {"restart", StepKind::Restart, false, 0, 1},
    };

    bool isQuoted;
    std::string command(TakeWord(line, isQuoted));
    // Only a bare gone counts: until "gone home" goes on with a quotation mark and stays a plain
    // until.
    if (command == "until" && line.starts_with("gone ")) command += Text(" ", TakeWord(line, isQuoted));
    ScriptStep step{.line = number};
    if (command == "save" || command == "remote" || command == "store") {
        step.text = TakeWord(line, isQuoted);
        // The rest of the line stays as written, quotation marks and numbers included, and the
        // emptied line gives the loop below nothing to do.
        step.json = std::exchange(line, {});
    }
    for (std::string_view word = TakeWord(line, isQuoted); !word.empty(); word = TakeWord(line, isQuoted)) {
        // A number in quotation marks is a text, so tap "5" looks for a 5 on the screen. Of
        // several texts the last stays.
        if (float value; !isQuoted && ParseNumber(word, value)) step.numbers.push_back(value);
        else step.text = word;
    }
    for (const auto& form : forms) {
        const bool hasItsNumbers = step.numbers.size() >= form.fewest && step.numbers.size() <= form.most;
        // The comparison is true when the two disagree: a text wanted and none there, or one there
        // and none wanted.
        if (form.word != command || form.hasText == step.text.empty() || !hasItsNumbers) continue;
        step.kind = form.kind;
        return step;
    }
    Fail(number, Text("'", command, "' is no step, or has not what it needs"));
}

std::vector<ScriptStep> ParseScript(std::string_view script) {
    std::vector<ScriptStep> steps;
    // Blank lines and remarks count too, so the number agrees with the line in the script.
    for (int number = 1; !script.empty(); ++number) {
        const std::string_view line = script.substr(0, script.find('\n'));
        script.remove_prefix(std::min(line.size() + 1, script.size()));
        const size_t first = line.find_first_not_of(" \t\r");
        if (first != std::string_view::npos && line[first] != '#') steps.push_back(ParseStep(line, number));
    }
    return steps;
}

// Scripts count y from the top, the pointer from the bottom: on a screen 1920 high, 100 becomes
// 1820.
static Vector OnScreen(float x, float y) { return {x, ScreenSize.y - y}; }

Routine DragPointer(Vector from, Vector to, float seconds) {
    Pointer::Press(from);
    co_await NextFrame();
    // In real time, so a drag also moves while the game is paused. With 0 seconds the loop is left
    // out and nothing is divided.
    for (float passed = 0; passed < seconds; passed += Time::RealStep()) {
        Pointer::MoveTo(Mixed(from, to, passed / seconds));
        co_await NextFrame();
    }
    Pointer::MoveTo(to);
    Pointer::Release();
    co_await Frames(2);
}

void PrepareOpening(Opening& opening, const std::vector<ScriptStep>& steps) {
    // The names are bound by place to the fields of ScriptStep; a field added or moved there has
    // to be followed here, in PlayTouch and in Arrange.
    for (const auto& [kind, text, json, numbers, line] : steps) {
        if (kind == StepKind::Save) opening.save[text] = json;
        if (kind == StepKind::Preference) opening.preferences[text] = static_cast<int>(numbers[0]);
        if (kind == StepKind::Remote) opening.remote[text] = json;
        if (kind == StepKind::Store) opening.stored[text] = json;
        if (kind == StepKind::Language) opening.language = text;
        if (kind == StepKind::Newcomer) opening.isNewcomer = true;
        if (kind == StepKind::Clock && !Date::ParseIso(text, opening.clock))
            Fail(line, Text("'", text, "' is no date"));
        if (kind == StepKind::Chapter) {
            opening.chapter = static_cast<int>(numbers[0]);
            opening.stage = static_cast<int>(numbers[1]);
        }
    }
}

bool LoadGameScene(std::string_view name) {
    SceneLoader* loader = SceneLoader::Instance();
    auto* key = Content::Find<UniqueKey>(Text("scenes/keys/", name));
    if (!loader || !key) return false;
    Time::SetScale(1);  // a battle may have been paused
    loader->LoadScene(*key);
    return true;
}

using Sayings = std::vector<std::string>;

// Scripts are written in English, whatever language they are played in.
static Sayings SayingsFor(const std::string& english) {
    Sayings sayings{english};
    if (english.empty() || !SceneLoader::Instance() || Localization::LanguageCode() == "EN") return sayings;
    // Several keys may share one English text, so each of their translations is kept as a
    // candidate.
    for (const std::string& key : Localization::TranslationKeys())
        if (WithoutTags(Localization::GetTranslation(key, "EN")) == english)
            sayings.push_back(WithoutTags(Localization::GetTranslation(key)));
    return sayings;
}

static SceneObject* FindSaying(const Sayings& sayings) {
    for (const std::string& saying : sayings)
        if (SceneObject* found = Interface::FindShown(saying)) return found;
    return nullptr;
}

// Neither this nor IsGone holds while loading, so a text hidden by the loading screen isn't taken
// for gone.
static bool IsShown(const Sayings& sayings) { return !Session::IsLoading() && FindSaying(sayings); }
static bool IsGone(const Sayings& sayings) { return !Session::IsLoading() && !FindSaying(sayings); }
static bool IsLoaded(const Sayings&) { return !Session::IsLoading(); }
// Asking is doing here: WaitUntil calls it each frame, so it tries the tap until one succeeds.
static bool IsTapped(const Sayings& sayings) { return IsShown(sayings) && Interface::Tap(*FindSaying(sayings)); }

static Task<bool> WaitUntil(bool (*isSo)(const Sayings&), std::string text, float seconds) {
    const Sayings sayings = SayingsFor(text);
    // The question comes before the clock, so it is asked at least once and a thing already so
    // costs no frame.
    for (const double end = Time::Real() + seconds; !isSo(sayings); co_await NextFrame())
        if (Time::HasCome(end, Time::Real())) co_return false;
    co_return true;
}

static void TakePicture(const ScriptStep& step, const std::string& folder) {
    // Without a folder no picture is made, but the labels are checked all the same; flaws are
    // logged and the script goes on.
    if (!folder.empty()) {
        Display::DrawWorld();
        const std::string file = Text(folder, "/", step.text, ".png");
        if (!Display::SavePicture(file)) Fail(step.line, Text("'", file, "' can't be written"));
    }
    for (const std::string& flaw : FindFlawedLabels(World::Current().Root())) Log::Error(step.text, ": ", flaw);
}

static void FitTexts(const ScriptStep& step) {
    const std::string number = step.numbers.empty() ? "88" : Text(ToInt(step.numbers[0]));
    for (const std::string& flaw : FindFlawedTexts(World::Current().Root(), step.text, number)) Log::Error(flaw);
}

// What a finger and an eye can do.
static Routine PlayTouch(ScriptStep step) {
    const auto& [kind, text, json, numbers, line] = step;
    // For tap and drag by numbers this holds a coordinate, and their branches don't use it.
    const float patience = numbers.empty() ? LongestWait : numbers[0];
    if (kind == StepKind::Until) {
        if (!co_await WaitUntil(IsShown, text, patience)) Fail(line, Text("'", text, "' never shows"));
        // Leaves without the three frames below, as nothing was touched that needs time to answer.
        co_return;
    }
    if (kind == StepKind::UntilGone) {
        if (!co_await WaitUntil(IsGone, text, patience)) Fail(line, Text("'", text, "' never goes"));
        co_return;
    }
    if (kind == StepKind::TapText) {
        if (!co_await WaitUntil(IsTapped, text, patience))
            Fail(line, Text("'", text, IsShown(SayingsFor(text)) ? "' stays covered" : "' never shows"));
    } else if (kind == StepKind::Try) {
        // The answer is dropped: what can't be tapped within 3 seconds is passed over, where a tap
        // would fail after 20.
        co_await WaitUntil(IsTapped, text, numbers.empty() ? ShortestTry : patience);
    } else if (kind == StepKind::Tap) {
        Pointer::Press(OnScreen(numbers[0], numbers[1]));
        Pointer::Release();
    } else if (kind == StepKind::Drag) {
        co_await DragPointer(OnScreen(numbers[0], numbers[1]), OnScreen(numbers[2], numbers[3]),
                             numbers.size() > 4 ? numbers[4] : DragSeconds);
    } else if (kind == StepKind::Type) {
        Keyboard::Type(text);
    }
    // A few frames for the game to answer the touch before the next step looks at it.
    co_await Frames(3);
}

static void SendEnemy(const ScriptStep& step) {
    const Ref<TemplateFile> file = Content::Find<TemplateFile>(Text("combat/enemies/", step.text));
    const bool isWave = GameManager::IsInState(GameState::Gameplay);
    EnemyEntity* enemy = isWave ? EnemyManager::Instance()->SpawnEnemyPrefab(file) : nullptr;
    if (!enemy) Fail(step.line, Text("no '", step.text, "' can come now"));
    if (!step.numbers.empty()) enemy->SetFullHealth(step.numbers[0]);
    WaveManager::Instance()->OnSpawnExtraEnemy();
    SkillTimerManager::Instance()->SetEnabled(false);
}

// Not in the column that the balls come down.
static void PutTower(const ScriptStep& step) {
    const GridManager* board = GridManager::Instance();
    if (!board || !Content::Has(Text("units/data/", step.text))) Fail(step.line, Text("no '", step.text, "' can come"));
    const auto free = std::ranges::find_if(board->AllCells, [&](const Cell* cell) {
        return cell->IsPlacable && !cell->CellBlock && cell->Column != board->BallSpawnCell()->Column;
    });
    if (free == board->AllCells.end()) Fail(step.line, "the board is full");
    UnitBase& tower = ProvingGround::Buy(step.text, (*free)->Row, (*free)->Column);
    // Held to the top level, since the loop merges until the level is reached and would find no
    // end above it.
    const int level = step.numbers.empty() ? 1 : std::min(ToInt(step.numbers[0]), MergableItem::TopLevel);
    while (tower.UnitCommon->MergeLevel() < level) ProvingGround::Merge(tower);
}

static void FillTowers(const ScriptStep& step) {
    const GridManager* board = GridManager::Instance();
    if (!board || board->AllBalls().empty()) Fail(step.line, "no ball runs");
    Ball& ball = *board->AllBalls().front();
    // The first ball is sent through each placed unit until that is full: with a fill count of 10
    // and 3 a pass, the charge goes 0, 3, 6, 9, so four passes.
    for (const UnitCommon& unit : Living(board->AllPlacedUnitList))
        for (float charge = 0; charge < unit.UnitBase->FillCount(); charge += ball.GetFillAmount())
            unit.UnitBase->OnPassthrough(ball);
}

// What no player can.
static void Arrange(const ScriptStep& step) {
    const auto& [kind, text, json, numbers, line] = step;
    if (kind == StepKind::Stage) {
        LevelProgressManager* progress = LevelProgressManager::Instance();
        if (!progress) Fail(line, "the game hasn't started");
        progress->DebugSet(static_cast<int>(numbers[0]), static_cast<int>(numbers[1]));
        LoadGameScene("Battle");
    } else if (kind == StepKind::Scene) {
        if (!LoadGameScene(text)) Fail(line, Text("there is no way to '", text, "'"));
    } else if (kind == StepKind::Open) {
        const auto* file = Content::Find<TemplateFile>(text);
        if (!file) Fail(line, Text("there is no '", text, "'"));
        // A template with a Canvas is a whole screen and goes into the active scene; anything else
        // is a box and goes to the place that PopBoxController has for boxes.
        const bool isScreen = file->Sample().Get<Canvas>();
        file->Make(isScreen ? Scenes::Active()->Object() : PopBoxController::Instance().BoxSpawnPoint())
            .SetActive(true);
    } else if (kind == StepKind::Give) {
        RewardManager::DistributeReward(RewardManager::GetRewardDicts(RewardItemBase::Parse(text)), {});
    } else if (kind == StepKind::Show) {
        RewardManager::DistributeReward(RewardItemBase::Parse(text), {});
    } else if (kind == StepKind::Unpack) {
        const auto* chest = Content::Find<ChestBoxData>(text);
        // One name serves for both kinds: what is no chest is entered as a booster pack, and when
        // it is neither, the step fails at Grants.
        IRewardInfo entry{chest ? chest->type : ShopResourceType::BoosterPack, numbers.empty() ? 1 : ToInt(numbers[0])};
        entry.boosterPackData = Content::Find<BoosterPackData>(text);
        if (!RewardManager::Grants(entry)) Fail(line, Text("'", text, "' is no chest and no booster pack"));
        RewardManager::AddRewardNoVisual(entry, {});
    } else if (kind == StepKind::Orbs) {
        ExperienceOrbManager::Instance().AddExp(ToInt(numbers[0]));
    } else if (kind == StepKind::NoOrbs) {
        ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;
    } else if (kind == StepKind::Enemy) {
        SendEnemy(step);
    } else if (kind == StepKind::Tower) {
        PutTower(step);
    } else if (kind == StepKind::Fire) {
        FillTowers(step);
    } else if (kind == StepKind::Chest) {
        const SuperChestConfig* chest = ConfigManager::FindRow<SuperChestConfigTable>(ToInt(numbers[0]));
        if (!chest || !PopupInGameManager::Instance()) throw std::runtime_error("no such chest can drop here");
        SuperChestManager::Instance().Drop(*chest);
    } else if (kind == StepKind::Hours) {
        // Hours become seconds: 0.5 makes 1800.
        Session::Pass(numbers[0] * 3600.0);
    }
}

Routine PlayScript(std::vector<ScriptStep> steps, std::string folder) {
    // Stands before the battle routine and so is destroyed after it, as the routine works on this
    // object.
    AutoPlayer player;
    Routine battle;
    for (const ScriptStep& step : steps) {
        if (step.kind < StepKind::Wait) continue;
        if (step.kind == StepKind::Restart) break;
        // Wait, Shot and Fit are handled before the loading check, so that a script can take a
        // picture of the loading screen too. The check itself waits up to 60 seconds and, once it
        // holds, lets the step on to the branches after it.
        if (step.kind == StepKind::Wait) {
            co_await RealSeconds(step.numbers[0]);
        } else if (step.kind == StepKind::Shot) {
            co_await EndOfFrame();
            TakePicture(step, folder);
        } else if (step.kind == StepKind::Fit) {
            FitTexts(step);
        } else if (!co_await WaitUntil(IsLoaded, "", 3 * LongestWait)) {
            Fail(step.line, "the loading screen never goes");
        } else if (step.kind < StepKind::Play) {
            co_await PlayTouch(step);
        } else if (step.kind == StepKind::Play) {
            // Not awaited: the battle is played on beside the steps that follow, and a second play
            // while it runs changes nothing.
            if (!battle.IsRunning()) battle = player.PlayBattle();
        } else {
            // The player is stopped before his battle is left, or he would go on with a board that
            // is gone.
            if (step.kind == StepKind::Stage || step.kind == StepKind::Scene) battle.Stop();
            Arrange(step);
            co_await Frames(2);
            // The two frames let a load begin before it is looked for. A wait in vain is no
            // failure here, as the next step that needs the game waits again.
            co_await WaitUntil(IsLoaded, "", LongestWait);
        }
    }
}
