#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "base/Random.h"
#include "core/EventDispatcher.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/RewardEvents.h"
#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "ui/Graphic.h"

void ExperienceOrbInLobby::Describe(Description& row) {
    using Row = ExperienceOrbInLobby;
    row.Required<&Row::canvasGroup, &Row::boxSpawnPoint, &Row::_shelf, &Row::timeLeftRoot, &Row::expSpawnPoint,
                 &Row::timeLeft, &Row::expOrb>();
    row.Fields<&Row::orbCollectSignal, &Row::_expOrbStartDelay, &Row::_spawnPopDuration, &Row::_spawnPopScale,
               &Row::_spawnPopFromScale, &Row::_spawnRadius, &Row::_holdDelay, &Row::_flyDuration,
               &Row::_orbInterval>();
    row.Operations<&Row::OnCountdownEnd>();
}

void ExperienceOrbInLobby::OnWake() {
    SingletonNonpersistent::OnWake();
    EventDispatcher::Of<ExpOrbBoxOpenEvent>().Add<&ExperienceOrbInLobby::Refresh>(this);
    EventDispatcher::Of<ExpOrbExpAddEvent>().Add<&ExperienceOrbInLobby::OnExpAdd>(this);
    EventDispatcher::Of<ExpOrbDailyRefreshEvent>().Add<&ExperienceOrbInLobby::Init>(this);
}

void ExperienceOrbInLobby::Init() {
    const bool isOpen = ExperienceOrbManager::CheckExperienceOrbOpen();
    _shelf->SetActive(isOpen);
    const auto boxes = isOpen ? ExperienceOrbManager::Instance().GetExpOrbData() : ExpOrbData{};
    boxSpawnPoint->Show<ExpOrbLobbyItem>(boxes.ExpOrbBoxDataList,
                                         [](ExpOrbLobbyItem& item, const ExpOrbBoxData& box) { item.SetInfo(box); });
    Refresh();
}

void ExperienceOrbInLobby::Refresh() {
    for (size_t i = 0; i < boxSpawnPoint->Count(); ++i) boxSpawnPoint->At<ExpOrbLobbyItem>(i).UpdateStage();
    const bool isDone = boxSpawnPoint->Count() > 0 && ExperienceOrbManager::Instance().AreAllBoxesOpened();
    canvasGroup->alpha = isDone ? 0.2f : 1;
    timeLeftRoot->SetActive(isDone);
    if (isDone) timeLeft->RunFor(ExperienceOrbManager::SecondsToRefresh());
}

void ExperienceOrbInLobby::OnCountdownEnd() {
    ExperienceOrbManager::Instance().Init();
    Init();
}

ExpOrbLobbyItem* ExperienceOrbInLobby::FindFullBox() const {
    for (size_t i = 0; i < boxSpawnPoint->Count(); ++i)
        if (auto& item = boxSpawnPoint->At<ExpOrbLobbyItem>(i); item.CanClaimReward()) return &item;
    return nullptr;
}

// Pouring

void ExperienceOrbInLobby::ExpOrbBoxAnimation(Callback<> onComplete) {
    _waiting.push_back(std::move(onComplete));
    _startDelay.Kill();
    if (_expOrbStartDelay <= 0) Pour();
    else _startDelay = AfterReal(_expOrbStartDelay, [this] { Pour(); });
}

float ExperienceOrbInLobby::GetLastOrbStartDelay(int count) const {
    return count <= 0 ? 0 : _orbInterval * static_cast<float>(count - 1) + _spawnPopDuration + _holdDelay;
}

void ExperienceOrbInLobby::Pour() {
    float start = 0, end = 0;
    const auto plan = ExperienceOrbManager::Instance().Pour();
    if (!plan.empty()) Emit(orbCollectSignal);
    for (const auto [box, count] : plan) {
        if (static_cast<size_t>(box) >= boxSpawnPoint->Count()) continue;
        auto& item = boxSpawnPoint->At<ExpOrbLobbyItem>(static_cast<size_t>(box));
        item.Expect(count);
        for (int orb = 0; orb < count; ++orb)
            end = std::max(end, FlyOrb(item, start + static_cast<float>(orb) * _orbInterval));
        start += _orbInterval + GetLastOrbStartDelay(count - 2);
    }
    AfterReal(end, [waiting = std::exchange(_waiting, {})] {
        for (const Callback<>& onComplete : waiting) onComplete();
    });
}

// All orbs scatter at once and hover until it is their turn.
float ExperienceOrbInLobby::FlyOrb(ExpOrbLobbyItem& box, float delay) {
    SceneObject& orb = expOrb.Make(*expSpawnPoint).Object();
    const Vector scattered = Turned({_spawnRadius * std::sqrt(Random::Value())}, Random::Between(0.f, 360.f));
    const float departure = delay + _spawnPopDuration + _holdDelay;
    orb.scale = {_spawnPopFromScale, _spawnPopFromScale, 1};
    Tween::MoveLocal(orb, scattered, _spawnPopDuration).Along(OutBack).InRealTime();
    Tween::Scale(orb, _spawnPopScale, _spawnPopDuration).Along(OutBack).InRealTime();
    Tween::Move(orb, box.GetClickTargetRect().WorldMiddle(), _flyDuration)
        .Along(InOutQuad)
        .After(departure)
        .InRealTime()
        .Then(&box, [&box, &orb] {
            Destroy(orb);
            box.Receive();
        });
    return departure + _flyDuration;
}
