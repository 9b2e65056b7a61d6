#include "lobby/screens/tasks/ProgressBox.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "rewards/ui/RewardsPreview.h"
#include "ui/Widgets.h"

void ProgressBox::Describe(Description& box) {
    box.Required<&ProgressBox::button, &ProgressBox::valueText, &ProgressBox::_chest, &ProgressBox::claim,
                 &ProgressBox::claimed, &ProgressBox::lightObject, &ProgressBox::_card>();
}

void ProgressBox::OnWake() { button->OnClickEvent.Add<&ProgressBox::OnOpenBox>(this); }

void ProgressBox::Show(int points, const std::vector<RewardItemBase>& rewards, BoxStage stage) {
    _rewards = rewards;
    _boxStage = stage;
    valueText->text = Text(points);
    claim->SetActive(stage != BoxStage::Claimed);
    claimed->SetActive(stage == BoxStage::Claimed);
    lightObject->SetActive(stage == BoxStage::Claimable);

    Tweens::KillAll(*claim);
    claim->rotation = {};
    if (stage == BoxStage::Claimable)
        Sequence(*claim).Append(Tween::PunchRotation(*claim, 12, 0.5f, 8)).Wait(0.6f).Play().Endless().InRealTime();
}

void ProgressBox::ShowAsCard() {
    const auto unit = std::ranges::find(_rewards, ResourceType::Unit_Card, &RewardItemBase::ResourceType);
    const bool isCard = unit != _rewards.end();
    _chest->SetActive(!isCard);
    _card->Object().SetActive(isCard);
    if (!isCard) return;
    _card->Setup(*unit);
    _card->SetState(_boxStage == BoxStage::Claimed ? RewardCard::State::Claimed : RewardCard::State::Open);
}

void ProgressBox::OnOpenBox() {
    if (_boxStage != BoxStage::Claimable) {
        auto* preview = RewardsPreview::Instance();
        if (preview && !_card->Object().IsActive()) preview->SetupRewardsPreview(_rewards, Object());
        return;
    }
    const RewardDicts granted = Claim();
    if (granted.IsEmpty()) return;
    Tween::PunchScale(*_chest, {0.4f, 0.4f, 0}, 0.4f, 4).InRealTime();
    RewardManager::ShowReward(granted);
}

void TaskRewardRoot::Describe(Description& track) {
    track.Required<&TaskRewardRoot::rewardBoxes, &TaskRewardRoot::progressImage>();
}

static float ShareOfBar(int points, int top) {
    return top > 0 ? std::clamp(static_cast<float>(points) / static_cast<float>(top), 0.f, 1.f) : 0;
}

void TaskRewardRoot::Place(SceneObject& box, int points, int top) {
    const Vector place{ShareOfBar(points, top), 0.5f};
    auto& rectangle = *box.Get<Rectangle>();
    rectangle.SetAnchor({place, place});
    rectangle.SetPlace({});
}

void TaskRewardRoot::Fill(int points, int top) { progressImage->Set(ShareOfBar(points, top)); }
