#include "skills/screens/CommanderUnlockRoot.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "skills/SkillSet.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/commanders/CommanderFigure.h"
#include "store/Preferences.h"
#include "ui/Graphic.h"

// The player has gone beyond the level or the chapter that brings him.
static bool IsLongDue(const CommanderConfig& row) {
    if (ExperienceOrbManager::Instance().CheckExperienceOrbOpen())
        return row.UnlockLevel < NakamaManager::GetData<CloudPlayerLevelData>().Level;
    return row.UnlockChapter < CurrentChapterIndex();
}

// For the log

static std::string WrittenPosition() {
    return Text("UseLevelUnlock: ", ExperienceOrbManager::Instance().CheckExperienceOrbOpen(),
                ", CurrentChapter: ", CurrentChapterIndex(),
                ", CurrentLevel: ", NakamaManager::GetData<CloudPlayerLevelData>().Level);
}

static std::string WrittenState(int commanderId) {
    const bool isFound = CommanderDataManager::GetCommnaderDataByConfigId(commanderId);
    return Text("DataFound: ", isFound,
                ", AlreadyUnlocked: ", isFound && CommanderDataManager::IsCommanderUnlock(commanderId),
                ", AnnouncementShown: ", CommanderUnlockRoot::IsCommanderAnnouncementShown(commanderId));
}

void CommanderUnlockRoot::Describe(Description& overlay) {
    using Self = CommanderUnlockRoot;
    overlay
        .Required<&Self::holder, &Self::collectButton, &Self::commanderText, &Self::_nameText, &Self::_skeletonData>();
    overlay.Fields<&Self::_figureScale, &Self::_showSFX>();
    overlay.Operations<&Self::Hide>();
}

std::string CommanderUnlockRoot::GetCommanderAnnouncementShownKey(int commanderId) {
    return Text("CommanderUnlockAnnouncementShown_", commanderId);
}

bool CommanderUnlockRoot::IsCommanderAnnouncementShown(int commanderId) {
    return Preferences::GetInt(GetCommanderAnnouncementShownKey(commanderId)) == 1;
}

void CommanderUnlockRoot::MarkCommanderAnnouncementShown(int commanderId) {
    if (IsCommanderAnnouncementShown(commanderId)) return;
    Preferences::SetInt(GetCommanderAnnouncementShownKey(commanderId), 1);
    Log::Info("[CommanderUnlockRoot] Marked commander announcement shown: ", commanderId);
}

// The player may have opened his levels while the lobby was still announcing; their box presents its own commanders.
Routine CommanderUnlockRoot::Initialize(Callback<> onComplete) {
    while (_commanderData || !PopBoxController::Instance().BoxSpawnPoint().Children().empty()) co_await NextFrame();
    Log::Info("[CommanderUnlockRoot] Initialize normal flow.");
    _onComplete = std::move(onComplete);
    _queuedCommanderIds.reset();
    BackfillPastCommanderAnnouncements();
    ShowNextUnlockCommander();
}

void CommanderUnlockRoot::InitializeByCommanderIds(const std::vector<int>& commanderIds, Callback<> onComplete) {
    Log::Info("[CommanderUnlockRoot] InitializeByCommanderIds called.");
    Log::Info("[CommanderUnlockRoot] commanderIds count: ", commanderIds.size());
    _onComplete = std::move(onComplete);
    std::vector<int>& queue = _queuedCommanderIds.emplace();
    for (size_t place = 0; place < commanderIds.size(); ++place) {
        const int id = commanderIds[place];
        Log::Info("[CommanderUnlockRoot] incoming commander id[", place, "]: ", id);
        if (!std::ranges::count(queue, id)) queue.push_back(id);
    }
    ShowNextUnlockCommander();
}

// Nobody is presented long after he came.
void CommanderUnlockRoot::BackfillPastCommanderAnnouncements() {
    Log::Info("[CommanderUnlockRoot] BackfillPastCommanderAnnouncements. ", WrittenPosition());
    for (const CommanderData& commander : Living(CommanderDataManager::CommanderDataList())) {
        const CommanderConfig* row = commander.Row();
        if (!row || !CommanderDataManager::IsCommanderUnlock(row->Id) || !IsLongDue(*row)) continue;
        if (IsCommanderAnnouncementShown(row->Id)) continue;
        MarkCommanderAnnouncementShown(row->Id);
        Log::Info("[CommanderUnlockRoot] Backfilled old commander announcement. CommanderId: ", row->Id);
    }
}

CommanderData* CommanderUnlockRoot::GetUnlockCommander() {
    Log::Info("[CommanderUnlockRoot] GetUnlockCommander. ", WrittenPosition());
    std::vector<CommanderConfig> rows = ConfigManager::GetConfig<CommanderConfigTable>()->Rows();
    std::ranges::sort(rows, {}, &CommanderConfig::Id);
    for (const CommanderConfig& row : rows) {
        const bool isDue = CommanderDataManager::IsUnlockConditionMet(row.Id);
        Log::Info("[CommanderUnlockRoot] Check commander. Id: ", row.Id, ", UnlockChapter: ", row.UnlockChapter,
                  ", UnlockLevel: ", row.UnlockLevel, ", ConditionMet: ", isDue, ", ", WrittenState(row.Id));
        CommanderData* commander = CommanderDataManager::GetCommnaderDataByConfigId(row.Id);
        const bool isShown = IsCommanderAnnouncementShown(row.Id);
        if (!isDue || !commander || (isShown && CommanderDataManager::IsCommanderUnlock(row.Id))) continue;
        Log::Info("[CommanderUnlockRoot] Selected commander by ", isShown ? "unlock" : "announcement",
                  " state: ", row.Id);
        return commander;
    }
    Log::Info("[CommanderUnlockRoot] No commander found to show.");
    return nullptr;
}

CommanderData* CommanderUnlockRoot::GetUnlockCommanderFromQueue() {
    std::vector<int>& queue = *_queuedCommanderIds;
    while (!queue.empty()) {
        const int id = queue.front();
        Log::Info("[CommanderUnlockRoot] Queued commander id: ", id, ", ", WrittenState(id), ", ForceShowQueued: true");
        CommanderData* next = CommanderDataManager::GetCommnaderDataByConfigId(id);
        queue.erase(queue.begin());
        if (next) return next;
    }
    return nullptr;
}

void CommanderUnlockRoot::ShowNextUnlockCommander() {
    _show.Stop();
    holder->Object().SetActive(false);
    _commanderData = _queuedCommanderIds ? GetUnlockCommanderFromQueue() : GetUnlockCommander();
    if (!_commanderData) return CompleteFlow();
    const int id = _commanderData->CommanderConfigId;
    Log::Info("[CommanderUnlockRoot] Showing commander unlock announcement. CommanderId: ", id);
    Log::Info("[CommanderUnlockRoot] ",
              CommanderDataManager::IsCommanderUnlock(id) ? "Commander already unlocked, only showing announcement: "
                                                          : "Unlocking commander: ",
              id);
    CommanderDataManager::Instance()->OnCommanderUnlock(id);
    _show = Show();
}

void CommanderUnlockRoot::SetContentShown(bool isShown) {
    collectButton->SetActive(isShown);
    commanderText->Object().SetActive(isShown);
    _nameText->Object().SetActive(isShown);
    _skeletonData->Object().SetActive(isShown);
}

Routine CommanderUnlockRoot::Show() {
    constexpr float fadeSeconds = 0.5f, suspenseSeconds = 1.25f;
    SetContentShown(false);
    Tweens::KillAll(*holder);
    holder->alpha = 0;
    holder->Object().SetActive(true);  // it covers the lobby before it is seen
    co_await GameSeconds(0.5f);
    Emit(_showSFX);
    Tween::To<&CanvasGroup::alpha>(*holder, 1, fadeSeconds);
    co_await GameSeconds(fadeSeconds + suspenseSeconds);
    ShowCommanderContent();
}

void CommanderUnlockRoot::ShowCommanderContent() {
    SetContentShown(true);
    _nameText->text = _commanderData->DisplayName();
    commanderText->text = _commanderData->GetDescription();
    _skeletonData->Show(*_commanderData);
    _skeletonData->Object().scale = {};
    Tween::Scale(_skeletonData->Object(), _figureScale, 0.15f);
}

void CommanderUnlockRoot::Hide() {
    if (!_commanderData) return;
    MarkCommanderAnnouncementShown(_commanderData->CommanderConfigId);
    ShowNextUnlockCommander();
}

void CommanderUnlockRoot::CompleteFlow() {
    Log::Info("[CommanderUnlockRoot] CompleteFlow.");
    _queuedCommanderIds.reset();
    std::exchange(_onComplete, {})();
}
