#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "lobby/ui/UILock.h"
#include "offline/OfflineSystemManager.h"
#include "store/Preferences.h"
#include "toolkit/Texts.h"
#include "ui/Rectangle.h"

void UnlockData::Describe(Description& data) {
    data.Fields<&UnlockData::FeatureType, &UnlockData::MessageID, &UnlockData::ConditionMessage, &UnlockData::Condition,
                &UnlockData::Holder, &UnlockData::IconRect, &UnlockData::ActivateIconIfUnlocked,
                &UnlockData::KeepVisibleWhenLocked, &UnlockData::Lock, &UnlockData::OnCompleteEvent>();
}

static std::string AnnouncedKey(FeatureUnlockType type) { return "ui lock id" + ToNode(type).text; }

bool UnlockData::IsUnlocked() const { return Preferences::GetInt(AnnouncedKey(FeatureType)) > 0; }

void UnlockData::SetAsUnlocked() const {
    Preferences::SetInt(AnnouncedKey(FeatureType), 1);
    Preferences::Flush();
}

bool UnlockData::IsDue() const {
    if (FeatureType == FeatureUnlockType::Offline && !OfflineSystemManager::Instance().Unlock()) return false;
    if (FeatureType == FeatureUnlockType::NewbieSevenDay && !NewbieSevenDayManager::IsActive()) return false;
    return Condition && Condition->IsConditionMet();
}

void UnlockData::SetLockState(bool isLocked) const {
    if (Lock) Lock->Init(isLocked);
    if (Lock && !ConditionMessage.empty()) Lock->SetMessage(Translated(ConditionMessage));
    const bool isShown = !(Condition && Condition->HideUnlock) && (!isLocked || KeepVisibleWhenLocked);
    if (Holder) Holder->SetActive(isShown);
    if (IconRect) IconRect->Object().SetActive(isShown && (isLocked || ActivateIconIfUnlocked));
}

void FeatureUnlockManager::Describe(Description& manager) { manager.Fields<&FeatureUnlockManager::unlockDataList>(); }

const UnlockData* FeatureUnlockManager::Find(FeatureUnlockType type) const {
    const auto found = std::ranges::find(unlockDataList, type, &UnlockData::FeatureType);
    return found == unlockDataList.end() ? nullptr : &*found;
}

bool FeatureUnlockManager::IsUnlocked(FeatureUnlockType type) const {
    const UnlockData* feature = Find(type);
    return !feature || feature->IsUnlocked();
}

FeatureUnlockConditionData* FeatureUnlockManager::GetConditionData(FeatureUnlockType type) const {
    const UnlockData* feature = Find(type);
    return feature ? feature->Condition.Get() : nullptr;
}

void FeatureUnlockManager::Initialize(Callback<> onComplete) {
    _queuedOnComplete.push_back(std::move(onComplete));
    if (_isUnlockAnimationPlaying) return;  // its end looks again anyway
    _initializeTween.Kill();
    _initializeTween = After(0.05f, [this] { RunInitialize(); });
}

const UnlockData* FeatureUnlockManager::ShowLockStates() {
    const UnlockData* news = nullptr;
    for (const UnlockData& feature : unlockDataList) {
        if (feature.IsUnlocked()) {
            feature.SetLockState(false);
        } else if (feature.Condition) {
            const bool isDue = feature.IsDue();
            feature.SetLockState(!isDue);
            if (isDue && !news) news = &feature;
        }
    }
    return news;
}

void FeatureUnlockManager::RunInitialize() {
    const UnlockData* news = ShowLockStates();
    if (!news) {
        for (const Callback<>& onComplete : std::exchange(_queuedOnComplete, {})) onComplete();
        return;
    }
    _isUnlockAnimationPlaying = true;
    const Callback<> confirm(this, [this, type = news->FeatureType] { Confirm(type); });
    if (auto* animation = UINewFeatureUnlockAnimation::Instance())
        animation->Show(news->IconRect, news->MessageID, confirm);
    else confirm();
}

void FeatureUnlockManager::Confirm(FeatureUnlockType type) {
    const UnlockData& feature = *Find(type);
    feature.SetAsUnlocked();
    feature.OnCompleteEvent.Raise();
    _isUnlockAnimationPlaying = false;
    Initialize();
}

void FeatureUnlockManager::UnlockAll() {
    for (const UnlockData& feature : unlockDataList) feature.SetAsUnlocked();
    ShowLockStates();
    Log::Info("Unlock All Feature");
}

void FeatureUnlockManager::DeleteData() {
    for (int type = 0; type <= static_cast<int>(FeatureUnlockType::NewbieSevenDay); ++type)
        Preferences::Delete(AnnouncedKey(static_cast<FeatureUnlockType>(type)));
}
