#pragma once
#include "TestServer.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudDataManager.h"
#include <doctest/doctest.h>

// A server, and the devices of its players. One of them runs at a time, with the game's documents but without its
// scenes. The clock goes on from one to the next, and stands still while a request is under way.
class Devices : public Tracked {
public:
    static constexpr const char *Address = "ada@example.org", *Password = "correct horse";

    Devices();
    ~Devices() override;

    void Open(std::string_view device);   // its data folder, after the game has closed
    void Start(std::string_view device);  // and waits for the documents
    void Reload();                        // as the restart button does
    void Run(float seconds);
    void RunUntil(const std::function<bool()>& hasCome);
    void Sync() { Run(18); }  // long enough for one round with the server

    bool Answer(Task<bool> task);
    bool SignInByEmail(std::string password = Password);
    static NakamaManager& Backend() { return *NakamaManager::Instance(); }

    static int Chapter() { return NakamaManager::GetData<CloudChapterData>().ChapterIndex; }
    static void SetChapter(int chapter) { NakamaManager::GetData<CloudChapterData>().UpdateChapterInfo(chapter, 0, 0); }
    std::string OnServer(const std::string& document = "CloudChapterData");  // of the running device's account
    void WriteAsAnotherDevice(std::string json, const std::string& document = "CloudChapterData");
    size_t Writes(std::string_view document = "CloudChapterData") const;
    size_t SignIns() const { return server.Requests("POST /v2/account/authenticate/device").size(); }
    size_t Errors(std::string_view words = "") const;

    Log::Capture log;
    TestServer server;
    std::string settings = server.Settings();
    double clockError = 0;  // of the next device that starts
    AccountMergeOption choice = AccountMergeOption::Cancel;
    int offeredChapter = -1, reloads = 0;

private:
    void Frame(float seconds);
    void Settle();
    void OnChoiceWanted(const AccountChoiceWantedEvent& wanted);
    void OnRestartWanted() { ++reloads; }

    const std::string _home;
    std::string _folders;
    double _now = 1'800'000'000;
    std::optional<World> _world;
};
