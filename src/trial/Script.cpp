/*
 * Turns the lines of a script into steps and plays them in the running game. ParseScript matches
 * each line with a row of the table of words, and the kind of function in that row decides when it
 * runs. PrepareOpening calls the preparations, which fill the Opening, and PlayScript the rest:
 * moves are awaited, while tricks act at once and the game then gets time to follow. A step that
 * can't be done throws with its line number, but flaws of labels are only logged. PlayScript ends
 * at a restart and leaves what follows to its caller.
 */
#include "trial/Script.h"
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
#include "trial/AutoPlayer.h"
#include "trial/LabelCheck.h"
#include "trial/ProvingGround.h"
#include "ui/Graphic.h"
#include "ui/Touch.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include <variant>

using Ostrel::Distribution::Localization;

constexpr float DragSeconds = 0.3f, LongestWait = 20, ShortestTry = 3;

// It never returns, so the steps can go on to use what they have just tested without another
// branch.
[[noreturn]] static void Fail(const ScriptStep& step, std::string_view what) {
    throw std::runtime_error(Text("line ", step.line, ": ", what));
}

// Scripts count y from the top edge and the pointer from the bottom: on a screen 1920 high, 100
// becomes 1820.
static Vector OnScreen(float x, float y) { return {x, ScreenSize.y - y}; }

Routine DragPointer(Vector from, Vector to, float seconds) {
    Pointer::Press(from);
    // The press needs a frame of its own, or the game would see it together with the first move.
    co_await NextFrame();
    // Real time is used, so a drag works in a paused game too. With 0 seconds the loop is skipped
    // and nothing is divided by 0.
    for (float passed = 0; passed < seconds; passed += Time::RealStep()) {
        Pointer::MoveTo(Mixed(from, to, passed / seconds));
        co_await NextFrame();
    }
    // The last step of the loop falls short of the goal, so the pointer is set on it exactly
    // before it lets go.
    Pointer::MoveTo(to);
    Pointer::Release();
    co_await Frames(2);
}

bool LoadGameScene(std::string_view name) {
    SceneLoader* loader = SceneLoader::Instance();
    // False means that nothing was begun. True means only that loading has begun, and the caller
    // has to wait for its end.
    auto* key = Content::Find<UniqueKey>(Text("scenes/keys/", name));
    if (!loader || !key) return false;
    loader->LoadScene(*key);
    return true;
}

using Sayings = std::vector<std::string>;

// Scripts are written in English, whatever language they are played in.
static Sayings SayingsFor(const std::string& english) {
    Sayings sayings{english};
    // Without a loader the game hasn't started, and in English the script's own words will do.
    if (english.empty() || !SceneLoader::Instance() || Localization::LanguageCode() == "EN") return sayings;
    // Several keys may have the same English text but different translations, so all of them are
    // collected. A text with a number already filled in matches no key, and then only the English
    // words are looked for.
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

// While a scene loads, a text counts neither as shown nor as gone. Otherwise a wait for its end
// would succeed just because the old scene went away.
static bool IsShown(const Sayings& sayings) { return !Session::IsLoading() && FindSaying(sayings); }
static bool IsGone(const Sayings& sayings) { return !Session::IsLoading() && !FindSaying(sayings); }
// Takes the sayings only to fit WaitUntil.
static bool IsLoaded(const Sayings&) { return !Session::IsLoading(); }
// A covered text can't be tapped and gives false, so WaitUntil tries again in the next frame and
// stops with the first tap that lands.
static bool IsTapped(const Sayings& sayings) { return IsShown(sayings) && Interface::Tap(*FindSaying(sayings)); }

// The text comes by value, since the coroutine goes on after the caller's argument may be gone.
// The translations are looked up once, before the first frame.
static Task<bool> WaitUntil(bool (*isSo)(const Sayings&), std::string text, float seconds) {
    const Sayings sayings = SayingsFor(text);
    // The condition is asked before the clock, so even a wait of 0 seconds looks once.
    for (const double end = Time::Real() + seconds; !isSo(sayings); co_await NextFrame())
        if (Time::HasCome(end, Time::Real())) co_return false;
    co_return true;
}

// What goes on beside the steps.
struct Stage : Tracked {
    std::string folder;  // for the pictures
    AutoPlayer player;
    Routine battle;  // that he plays
};

// Before the game starts

static void SetChapter(const ScriptStep& step, Opening& opening) {
    // ParseStep has already compared the count of numbers with the table, so the steps take them
    // by index without asking.
    opening.chapter = static_cast<int>(step.numbers[0]);
    opening.stage = static_cast<int>(step.numbers[1]);
}
// A later line for the same document replaces the earlier one.
static void SetSave(const ScriptStep& step, Opening& opening) { opening.save[step.text] = step.json; }
static void SetStored(const ScriptStep& step, Opening& opening) { opening.stored[step.text] = step.json; }
static void SetRemote(const ScriptStep& step, Opening& opening) { opening.remote[step.text] = step.json; }
static void SetPreference(const ScriptStep& step, Opening& opening) {
    opening.preferences[step.text] = static_cast<int>(step.numbers[0]);
}
static void SetLanguage(const ScriptStep& step, Opening& opening) { opening.language = step.text; }
static void SetNewcomer(const ScriptStep&, Opening& opening) { opening.isNewcomer = true; }
static void SetClock(const ScriptStep& step, Opening& opening) {
    if (!Date::ParseIso(step.text, opening.clock)) Fail(step, Text("'", step.text, "' is no date"));
}

// What a finger and an eye can do

static float Patience(const ScriptStep& step, float seconds = LongestWait) {
    // The first number of the step, if it has one, overrides the usual time.
    return step.numbers.empty() ? seconds : step.numbers[0];
}

// The moves take their step by value, as they are coroutines and run on over many frames.
static Routine WaitFor(ScriptStep step, Ref<Stage>) {
    if (!co_await WaitUntil(IsShown, step.text, Patience(step))) Fail(step, Text("'", step.text, "' never shows"));
}

static Routine WaitForEnd(ScriptStep step, Ref<Stage>) {
    if (!co_await WaitUntil(IsGone, step.text, Patience(step))) Fail(step, Text("'", step.text, "' never goes"));
}

static Routine TapText(ScriptStep step, Ref<Stage>) {
    // The tap itself is the condition. If it never lands, a last look tells a text that lies under
    // something from one that isn't there.
    if (!co_await WaitUntil(IsTapped, step.text, Patience(step)))
        Fail(step, Text("'", step.text, IsShown(SayingsFor(step.text)) ? "' stays covered" : "' never shows"));
    co_await Frames(3);
}

static Routine TapPlace(ScriptStep step, Ref<Stage>) {
    // Pressed and released within one frame, unlike a drag.
    Pointer::Press(OnScreen(step.numbers[0], step.numbers[1]));
    Pointer::Release();
    co_await Frames(3);
}

static Routine Try(ScriptStep step, Ref<Stage>) {
    // The answer is dropped on purpose: a text that doesn't come is no failure here, and so the
    // usual wait is short.
    co_await WaitUntil(IsTapped, step.text, Patience(step, ShortestTry));
    co_await Frames(3);
}

static Routine Drag(ScriptStep step, Ref<Stage>) {
    const std::vector<float>& at = step.numbers;
    // The fifth number is the time of the drag and may be left out.
    co_await DragPointer(OnScreen(at[0], at[1]), OnScreen(at[2], at[3]), at.size() > 4 ? at[4] : DragSeconds);
    co_await Frames(3);
}

static Routine Type(ScriptStep step, Ref<Stage>) {
    Keyboard::Type(step.text);
    co_await Frames(3);
}

static Routine Pause(ScriptStep step, Ref<Stage>) { co_await RealSeconds(step.numbers[0]); }

static Routine TakePicture(ScriptStep step, Ref<Stage> stage) {
    // The picture must show a finished frame.
    co_await EndOfFrame();
    // Without a folder no picture is written, but the labels are checked all the same.
    if (!stage->folder.empty()) {
        Display::DrawWorld();
        const std::string file = Text(stage->folder, "/", step.text, ".png");
        if (!Display::SavePicture(file)) Fail(step, Text("'", file, "' can't be written"));
    }
    // Logged and not thrown, so that one run can tell the flaws of all its pictures.
    for (const std::string& flaw : FindFlawedLabels(World::Current().Root())) Log::Error(step.text, ": ", flaw);
}

static Routine FitTexts(ScriptStep step, Ref<Stage>) {
    const std::string number = step.numbers.empty() ? "88" : Text(ToInt(step.numbers[0]));
    for (const std::string& flaw : FindFlawedTexts(World::Current().Root(), step.text, number)) Log::Error(flaw);
    // Nothing is awaited here, and this line alone makes the function a coroutine.
    co_return;
}

// What no player can

static void LetPlay(const ScriptStep&, Stage& stage) {
    // A second call during a battle changes nothing, so there are never two routines playing it.
    if (!stage.battle.IsRunning()) stage.battle = stage.player.PlayBattle();
}

static void OpenStage(const ScriptStep& step, Stage& stage) {
    LevelProgressManager* progress = LevelProgressManager::Instance();
    if (!progress) Fail(step, "the game hasn't started");
    // The player has to stop before the scene that he plays in is replaced.
    stage.battle.Stop();
    progress->DebugSet(static_cast<int>(step.numbers[0]), static_cast<int>(step.numbers[1]));
    LoadGameScene("Battle");
}

static void OpenScene(const ScriptStep& step, Stage& stage) {
    stage.battle.Stop();
    if (!LoadGameScene(step.text)) Fail(step, Text("there is no way to '", step.text, "'"));
}

static void OpenTemplate(const ScriptStep& step, Stage&) {
    const auto* file = Content::Find<TemplateFile>(step.text);
    if (!file) Fail(step, Text("there is no '", step.text, "'"));
    // A template with its own canvas is a whole screen and goes under the scene. Anything else is
    // a box and needs the place where boxes appear.
    const bool isScreen = file->Sample().Get<Canvas>();
    file->Make(isScreen ? Scenes::Active()->Object() : PopBoxController::Instance().BoxSpawnPoint()).SetActive(true);
}

static void Give(const ScriptStep& step, Stage&) {
    // What is passed makes the difference: the sums from GetRewardDicts are paid quietly, while
    // the parsed rewards, as ShowReward passes them, come with the popup.
    RewardManager::DistributeReward(RewardManager::GetRewardDicts(RewardItemBase::Parse(step.text)), {});
}
static void ShowReward(const ScriptStep& step, Stage&) {
    RewardManager::DistributeReward(RewardItemBase::Parse(step.text), {});
}

static void Unpack(const ScriptStep& step, Stage&) {
    const auto* chest = Content::Find<ChestBoxData>(step.text);
    // The name is looked up as a chest first. If it is none, the entry is taken for a booster
    // pack, and Grants below turns it down if it is no pack either.
    IRewardInfo entry{chest ? chest->type : ShopResourceType::BoosterPack,
                      step.numbers.empty() ? 1 : ToInt(step.numbers[0])};
    entry.boosterPackData = Content::Find<BoosterPackData>(step.text);
    if (!RewardManager::Grants(entry)) Fail(step, Text("'", step.text, "' is no chest and no booster pack"));
    RewardManager::AddRewardNoVisual(entry, {});
}

static void GiveOrbs(const ScriptStep& step, Stage&) {
    ExperienceOrbManager::Instance().AddExp(ToInt(step.numbers[0]));
}
// This changes the loaded table itself, and no step sets it back.
static void TakeOrbs(const ScriptStep&, Stage&) { ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false; }

static void SendEnemy(const ScriptStep& step, Stage&) {
    const Ref<TemplateFile> file = Content::Find<TemplateFile>(Text("combat/enemies/", step.text));
    const bool isWave = GameManager::IsInState(GameState::Gameplay);
    // Enemies can join only while a wave is fought. In the shop the pointer stays null and the
    // step fails.
    EnemyEntity* enemy = isWave ? EnemyManager::Instance()->SpawnEnemyPrefab(file) : nullptr;
    if (!enemy) Fail(step, Text("no '", step.text, "' can come now"));
    if (!step.numbers.empty()) enemy->SetFullHealth(step.numbers[0]);
    WaveManager::Instance()->OnSpawnExtraEnemy();
    // The timer stays off for the steps that follow, as none of them turns it on again.
    SkillTimerManager::Instance()->SetEnabled(false);
}

// Not in the column that the balls come down.
static void PutTower(const ScriptStep& step, Stage&) {
    const GridManager* board = GridManager::Instance();
    if (!board || !Content::Has(Text("units/data/", step.text))) Fail(step, Text("no '", step.text, "' can come"));
    // Takes the first cell in the order of the board that can hold something and is empty.
    const auto free = std::ranges::find_if(board->AllCells, [&](const Cell* cell) {
        return cell->IsPlacable && !cell->CellBlock && cell->Column != board->BallSpawnCell()->Column;
    });
    if (free == board->AllCells.end()) Fail(step, "the board is full");
    UnitBase& tower = ProvingGround::Buy(step.text, (*free)->Row, (*free)->Column);
    // The cap is needed because the loop below merges until the level is reached, and a level
    // above the top never would be. A number below the tower's own level changes nothing.
    const int level = step.numbers.empty() ? 1 : std::min(ToInt(step.numbers[0]), MergableItem::TopLevel);
    while (tower.UnitCommon->MergeLevel() < level) ProvingGround::Merge(tower);
}

static void FillTowers(const ScriptStep& step, Stage&) {
    const GridManager* board = GridManager::Instance();
    if (!board || board->AllBalls().empty()) Fail(step, "no ball runs");
    Ball& ball = *board->AllBalls().front();
    const auto towers = board->Pieces(BlockType::Unit);
    for (const PlacableItem& piece : Living(towers)) {
        auto& tower = *piece.Get<UnitBase>();
        // Counts by what the ball fills, which has to be more than 0: a tower that needs 10 gets 4
        // passes from a ball that fills 3, at 0, 3, 6 and 9.
        for (float charge = 0; charge < tower.FillCount(); charge += ball.GetFillAmount()) tower.OnPassthrough(ball);
    }
}

static void DropChest(const ScriptStep& step, Stage&) {
    const SuperChestConfig* chest = ConfigManager::FindRow<SuperChestConfigTable>(ToInt(step.numbers[0]));
    if (!chest || !PopupInGameManager::Instance()) Fail(step, "no such chest can drop here");
    SuperChestManager::Instance().Drop(*chest);
}

// Session counts in seconds: 2 hours are passed as 7200.
static void PassHours(const ScriptStep& step, Stage&) { Session::Pass(step.numbers[0] * 3600.0); }

// One form of a step. Two rows may share a name if they differ in what they take, as the two for
// "tap" do.
struct ScriptWord {
    using Preparation = void (*)(const ScriptStep&, Opening&);
    using Move = Routine (*)(ScriptStep, Ref<Stage>);
    using Trick = void (*)(const ScriptStep&, Stage&);  // the next step waits until the game has followed

    std::string_view name;
    bool hasText;
    size_t fewest, most;  // numbers
    // The type of the function tells who calls it and when. Only "restart" has none, as PlayScript
    // ends there before it would call anything.
    std::variant<std::monostate, Preparation, Move, Trick> act;
    bool isForLoading = false;  // the others wait until the loading screen has gone
};

// Steps keep pointers into this table, so it has to outlive them, as it does here.
constexpr ScriptWord words[] = {
    {"chapter", false, 2, 2, SetChapter},       // CHAPTER STAGE
    {"save", true, 0, 0, SetSave},              // DOCUMENT JSON
    {"preference", true, 1, 1, SetPreference},  // "KEY" NUMBER
    {"remote", true, 0, 0, SetRemote},          // KEY JSON
    {"store", true, 0, 0, SetStored},           // KEY JSON: in the key-value store
    {"language", true, 0, 0, SetLanguage},      // CODE
    {"clock", true, 0, 0, SetClock},            // 2027-01-06T10:00:00
    {"newcomer", false, 0, 0, SetNewcomer},     // the lobby has all its announcements and lessons still to give

    {"wait", false, 1, 1, Pause, true},       // SECONDS
    {"shot", true, 0, 0, TakePicture, true},  // NAME
    {"fit", true, 0, 1, FitTexts, true},      // "KEYS" [NUMBER]: all of "Tip.*", in every language where one shows
    {"until", true, 0, 1, WaitFor},           // "TEXT" [SECONDS]
    {"until gone", true, 0, 1, WaitForEnd},   // "TEXT" [SECONDS]
    {"tap", true, 0, 0, TapText},             // "TEXT"
    {"tap", false, 2, 2, TapPlace},           // X Y
    {"try", true, 0, 1, Try},                 // "TEXT" [SECONDS]: taps it if it comes
    {"drag", false, 4, 5, Drag},              // X Y X Y [SECONDS]
    {"type", true, 0, 0, Type},               // "TEXT"

    {"play", false, 0, 0, LetPlay},      // a player buys and fights by himself while the script goes on
    {"stage", false, 2, 2, OpenStage},   // CHAPTER STAGE: that battle
    {"scene", true, 0, 0, OpenScene},    // Lobby, Battle or Offline
    {"open", true, 0, 0, OpenTemplate},  // TEMPLATE: into the scene
    {"give", true, 0, 0, Give},          // "1:500": a reward, as tables write it
    {"show", true, 0, 0, ShowReward},    // "10:3:1": the same in its popup
    {"unpack", true, 0, 1, Unpack},      // the asset of a CHEST [CARDS] or of a BOOSTER_PACK
    {"orbs", false, 1, 1, GiveOrbs},     // N
    {"no-orbs", false, 0, 0, TakeOrbs},  // from here on runs pay gold and cards, and there are no player levels
    {"enemy", true, 0, 1, SendEnemy},    // KIND [HEALTH]: joins the wave that runs; no skill cards come between
    {"tower", true, 0, 1, PutTower},     // KIND [MERGE_LEVEL]: on a free cell, without tails
    {"fire", false, 0, 0, FillTowers},   // all towers are full at once
    {"chest", false, 1, 1, DropChest},   // ID: a super chest drops in the battle
    {"hours", false, 1, 1, PassHours},   // N: with the game open
    {"restart", false, 0, 1, {}},        // [HOURS]: the game is closed for so long
};

bool ScriptStep::IsRestart() const { return word->name == "restart"; }

// The next word, or a text in quotation marks without them.
static std::string_view TakeWord(std::string_view& line, bool& isQuoted) {
    // At the end of the line the search gives npos, which the minimum turns into the length that
    // is left. The same goes for a quotation mark that is never closed: the text then runs to the
    // end.
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r"), line.size()));
    isQuoted = line.starts_with('"');
    if (isQuoted) line.remove_prefix(1);
    const size_t end = std::min(line.find_first_of(isQuoted ? "\"" : " \t\r"), line.size());
    const std::string_view word = line.substr(0, end);
    // The closing mark or blank goes too. From "Play now" 5, with its quotation marks, the first
    // call takes Play now and leaves the blank and the 5. An empty word tells ParseStep that the
    // line is over.
    line.remove_prefix(std::min(end + 1, line.size()));
    return word;
}

static ScriptStep ParseStep(std::string_view line, int number) {
    bool isQuoted;
    std::string name(TakeWord(line, isQuoted));
    // The only name of two words. Exactly one blank may stand between them, and a quoted text
    // can't be mistaken for it, as it starts with its mark.
    if (name == "until" && line.starts_with("gone ")) Append(name, Text(" ", TakeWord(line, isQuoted)));
    ScriptStep step{.line = number};
    if (name == "save" || name == "remote" || name == "store") {
        step.text = TakeWord(line, isQuoted);
        // JSON has blanks and quotation marks of its own, so the rest of the line is taken whole.
        // That empties the line, and the loop below finds nothing more.
        step.json = std::exchange(line, {});
    }
    for (std::string_view part = TakeWord(line, isQuoted); !part.empty(); part = TakeWord(line, isQuoted)) {
        // Quotation marks keep a number a text, so "12" can be looked for on the screen. If a line
        // has several texts, the last one stays.
        if (float value; !isQuoted && ParseNumber(part, value)) step.numbers.push_back(value);
        else step.text = part;
    }
    // The text must be there exactly if the row wants one: tap with a text finds TapText, and tap
    // 100 200 finds TapPlace.
    const auto* word = std::ranges::find_if(words, [&](const ScriptWord& row) {
        return row.name == name && row.hasText != step.text.empty() && step.numbers.size() >= row.fewest &&
               step.numbers.size() <= row.most;
    });
    // Mistakes come out while the script is read, before any of it is played.
    if (word == std::end(words)) Fail(step, Text("'", name, "' is no step, or has not what it needs"));
    step.word = word;
    return step;
}

std::vector<ScriptStep> ParseScript(std::string_view script) {
    std::vector<ScriptStep> steps;
    // Blank lines and remarks are counted too, so that the number in an error is that of the line
    // in the script.
    for (int number = 1; !script.empty(); ++number) {
        const std::string_view line = script.substr(0, script.find('\n'));
        // The last line may have no line break, and the minimum keeps the cut within the script.
        script.remove_prefix(std::min(line.size() + 1, script.size()));
        const size_t first = line.find_first_not_of(" \t\r");
        // A remark has to start its line. Behind a step, the mark is read as part of that step.
        if (first != std::string_view::npos && line[first] != '#') steps.push_back(ParseStep(line, number));
    }
    return steps;
}

void PrepareOpening(Opening& opening, const std::vector<ScriptStep>& steps) {
    // Goes through all the steps it is given, even those behind a restart. Where a preparation
    // stands makes no difference, except that a later one overrides an earlier one of its kind.
    for (const ScriptStep& step : steps)
        if (const auto* prepare = std::get_if<ScriptWord::Preparation>(&step.word->act)) (*prepare)(step, opening);
}

// The steps come by value, since references to them are used across many frames.
Routine PlayScript(std::vector<ScriptStep> steps, std::string folder) {
    Stage stage;
    stage.folder = std::move(folder);
    for (const ScriptStep& step : steps) {
        if (step.IsRestart()) break;
        if (std::holds_alternative<ScriptWord::Preparation>(step.word->act)) continue;
        // A minute at most. Steps marked for loading don't wait, so a picture can be taken of the
        // loading screen itself.
        if (!step.word->isForLoading && !co_await WaitUntil(IsLoaded, "", 3 * LongestWait))
            Fail(step, "the loading screen never goes");
        if (const auto* move = std::get_if<ScriptWord::Move>(&step.word->act)) {
            co_await (*move)(step, stage);
        } else {
            // What is left can only be a trick, as preparations and the restart have been dealt
            // with above.
            std::get<ScriptWord::Trick>(step.word->act)(step, stage);
            // A change of scene needs a moment to show as loading. Asked at once, IsLoaded could
            // still answer for the old scene.
            co_await Frames(2);
            // The answer may be dropped, because the next step waits for the end of loading again
            // if it needs to.
            co_await WaitUntil(IsLoaded, "", LongestWait);
        }
    }
}
