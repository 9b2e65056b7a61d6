#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "lobby/MissionTaskSystem.h"
#include "render/Sprite.h"
#include "services/AdsSelfManager.h"
#include "toolkit/StableSort.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

using VNTExtension::ToStringShort;

void MissionTaskModeButtonUI::Describe(Description& tab) {
    using Self = MissionTaskModeButtonUI;
    tab.Fields<&Self::mode>();
    tab.Required<&Self::button, &Self::holder, &Self::activeBackground, &Self::inactiveBackground, &Self::alertTracker,
                 &Self::resetTimerText>();
}

void MissionTaskModeButtonUI::SetActive(bool isActive) {
    button->SetInteractable(!isActive);
    Tween::Scale(*holder, isActive ? 1 : 0.8f, 0.1f);
    resetTimerText->Object().SetActive(isActive);
    activeBackground->SetActive(isActive);
    inactiveBackground->SetActive(!isActive);
}

void MissionTaskModeButtonUI::SetTimerText(std::string text) { resetTimerText->text = std::move(text); }

void MissionTaskItemUI::Describe(Description& row) {
    using Self = MissionTaskItemUI;
    row.Required<&Self::taskMessageText, &Self::progressText, &Self::rewardText, &Self::collectIcon, &Self::progressBar,
                 &Self::adsButton, &Self::progressHolder, &Self::collectHolder, &Self::rewardHolder,
                 &Self::progressFill, &Self::collectFill, &Self::rewardFill>();
    row.Operations<&Self::Collect, &Self::AdsButtonClick>();
}

void MissionTaskItemUI::Setup(const MissionTaskInfo& info, std::string message) {
    constexpr float NearlyDone = 0.9f;
    currentInfo = info;
    taskMessageText->text = std::move(message);
    progressText->text = Text(ToStringShort(info.progress), "/", ToStringShort(info.target));
    rewardText->text = ToStringShort(info.rewardAmount);
    progressBar->fill->sprite = info.IsRewardCollect ? rewardFill : info.IsComplete ? collectFill : progressFill;
    progressBar->Set(info.IsRewardCollect ? 1 : info.CurrentProgress());

    const bool offersAd = !info.IsRewardCollect && info.CurrentProgress() >= NearlyDone;
    adsButton->Object().SetActive(offersAd);
    adsButton->SetInteractable(offersAd);
    progressHolder->SetActive(!info.IsComplete && !offersAd);
    collectHolder->SetActive(info.CanCollect());
    rewardHolder->SetActive(info.IsRewardCollect);
}

void MissionTaskItemUI::AdsButtonClick() {
    adsButton->SetInteractable(false);
    const Callback<bool> onAd(this, [this, mission = currentInfo](bool isWatched) {
        adsButton->SetInteractable(true);
        if (isWatched) OnCollectEvent.Raise(mission.mode, mission.type, {collectIcon, true});
    });
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, onAd, GameEventManager::_mission_with_rv);
}

void MissionTaskPanelUI::Describe(Description& panel) {
    using Self = MissionTaskPanelUI;
    panel.Required<&Self::_popup, &Self::scrollRect, &Self::buttons, &Self::items, &Self::_oneByOneNote>();
    panel.Operations<&Self::Hide>();
}

void MissionTaskPanelUI::OnWake() {
    for (MissionTaskModeButtonUI& tab : Living(buttons))
        tab.button->OnClickEvent.Add<&MissionTaskPanelUI::OnMode>(this, tab.mode);
}

std::vector<MissionTaskInfo> MissionTaskPanelUI::GetSorting(std::vector<MissionTaskInfo> infos) {
    StableSort(infos,
               [](const MissionTaskInfo& task) { return std::pair(task.IsRewardCollect, -task.CurrentProgress()); });
    return infos;
}

void MissionTaskPanelUI::Show() {
    if (std::exchange(isShow, true)) return;
    _popup->Show();
    OnPanelShowEvent.Raise(true);
}

void MissionTaskPanelUI::Hide() {
    isShow = false;
    _popup->Hide();
    OnPanelShowEvent.Raise(false);
}

void MissionTaskPanelUI::Setup(const MissionTaskSystem& system, MissionTaskData& data) {
    _countdown.Stop();
    _oneByOneNote->SetActive(!data.allTaskProgress && !data.IsTaskComplete());
    for (MissionTaskModeButtonUI& tab : Living(buttons)) {
        tab.SetActive(tab.mode == data.mode);
        if (tab.mode == data.mode) _countdown = CountDown(tab, data);
    }
    items->Show<MissionTaskItemUI>(GetSorting(data.activeTaskInfos), [&](MissionTaskItemUI& row, const auto& task) {
        row.Setup(task, system.GetTaskMessage(task.type));
        row.GetOrAdd<CanvasGroup>().alpha = task.IsRewardCollect || !data.Counts(task.type) ? 0.6f : 1;
        row.OnCollectEvent.RemoveAll();
        row.OnCollectEvent.Add<&MissionTaskPanelUI::OnCollect>(this);
    });
    Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(*scrollRect, Vector{0, 1}, 0.3f);
}

Routine MissionTaskPanelUI::CountDown(Ref<MissionTaskModeButtonUI> tab, Ref<MissionTaskData> data) {
    for (;;) {
        tab->SetTimerText(data->GetTimeString());
        if (!isShow || data->GetTimeSpanDistance() < 0) co_return;
        co_await GameSeconds(1);
    }
}

void MissionTaskPanelUI::AlertActive(const std::vector<MissionTaskMode>& modes) {
    for (MissionTaskModeButtonUI& tab : Living(buttons)) tab.AlertActive(std::ranges::count(modes, tab.mode) > 0);
}

void MissionTaskInfoUI::Describe(Description& widget) {
    using Self = MissionTaskInfoUI;
    widget.Required<&Self::canvasGroup, &Self::holder, &Self::button, &Self::incompleteBackground,
                    &Self::completeBackground, &Self::collectIcon, &Self::dayText, &Self::taskMessageText,
                    &Self::rewardText>();
    widget.Fields<&Self::isTaskComplete>();
    widget.Operations<&Self::Collect>();
}

void MissionTaskInfoUI::SetupInfo(const MissionTaskInfo& info, int current, int max, const std::string& message) {
    currentInfo = info;
    dayText->text = Translated("Mission.Step", {current + 1, max});
    taskMessageText->text = Text(message, " ", info.progress, "/", info.target);
    rewardText->text = ToStringShort(info.rewardAmount);
    incompleteBackground->SetActive(!info.IsComplete);
    completeBackground->SetActive(info.IsComplete);
    if (info.IsComplete && !button->IsInteractable()) {
        Tweens::CompleteAll(holder->Object());
        Tween::PunchScale(holder->Object(), {0.15f, 0.15f, 0.15f}, 0.2f, 2);
    }
    button->SetInteractable(info.IsComplete);
}

void MissionTaskInfoUI::ResetUI(float delay, Callback<> onStart) {
    const auto slideTo = [this](float pivotX, float seconds) {
        return Tween::To<&Rectangle::Pivot, &Rectangle::SetPivot>(*holder, Vector{pivotX, 0.5f}, seconds);
    };
    button->SetInteractable(false);
    Sequence(*this)
        .Append(Tween::To<&CanvasGroup::alpha>(*canvasGroup, 0, 0.1f))
        .Call(this, onStart)
        .Append(slideTo(-1, 0.1f))
        .Wait(delay)
        .Call(this, [this] { canvasGroup->alpha = 1; })
        .Append(slideTo(0.5f, 0.2f).Along(OutBack));
}

void MissionTaskInfoUI::SetActive(bool isActive) {
    holder->Object().SetActive(isActive);
    canvasGroup->blocksInput = isActive;
}
