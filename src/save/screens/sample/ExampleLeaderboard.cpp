#include "save/screens/sample/ExampleLeaderboard.h"
#include "api/messages/Leaderboards.h"
#include "base/Random.h"
#include "save/backend/NakamaManager.h"
#include "store/Preferences.h"
#include "toolkit/Counters.h"
#include "ui/Widgets.h"

using NakamaHttp::PlayerData;
using Board = NakamaLeaderboardManager;

constexpr const char *PlayerNameKey = "ZR_example_PlayerName", *ScoreKey = "ZR_example_Score";
constexpr const char* LeaderboardId = "PVP";
constexpr int TopCount = 100;

std::string Board::DisplayName() {
    if (!Preferences::Has(PlayerNameKey)) SetDisplayName(Text("player", Random::Below(10000)));
    return Preferences::GetText(PlayerNameKey);
}

void Board::SetDisplayName(std::string_view name) { Preferences::SetText(PlayerNameKey, name); }
int Board::Score() { return Preferences::GetInt(ScoreKey); }
void Board::SetScore(int score) { Preferences::SetInt(ScoreKey, score); }

void Board::Refresh() {
    SendLeaderboardScore();
    GatherPlayerProfile();
    GatherLeaderboardTop();
}

void Board::SendLeaderboardScore() {
    if (Score() > 0) NakamaManager::Instance()->SetPersonalLeaderboardRecord(Score(), LeaderboardId);
}

void Board::GatherPlayerProfile() {
    const auto compare = [this](const PlayerData* profile) {
        if (!profile || profile->DisplayName != DisplayName()) UpdatePlayerProfile();
    };
    const auto fail = [] { Log::Error("Something went wrong collecting online profile"); };
    NakamaManager::Instance()->GetPlayerProfile({this, compare}, {this, fail});
}

void Board::UpdatePlayerProfile(Callback<> callback) {
    NakamaManager::Instance()->UpdatePlayerProfile(DisplayName(), callback, callback);
}

void Board::GatherLeaderboardTop(Callback<> callback) {
    const auto take = [this, callback](const NakamaHttp::LeaderboardPlayerDataRecordList& list) {
        if (!list.Records.empty()) _topRecords.clear();
        for (const NakamaHttp::LeaderboardPlayerDataRecord& record : list.Records)
            if (record.PlayerData) _topRecords.push_back(*record.PlayerData);
        callback();
    };
    NakamaManager::Instance()->GetLeaderboardTop(LeaderboardId, TopCount, {this, take}, callback);
}

std::vector<PlayerData> Board::GetLeaderboardListWithPlayerInIt() const {
    const PlayerData own{
        .UserId = NakamaManager::Instance()->UserId(), .DisplayName = DisplayName(), .Points = Score()};
    std::vector<PlayerData> list = _topRecords;
    std::erase_if(list, [&](const PlayerData& entry) { return entry.UserId == own.UserId; });
    const auto isBehind = [&](const PlayerData& entry) { return entry.Points <= own.Points; };
    if (own.Points > 0) list.insert(std::ranges::find_if(list, isBehind), own);
    return list;
}

void LeaderboardExampleUI::Describe(Description& panel) {
    using Self = LeaderboardExampleUI;
    panel.Required<&Self::_scoreText, &Self::_leaderboardText, &Self::_playerName>();
    panel.Operations<&Self::RaiseScore, &Self::LowerScore, &Self::OnNameEdited, &Self::Push, &Self::Load>();
}

void LeaderboardExampleUI::OnEnable() {
    _playerName->SetValue(Board::DisplayName());
    if (NakamaManager::Instance()->HasServer()) Board::Instance()->Refresh();
}

void LeaderboardExampleUI::OnFrame() { _scoreText->text = Text("Score ", Board::Score()); }
void LeaderboardExampleUI::RaiseScore() { Board::SetScore(SaturatedSum(Board::Score(), 1)); }
void LeaderboardExampleUI::LowerScore() { Board::SetScore(std::max(Board::Score(), 1) - 1); }

void LeaderboardExampleUI::Push() {
    Board::Instance()->UpdatePlayerProfile();
    Board::Instance()->SendLeaderboardScore();
}

void LeaderboardExampleUI::Load() {
    Board::Instance()->GatherLeaderboardTop({this, [this] { Fill(); }});
}

void LeaderboardExampleUI::Fill() {
    _leaderboardText->text.clear();
    int position = 0;
    for (const PlayerData& entry : Board::Instance()->GetLeaderboardListWithPlayerInIt())
        _leaderboardText->text +=
            Text(position++, " ", entry.Points, " ", AsTyped(entry.DisplayName.value_or("")), "\n");
}
