#include "trial/journey/Journey.h"
#include "app/Session.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/ChestTables.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "rewards/ResourceManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "scene/Scenes.h"
#include "trial/AutoPlayer.h"
#include "trial/journey/Books.h"
#include "trial/journey/Errands.h"
#include "ui/Canvas.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"
#include <random>

namespace {

constexpr float JourneyFrameSeconds = 1.f / 30;
constexpr float ServerShare = 0.002f;  // real seconds that a server gets of each frame
constexpr float LongestFight = 1800, LongestShopping = 180, LongestLoading = 120;
constexpr double SecondsADay = 24 * 3600;
constexpr int ThinkingSeconds = 20;  // that a person takes longer before each wave; they pass at once
constexpr int TapsOfAWhim = 40;

// What ends the player's progress, opens a browser or lets him into the developers' tools is not tapped by chance.
constexpr std::string_view Fatal[] = {"Delete", "SignOut", "Data", "Community", "Privacy", "Door"};

class Traveller : public Tracked {
public:
    explicit Traveller(JourneyPlan plan)
        : _plan(std::move(plan)),
          _session({.servers = _plan.servers, .clock = _plan.start, .seed = _plan.seed}),
          _chance(_plan.seed) {}
    Diary Travel();

private:
    struct Whim {};  // tears him away from whatever he does

    void PlayFrame();
    void ReadLog();
    void AwaitScene();
    void Audit();
    void Note(std::string fault);
    void NoteUse(std::string_view feature) { _diary.NoteUse(feature); }
    Diary::Stage& CurrentStage();

    void PlayDay();
    int Progress() const;  // stages won and levels bought
    bool IsDoneForToday() const;
    void VisitLobby();
    void Fight();
    void Retreat();
    void WatchBattle();
    void NoteOutcome(Diary::Stage& stage);
    void TendIdleBoard();

    void GiveInToWhim();
    void TapAtRandom();
    float Draw(float most) { return std::uniform_real_distribution(0.f, most)(_chance); }

    JourneyPlan _plan;
    Diary _diary;
    Log::Capture _log;
    Books _books;
    Session _session;
    Hand _hand{[this] { PlayFrame(); }};
    Errands _errands{_hand, _diary, _plan.takesAll};
    std::mt19937_64 _chance;  // his own: the game's draws stay the game's

    double _secondsToday = 0, _secondsToPass = 0, _secondsInShop = 0, _secondsToWhim = _plan.secondsBetweenWhims;
    bool _hasSeenIdleBoard = false, _hasBattleEnded = false;
    bool _isComposed = false;              // no whim comes between
    Diary::Sums _goldBefore, _gemsBefore;  // the current stage
};

bool IsIn(std::string_view scene) { return Scenes::Active() && Scenes::Active()->Name() == scene; }

float DeckLevel() {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    const auto deck = roster.GetEquipedUnitDataList();
    float levels = 0;
    for (const UnitData& unit : Living(deck)) levels += static_cast<float>(roster.GetUnitLevelNo(unit));
    return levels / static_cast<float>(deck.size());
}

void Traveller::PlayFrame() {
    if (auto* constants = ConfigManager::GetConfig<ChapterBoxConst>(); constants && !_plan.hasOrbs)
        constants->ExpOrbOpen = false;
    if (!_plan.hasWeightedSkills) MasterConfig::Instance().NewSkillSystem = false;
    if (_plan.setServerTime) _plan.setServerTime(Time::Utc());
    _plan.playFrame(_session.GetWorld(), JourneyFrameSeconds, _diary.days);
    Session::LetOthersCatchUp(ServerShare);
    ReadLog();
    WatchBattle();
    _secondsToday += JourneyFrameSeconds;
    // The first lesson begins anew after each whim that ends it, and so does a wave: he might never get home.
    const bool wantsToGoHome = IsDoneForToday();
    if (!_plan.isErratic || _isComposed || wantsToGoHome || (_secondsToWhim -= JourneyFrameSeconds) > 0) return;
    _secondsToWhim = Draw(2 * static_cast<float>(_plan.secondsBetweenWhims));
    throw Whim();
}

// Every session with the server runs out some day. What it refuses then is sent again with the next one.
static bool IsOfOldSession(std::string_view error) { return error.ends_with("Failed to write. The token is no good."); }

void Traveller::ReadLog() {
    for (size_t i = 0; i < _log.lines.size(); ++i)
        if (_log.levels[i] == Log::Level::Error && !IsOfOldSession(_log.lines[i])) Note(Text("error: ", _log.lines[i]));
    _log.lines.clear();
    _log.levels.clear();
}

void Traveller::Note(std::string fault) {
    const auto isSame = [&](const std::string& known) { return known.ends_with(fault); };
    if (std::ranges::none_of(_diary.faults, isSame)) _diary.faults.push_back(Text("day ", _diary.days, ", ", fault));
}

void Traveller::AwaitScene() {
    PlayFrame();
    _hand.WaitUntil([] { return !Session::IsLoading(); }, LongestLoading, "the end of loading");
}

void Traveller::Audit() {
    _isComposed = true;
    AwaitScene();
    _isComposed = false;
    for (std::string& finding : _books.Audit()) Note(std::move(finding));
}

// It also books what was earned and spent since the last call.
Diary::Stage& Traveller::CurrentStage() {
    const auto carry = [this](Diary::Sums& sums, Diary::Sums& before, ResourceType currency) {
        const Diary::Sums now = _books.Of(currency);
        sums.earned += now.earned - before.earned;
        sums.spent += now.spent - before.spent;
        before = now;
    };
    if (!_diary.stages.empty()) {
        carry(_diary.stages.back().gold, _goldBefore, ResourceType::Coin_Gold);
        carry(_diary.stages.back().gems, _gemsBefore, ResourceType::Gem_Purple);
    }
    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    const int chapter = progress.CurrentChapterIndex, stage = progress.CurrentStageIndex;
    if (_diary.stages.empty() || _diary.stages.back().chapter != chapter || _diary.stages.back().stage != stage)
        _diary.stages.push_back({.chapter = chapter, .stage = stage, .day = _diary.days});
    return _diary.stages.back();
}

Diary Traveller::Travel() {
    try {
        Audit();
        while (!_diary.isFinished && _diary.days < _plan.days) PlayDay();
        CurrentStage();
    } catch (const Hand::Stuck& stuck) {
        Note(Text("stuck: ", stuck.what()));
    }
    return _diary;
}

void Traveller::PlayDay() {
    ++_diary.days;
    _secondsToday = 0;
    _hasSeenIdleBoard = false;
    const double morning = Time::Utc();
    const int goldEarned = _books.Of(ResourceType::Coin_Gold).earned, progress = Progress();
    for (bool isOver = false; !isOver;) try {
            Session::Pass(std::exchange(_secondsToPass, 0));
            AwaitScene();
            if (_secondsToday > 60 * _plan.minutesADay + 2 * LongestFight)
                throw Hand::Stuck(Text("he goes round in circles in ", Scenes::Active()->Name()));
            isOver = IsIn("Lobby") && IsDoneForToday() && _hasSeenIdleBoard;
            if (IsIn("Battle")) Fight();
            else if (IsIn("Offline")) TendIdleBoard();
            else VisitLobby();
        } catch (const Whim&) {
            GiveInToWhim();
        }
    _diary.daysWithoutGain += _books.Of(ResourceType::Coin_Gold).earned == goldEarned;
    _diary.daysWithoutProgress += Progress() == progress;
    _books.CopyInto(_diary);
    _diary.hours += static_cast<float>(_secondsToday / 3600);
    _session.Restart(morning + SecondsADay - Time::Utc());
    Audit();
}

int Traveller::Progress() const {
    int steps = static_cast<int>(std::ranges::count_if(_diary.stages, &Diary::Stage::isWon));
    for (const char* rise : {"tower level", "commander level", "research"})
        if (const auto use = _diary.uses.find(rise); use != _diary.uses.end()) steps += use->second.times;
    return steps;
}

bool Traveller::IsDoneForToday() const { return _diary.isFinished || _secondsToday > 60 * _plan.minutesADay; }

void Traveller::VisitLobby() {
    _hand.Wait(2);  // for the lobby's news
    if (_hand.Tap(_plan.takesAll ? "DailyGift/Double" : "DailyGift/Claim")) NoteUse("login gift");
    if (!_plan.servers.empty() && !_diary.uses.contains("account")) _errands.SignIn();
    if (!std::exchange(_hasSeenIdleBoard, true) && _errands.GoHome() && _hand.Tap("IdlePlace/Idle")) return;
    _errands.Collect();
    _errands.GoShopping();
    if (_plan.upgrades) _errands.GrowStronger();
    if (IsDoneForToday() || !_errands.GoHome() || !_hand.Tap("Pages/Battle/Play")) return;
    _hand.Wait(2);
}

void Traveller::Fight() {
    AutoPlayer player;
    player.watchesAds = _plan.takesAll;
    player.OnUse.Add<&Traveller::NoteUse>(this);
    Routine play = player.PlayBattle();
    for (const double end = Time::Real() + LongestFight; play.IsRunning(); _hand.Wait(1)) {
        if (!IsIn("Battle") || Session::IsLoading()) return;
        if (Time::Real() > end) throw Hand::Stuck(Text("the battle never ends, and he sees ", Hand::WhatHeSees()));
        if (!_plan.isErratic) continue;
        if (_secondsInShop > LongestShopping) {
            play.Stop();
            return Retreat();
        }
        if (!Pointer::IsDown()) _hand.CloseSomething();
    }
    const auto hasLeft = [this] {
        const bool isPaidMore = _plan.takesAll && _hand.Tap(Interface::FindShown("Multiply"));
        if (!isPaidMore && !_hand.CloseSomething()) _hand.Wait(1);
        return Session::IsLoading() || !GameManager::IsInState(GameState::GameEnd);
    };
    _hand.WaitUntil(hasLeft, LongestLoading, "the way out of the battle");
}

// Taps at random can leave him with neither a tower nor coins.
void Traveller::Retreat() {
    _secondsInShop = 0;
    Pointer::Release();
    _hand.Wait(1);
    for (const char* button : {"Pause", "SettingMenu/Leave", "Prompt/Yes"}) _hand.Tap(button);
}

// However he came into it, and however it ends.
void Traveller::WatchBattle() {
    const bool isInShop = GameManager::IsInState(GameState::Shop);
    _secondsInShop = isInShop ? _secondsInShop + JourneyFrameSeconds : 0;
    if (isInShop) CurrentStage();
    const bool hadEnded = std::exchange(_hasBattleEnded, GameManager::IsInState(GameState::GameEnd));
    if (_hasBattleEnded && !hadEnded && !_diary.stages.empty()) NoteOutcome(_diary.stages.back());
}

void Traveller::NoteOutcome(Diary::Stage& stage) {
    const WallManager& wall = *WallManager::Instance();
    const WaveManager& waves = *WaveManager::Instance();
    ++stage.attempts;
    stage.isWon = GameManager::Instance()->IsWin;
    stage.deckLevel = DeckLevel();
    stage.wallLeft = std::max(0.f, wall.CurrentHealth() / wall.MaxHealth());
    const int wave = std::min(waves.CurrentWaveIndex + 1, waves.TotalWaveCount());
    _secondsToPass += wave * ThinkingSeconds;
    _secondsToday += wave * ThinkingSeconds;
    _diary.isFinished = LevelProgressManager::Instance()->CurrentChapterIndex >
                        std::ssize(LevelDataContainer::Instance().ChapterDataList);
    if (!_plan.tell) return;
    std::string deck;
    for (const auto units = UnitDataManager::Instance()->GetEquipedUnitDataList(); const UnitData& unit : Living(units))
        deck += Text(", ", unit.Title, ' ', UnitDataManager::Instance()->GetUnitLevelNo(unit));
    _plan.tell(Text("day ", _diary.days, " minute ", std::lround(_secondsToday / 60), ": ", stage.chapter, '-',
                    stage.stage + 1, stage.isWon ? " won" : " lost", " in wave ", wave, " of ", waves.TotalWaveCount(),
                    ", wall ", std::lround(100 * stage.wallLeft), ", gold ",
                    ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold), ", power ",
                    std::lround(APSManager::Instance()->CurrentPower), ", cap ", PlayerLevelManager::GetMaxUnitLevel(),
                    deck));
}

void Traveller::TendIdleBoard() {
    _hand.Wait(2);
    while (_hand.CloseSomething());
    if (_hand.Tap("Running/ClaimAll") || _hand.Tap("Running/ClaimEarly")) NoteUse("idle board");
    _hand.Uncover("Hud/Home");
    if (Hand::Find("Band/Arranging")) {
        AutoPlayer player;
        player.watchesAds = _plan.takesAll;
        const Routine arrange = player.ArrangeIdleBoard();
        _hand.WaitUntil([&] { return !arrange.IsRunning(); }, LongestFight, "the idle board's last piece");
        _hand.Tap("Arranging/Start");
    }
    _hand.Tap("Hud/Home");
}

void Traveller::GiveInToWhim() {
    _isComposed = true;
    Pointer::Release();
    const bool isKilled = Draw(1) < 0.4f;
    if (!isKilled || Draw(1) < 0.5f)
        for (int tap = static_cast<int>(Draw(TapsOfAWhim)); tap >= 0; --tap) TapAtRandom();
    _isComposed = false;
    if (!isKilled) return;
    ++_diary.kills;
    _session.Kill(Draw(60));
    Audit();
}

// Mostly at some button, often sooner than the last one has had its effect.
void Traveller::TapAtRandom() {
    const auto anyPlace = [this] { return Vector{Draw(ScreenSize.x), Draw(ScreenSize.y)}; };
    auto buttons = World::Current().Root().GetAllInChildren<Selectable>();
    std::erase_if(buttons, [](const Selectable* button) { return !Interface::IsSeen(button->Object()); });
    std::ranges::shuffle(buttons, _chance);
    const auto isHarmless = [](const SceneObject& thing) { return std::ranges::count(Fatal, thing.name) == 0; };
    const auto tap = [&](Selectable* button) {
        return isHarmless(button->Object()) && Interface::Tap(button->Object());
    };

    const Vector place = anyPlace();
    const auto hits = Interface::HitsAt(place);
    const Selectable* there = hits.empty() ? nullptr : hits.front()->GetInParents<Selectable>();
    const float kind = Draw(1);
    if (kind < 0.7f && std::ranges::any_of(buttons, tap)) _hand.Wait(Draw(0.6f));
    else if (there && !isHarmless(there->Object())) return;
    else if (kind < 0.85f) _hand.TapAt(place);
    else _hand.Drag(place, anyPlace());
}

}

Diary MakeJourney(JourneyPlan plan) { return Traveller(std::move(plan)).Travel(); }
