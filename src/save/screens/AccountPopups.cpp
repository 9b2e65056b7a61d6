#include "save/screens/AccountPopups.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "config/RewardCells.h"
#include "core/EventDispatcher.h"
#include "core/SceneLoader.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitPowerCalculator.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudUnitData.h"
#include "save/documents/CloudUnitEquipData.h"
#include "store/DataFolder.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/CommonStuffs.h"

static float DeckPower(const AccountDocuments& account) {
    if (!account.unitData || !account.unitEquipData) return 0;
    float power = 0;
    for (const int id : account.unitEquipData->CloudUnitDataConfigList) {
        const UnitData* unit = UnitDataManager::Instance()->GetUnitData(id);
        const CloudUnitDataConfig* owned = account.unitData->GetUnitDataConfig(id);
        if (unit && owned) power += UnitPowerCalculator::GetUnitPower(*unit, owned->Level);
    }
    return power;
}

void CloudSaveAccountItem::Describe(Description& item) {
    using Self = CloudSaveAccountItem;
    item.Required<&Self::_chapterInfo, &Self::_levelStage, &Self::_gemCount, &Self::_coinsCount, &Self::_powerNumber>();
}

void CloudSaveAccountItem::SetInfo(const AccountDocuments& account) {
    const auto amount = [&](ResourceType type) {
        const int owned = account.resourcesData ? account.resourcesData->GetResourceAmount(static_cast<int>(type)) : 0;
        return VNTExtension::ToStringShort(owned);
    };
    const CloudChapterData* place = account.chapterData;
    _chapterInfo->text = Text(Translated("l.chapter"), ": ", place ? place->ChapterIndex : 0);
    _levelStage->text = Text(Translated("l.stage"), ": ", (place ? place->ChapterStageIndex : 0) + 1);
    _gemCount->text = amount(ResourceType::Gem_Purple);
    _coinsCount->text = amount(ResourceType::Coin_Gold);
    _powerNumber->text = FormatNumber(DeckPower(account), "F0");
}

void CloudAccountResolutionPopup::Describe(Description& popup) {
    using Self = CloudAccountResolutionPopup;
    popup.Required<&Self::_popup, &Self::_currentInfo, &Self::_onlineInfo, &Self::_toggleSelf, &Self::_toggleOther>();
    popup.Operations<&Self::Confirm>();
}

void CloudAccountResolutionPopup::OnStart() {
    EventDispatcher::Of<AccountChoiceWantedEvent>().Add<&CloudAccountResolutionPopup::OnChoiceWanted>(this);
}

static void HideSettings() {
    if (SettingMenu* menu = SettingMenu::Instance()) menu->Hide();
}

void CloudAccountResolutionPopup::OnChoiceWanted(const AccountChoiceWantedEvent& wanted) {
    HideSettings();
    const auto& other = wanted.otherData;
    Show({FirstOf<CloudChapterData>(other), FirstOf<CloudResourcesData>(other), FirstOf<CloudUnitData>(other),
          FirstOf<CloudUnitEquipData>(other)},
         wanted.closeCallback);
}

void CloudAccountResolutionPopup::Show(const AccountDocuments& other, Callback<AccountMergeOption> onCloseCallback) {
    CommonStuffs::Instance()->ShowProcessingOverlay(false);
    _popup->Show();
    _currentInfo->SetInfo({&NakamaManager::GetData<CloudChapterData>(), &NakamaManager::GetData<CloudResourcesData>(),
                           &NakamaManager::GetData<CloudUnitData>(), &NakamaManager::GetData<CloudUnitEquipData>()});
    _onlineInfo->SetInfo(other);
    _toggleOther->Set(true);
    _onCloseCallback = std::move(onCloseCallback);
}

void CloudAccountResolutionPopup::Confirm() {
    _popup->Hide();
    CommonStuffs::Instance()->ShowProcessingOverlay(true);  // until the server has merged them
    _onCloseCallback(_toggleSelf->IsOn() ? AccountMergeOption::KeepCurrent : AccountMergeOption::KeepOther);
}

// The start's steps make every feature read the documents anew.
static void ReopenGame(Tracked* owner) {
    LevelProgressManager::Instance()->Init();
    SceneLoader::Instance()->LoadScene(SceneLoader::Instance()->LobbyKey(), {owner, [] {}});
}

void CloudSaveRestartGamePopup::Describe(Description& popup) {
    popup.Required<&CloudSaveRestartGamePopup::_popup>();
    popup.Operations<&CloudSaveRestartGamePopup::Resatrt>();
}

void CloudSaveRestartGamePopup::OnStart() {
    EventDispatcher::Of<RestartWantedEvent>().Add<&CloudSaveRestartGamePopup::ShowPanel>(this);
}

void CloudSaveRestartGamePopup::ShowPanel() {
    HideSettings();
    _pause.Begin();
    _popup->Show();
}

void CloudSaveRestartGamePopup::Resatrt() {
    _popup->Hide();
    CommonStuffs::Instance()->ShowProcessingOverlay(true);
    Restart();
}

Routine CloudSaveRestartGamePopup::Restart() {
    co_await SceneLoader::Instance()->UnloadScenes();  // or they would write to the new account's documents
    SavedRun::Delete();
    NakamaManager::Instance()->StartServer(CloudDataManager::Instance(), {this, [this] { OnDataLoaded(); }});
}

void CloudSaveRestartGamePopup::OnDataLoaded() {
    CommonStuffs::Instance()->ShowProcessingOverlay(false);
    ReopenGame(this);
}

void ProgressWatch::OnStart() { NakamaManager::OnDataReplaced.Add<&ProgressWatch::OnDataReplaced>(this); }

void ProgressWatch::OnFrame() {
    WatchDisk();
    ReopenStaleLobby();
}

void ProgressWatch::WatchDisk() {
    const bool isRefusing = DataFolder::IsRefusingWrites();
    if (isRefusing && !_wasRefusing)
        CommonStuffs::Instance()->CommonMsg->Show(Translated("Account.DiskTitle"), Translated("Account.DiskText"),
                                                  Translated("Account.Ok"));
    _wasRefusing = isRefusing;
}

void ProgressWatch::ReopenStaleLobby() {
    const bool isAdOpen = Time::Scale() == 0;
    if (!_isStale || isAdOpen || !LobbyManager::Instance() || !SceneLoader::Instance()->IsOutOfTheWay()) return;
    _isStale = false;
    if (NakamaManager::Instance()->DatasLoaded()) ReopenGame(this);
}
