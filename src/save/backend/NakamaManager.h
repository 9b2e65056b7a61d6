#pragma once
#include "save/backend/ELoginType.h"
#include "save/backend/IDataConfigurator.h"
#include "save/backend/ServerBaseData.h"

class DataManager;
class NakamaAccountMergeHandler;
class NakamaServer;
namespace NakamaHttp {
class NakamaHttpClient;
struct LeaderboardPlayerDataRecordList;
struct PlayerData;
}

// The game's one way to its backend: the player's saved progress, his account, the leaderboards. Without a server in
// its settings only the first of these exists.
class NakamaManager : public Component {
public:
    static void Describe(Description& manager);
    static NakamaManager* Instance() { return _instance; }
    NakamaManager();
    ~NakamaManager() override;

    // Calls back once all documents are loaded, signed in or not. Again after each change of account.
    void StartServer(IDataConfigurator& dataConfigurator, const Callback<>& onInitComplete);
    template <std::derived_from<ServerBaseData> T> void CreateData() { CreateData(DocumentType::Of<T>()); }
    bool DatasLoaded() const;
    Routine WaitForDataInstallationAndDo(Callback<> onFinish);  // once they are declared, loaded or not
    Routine LoadData(Callback<> onFinish);                      // anew, from their files and the server

    // One of the documents, for now: a newer copy may replace it. Throws before the start.
    template <std::derived_from<ServerBaseData> T> static T& GetData() {
        return static_cast<T&>(Document(DescriptionOf<T>()));
    }
    template <std::derived_from<ServerBaseData> T> static void ReplaceData(T newData) {
        (GetData<T>() = std::move(newData)).Save();
    }
    void SavePendingData();                     // with this frame, instead of within the next 120
    static void SaveNow(ServerBaseData& data);  // saves it, and then the same
    static inline Event<> OnDataReplaced;       // by another device's, while the game runs
    // To the server, now: the player may take up his other device next. Answers whether it has everything.
    Task<bool> SendPending();

    bool HasServer() const { return _nakamaServer != nullptr; }
    std::string UserId() const;     // the server's; empty without a session
    static std::string OstrelID();  // the publisher's, for this install
    static bool IsLoggedIn();       // with an account that other devices share
    std::vector<ELoginType> GetSupportedPlatformLoginTypes() const;
    void SetEmailCredentials(std::string email, std::string pass);  // for the next LogIn only
    Task<bool> LogIn(ELoginType type);                              // may ask the player, and end in a reload
    // Sends what is pending, deletes all on this device and reloads. Answers false, and keeps everything, when the
    // server hasn't got it all.
    Task<bool> LogOut();
    void LogOutAndLoseUnsent();
    Routine DeleteAccountAndRestart(Callback<int, std::string> onResponseError,  // its HTTP status and message
                                    Callback<std::string> onGenericError);

    using OnRecords = Callback<const NakamaHttp::LeaderboardPlayerDataRecordList&>;
    Routine GetLeaderboardTop(std::string leaderboardID, int userCount, OnRecords success, Callback<> fail = {});
    Routine GetLeaderboardAroundUser(std::string leaderboardID, int userCount, OnRecords success, Callback<> fail = {});
    Routine SetPersonalLeaderboardRecord(int score, std::string leaderboardID, Callback<> success = {},
                                         Callback<> fail = {});
    Routine UpdatePlayerProfile(std::string name, Callback<> success = {}, Callback<> fail = {});
    Routine GetPlayerProfile(Callback<const NakamaHttp::PlayerData*> success, Callback<> fail = {});

private:
    static ServerBaseData& Document(const Description& type);
    void CreateData(DocumentType type);
    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;

    std::vector<ELoginType> LoginTypesOfDevice() const;  // those of its platform's list that can work on it
    void OpenSession();
    Routine SignInAndLoad(Callback<> onFinish);
    void WriteToLocal();
    void OnAway(bool isAway);
    void TellOfReplacedData() { OnDataReplaced.Raise(); }
    void OnAccountsMerged(AccountMergeOption option);
    void ReloadGame();
    NakamaHttp::NakamaHttpClient& Client() const;  // throws when there is none
    template <class Request, class Use>
    Routine Ask(Request request, Use use, const char* failure, Callback<> fail, bool tellsReason = true);

    static inline Ref<NakamaManager> _instance;
    Ref<class NakamaServerSettings> _settings;
    std::vector<ELoginType> _androidSupportedProviders, _iOSSupportedProviders;
    std::vector<ELoginType> _debugSupportedProviders;  // on a machine that is neither

    IDataConfigurator* _dataConfigurator = nullptr;
    std::unique_ptr<NakamaServer> _nakamaServer;
    std::unique_ptr<DataManager> _dataManager;
    std::unique_ptr<NakamaAccountMergeHandler> _mergeHandler;
    Routine _loading;
    Task<bool> _linking;
    bool _isReloadingGame = false;
};
