#pragma once
#include "api/messages/Players.h"
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

// The sample's one leaderboard. The player's name and score are kept on the device.
class NakamaLeaderboardManager : public SingletonNonpersistent<NakamaLeaderboardManager> {
public:
    static std::string DisplayName();  // one is drawn when he has none
    static void SetDisplayName(std::string_view name);
    static int Score();
    static void SetScore(int score);

    void Refresh();
    void SendLeaderboardScore();
    void GatherPlayerProfile();
    // Both call back after a failure, too.
    void UpdatePlayerProfile(Callback<> callback = {});
    void GatherLeaderboardTop(Callback<> callback = {});
    // The last list of the server, with the player where his score of now puts him.
    std::vector<NakamaHttp::PlayerData> GetLeaderboardListWithPlayerInIt() const;

private:
    std::vector<NakamaHttp::PlayerData> _topRecords;
};

class LeaderboardExampleUI : public Component {
public:
    static void Describe(Description& panel);

private:
    void OnEnable() override;
    void OnFrame() override;
    void RaiseScore();
    void LowerScore();
    void OnNameEdited(std::string name) { NakamaLeaderboardManager::SetDisplayName(name); }
    void Push();
    void Load();
    void Fill();

    Ref<class Label> _scoreText, _leaderboardText;
    Ref<class InputField> _playerName;
};
