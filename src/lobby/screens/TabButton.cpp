#include "lobby/screens/TabButton.h"
#include "battle/campaign/APSManager.h"
#include "config/MasterConfig.h"
#include "lobby/screens/TabController.h"
#include "lobby/ui/UILock.h"
#include "render/Sprite.h"
#include "roster/ArtifactManager.h"
#include "roster/PlayerLevelManager.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void TabButton::Describe(Description& button) {
    button.Required<&TabButton::button, &TabButton::rectTransform, &TabButton::parent, &TabButton::tabIcon,
                    &TabButton::buttonName, &TabButton::ActiveObject, &TabButton::lockIcon>();
    button.Fields<&TabButton::DeactiveObject, &TabButton::_lock, &TabButton::SFX, &TabButton::_normalSize,
                  &TabButton::_selectedSize, &TabButton::_lift>();
}

void TabButton::InIt(const Tab& tab) {
    tabType = tab.tabType;
    _titleKey = tab.tabName;
    _defaultIcon = tab.tabIcon;
    ShowOpen(tab.tabPanel && MasterConfig::CurrentPosition().ChapterIndex >= tab.tabUnlockChapter);
    RefreshArtifactUnlockVisual();
    TakeLook(true);
}

void TabButton::OnFrame() { RefreshArtifactUnlockVisual(); }

void TabButton::RefreshArtifactUnlockVisual() {
    if (tabType != TabType::Artifact) return;
    const bool isOpen = ArtifactManager::Instance().Unlock();
    if (isOpen != _isOpen) ShowOpen(isOpen);
}

void TabButton::ShowOpen(bool isOpen) {
    _isOpen = isOpen;
    tabIcon->sprite = isOpen ? _defaultIcon : lockIcon;
    tabIcon->isGrey = !isOpen;
    buttonName->text = isOpen ? Translated(_titleKey) : Translated("Lobby.BottomTab.Locked");
    button->SetInteractable(isOpen);
    if (!_lock) return;
    _lock->Init(!isOpen);
    if (PlayerLevelManager::IsPlayerLevelOpen())
        _lock->SetMessage(
            Translated("Lobby.OpensAtLevel", {PlayerLevelManager::GetUnlockLevel(FunctionUnlock::Artifact)}));
}

void TabButton::Select(bool isInstant) {
    if (std::exchange(_isButtonSelected, true)) return;
    TakeLook(isInstant);
    if (!isInstant) Emit(SFX);
}

void TabButton::Deselect() {
    if (std::exchange(_isButtonSelected, false)) TakeLook(false);
}

void TabButton::TakeLook(bool isInstant) {
    const bool isOn = _isButtonSelected;
    ActiveObject->SetActive(isOn);
    buttonName->Object().SetActive(isOn && tabType != TabType::Battle);  // its icon says enough
    HandleLowPowerDeckMsg(isOn);

    Tweens::CompleteAll(*this);
    const Vector size = isOn ? _selectedSize : _normalSize;
    Tween change =
        Sequence(*this)
            .Append(Tween::To<&Rectangle::Size, &Rectangle::SetSize>(*rectTransform, size, 0.2f))
            .Join(Tween::MoveLocal(*parent, {0, isOn ? _lift : 0}, isOn ? 0.5f : 0.2f).Along(OutBack.By(4)))
            .Join(Tween::Scale(tabIcon->Object(), isOn ? 1.7f : 1.2f, isOn ? 0.4f : 0.3f).Along(OutBack.By(2)))
            .Play()
            .InRealTime();
    if (isInstant) change.Complete();
}

static bool IsDeckTooWeak() {
    APSManager* attempts = APSManager::Instance();
    if (!attempts) return false;
    attempts->CalculateCurrentPower();
    const int allowance = attempts->CalculateAPS();
    return attempts->PowerDifference() < 0 && (allowance > 1 || attempts->FailCount > 0);
}

void TabButton::HandleLowPowerDeckMsg(bool state) {
    if (DeactiveObject) DeactiveObject->SetActive(state && IsDeckTooWeak());
}
