#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "base/Random.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/screens/Appearing.h"
#include "rewards/screens/BoxRewardItem.h"
#include "rewards/screens/BoxSummary.h"
#include "rewards/screens/ChestBoxStore.h"
#include "toolkit/Texts.h"
#include "toolkit/audio/AudioManager.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

constexpr int HighestBoxRarity = 5;

void ExperienceOrbRewardLevelUpItem::Describe(Description& marker) {
    marker.Required<&ExperienceOrbRewardLevelUpItem::blackItem>();
}

void ExperienceOrbRewardDialog::Describe(Description& dialog) {
    using Dialog = ExperienceOrbRewardDialog;
    dialog.Required<&Dialog::_box, &Dialog::_titleText, &Dialog::_knockText, &Dialog::rewardLevelUpItems,
                    &Dialog::crownItems, &Dialog::rewarLevelUpRoot, &Dialog::crownRoot, &Dialog::TapToContinueBtn,
                    &Dialog::skipBtn, &Dialog::closeBtn, &Dialog::rewardShowItem, &Dialog::_summary>();
    dialog.Fields<&Dialog::box1_2, &Dialog::box2_3, &Dialog::box3_4, &Dialog::box4_5, &Dialog::levelUpFail,
                  &Dialog::boxOpen, &Dialog::bgm>();
    dialog.Operations<&Dialog::OnTouch, &Dialog::ClickSkipBtn, &Dialog::Close>();
}

void ExperienceOrbRewardDialog::OpenBox(const ExpOrbBoxData& box) {
    const auto opening = ExperienceOrbManager::Instance().OpenBox(box.Index);
    if (!opening) return;
    _open = PopBoxController::Instance().OpenBox<ExperienceOrbRewardDialog>("UI/ExperienceOrb/ExperienceOrbRewardBox");
    if (_open) _open->Show(opening->baseRarity, opening->lastRarity, opening->rewards.Entries());
}

void ExperienceOrbRewardDialog::Show(int baseRarity, int lastRarity, std::vector<RewardItemBase> rewards) {
    _currentRarity = baseRarity;
    _lastRarity = lastRarity;
    _rewards = std::move(rewards);
    rewardLevelUpItems->Resize(MaxClickTimes);
    ShowRarity();
    Emit(bgm);
}

void ExperienceOrbRewardDialog::OnTouch() {
    if (_stage == Stage::Knocking) LevelUpBox();
    else if (_stage == Stage::Waiting) OnShowNextReward();
}

// Knocking

void ExperienceOrbRewardDialog::ShowRarity() {
    const int rarity = std::min(_currentRarity, HighestBoxRarity);
    _box->Wear(rarity);
    _titleText->text = Translated(Text("ExpOrbBox.Rarity.", rarity));
    crownItems->Resize(static_cast<size_t>(rarity));
}

bool ExperienceOrbRewardDialog::DoesKnockRaise(int missingSteps, int knocksLeft) {
    if (missingSteps < 1) return false;
    return missingSteps >= knocksLeft ||
           Random::Value() < static_cast<float>(missingSteps) / static_cast<float>(knocksLeft);
}

void ExperienceOrbRewardDialog::LevelUpBox() {
    const bool raises = DoesKnockRaise(_lastRarity - _currentRarity, MaxClickTimes - ClickTimes);
    auto& marker = rewardLevelUpItems->At<ExperienceOrbRewardLevelUpItem>(static_cast<size_t>(ClickTimes));
    marker.blackItem->SetActive(true);
    ++ClickTimes;
    if (raises) ShowRaise();
    else ShowMiss();
    if (ClickTimes < MaxClickTimes) return;

    _stage = Stage::Opening;
    Appearing::Go(*rewarLevelUpRoot);
    Appearing::Come(*skipBtn, 0.6f);
    AfterReal(0.6f, [this] { Open(true); });
}

void ExperienceOrbRewardDialog::ShowRaise() {
    const std::array fanfares{box1_2, box2_3, box3_4, box4_5};  // by the rarity that it leaves
    Emit(fanfares[std::min(static_cast<size_t>(_currentRarity), fanfares.size()) - 1]);
    ++_currentRarity;
    ShowRarity();
    _knockText->text = Translated("ExpOrbBox.Knock");
    _box->Play(Formatted("Star-up Box{0}", {_currentRarity}), "Star-up Box");
    _box->Sparkle();
    Tweens::CompleteAll(*crownRoot);
    Tween::PunchScale(*crownRoot, {0.2f, 0.2f}, 0.3f, 1, 0).InRealTime();
}

void ExperienceOrbRewardDialog::ShowMiss() {
    Emit(levelUpFail);
    _knockText->text = Translated("ExpOrbBox.Miss");
    Tweens::CompleteAll(_knockText->Object());
    Tween::PunchScale(_knockText->Object(), {0.12f, 0.12f}, 0.3f).InRealTime();
    _box->Play(Formatted("Star-up Box{0}_fa", {_currentRarity}), "Star-up Box_fa");
}

// Taking out

void ExperienceOrbRewardDialog::Open(bool isFirst) {
    _stage = Stage::Opening;
    Appearing::Go(*crownRoot);
    Appearing::Go(*TapToContinueBtn);
    rewardShowItem->Object().SetActive(false);
    _box->OpenChest(isFirst, {this, [this] { ShowReward(); }});
}

void ExperienceOrbRewardDialog::ShowReward() {
    if (showIndex >= _rewards.size()) return ShowSummary();
    if (showIndex == 0) Emit(boxOpen);
    _stage = Stage::Waiting;
    rewardShowItem->PopAnimation(_rewards[showIndex], _box->Object().position);
    _box->Tint(rewardShowItem->Light());
    Appearing::Come(*TapToContinueBtn, 0.3f);
}

void ExperienceOrbRewardDialog::OnShowNextReward() {
    if (++showIndex < _rewards.size()) Open(false);
    else ShowSummary();
}

void ExperienceOrbRewardDialog::ClickSkipBtn() {
    Tweens::KillAll(*this);
    if (showIndex == 0 && _stage == Stage::Opening) Emit(boxOpen);
    Appearing::Go(*skipBtn);
    showIndex = _rewards.size();
    Open(false);
}

void ExperienceOrbRewardDialog::ShowSummary() {
    _stage = Stage::Summary;
    for (SceneObject* gone : {&_box->Object(), &rewardShowItem->Object(), skipBtn.Get(), TapToContinueBtn.Get()})
        Appearing::Go(*gone);
    _summary->Show(_rewards);
    Appearing::Come(*closeBtn, 0.3f);
}

void ExperienceOrbRewardDialog::Close() { Get<Popup>()->Hide(); }

void ExperienceOrbRewardDialog::OnDestroy() {
    if (AudioManager* audio = AudioManager::Instance()) audio->Stop(bgm);
}
