#include "rewards/screens/chests/ChestScreen.h"
#include "rewards/screens/Appearing.h"
#include "rewards/screens/BoxSummary.h"
#include "ui/Widgets.h"

void ChestScreen::Describe(Description& screen) {
    screen.Required<&ChestScreen::_popup, &ChestScreen::chestBoxHolder, &ChestScreen::cardHolder,
                    &ChestScreen::skipButton, &ChestScreen::continueText, &ChestScreen::_againButton,
                    &ChestScreen::cardCountText>();
    screen.Fields<&ChestScreen::buttonAudio>();
    screen.Operations<&ChestScreen::OnContinueButtonClick, &ChestScreen::OnSkipButtonClick>();
}

void ChestScreen::Show(const Template<ChestBox>& model, std::vector<RewardEntry> rewards) {
    Tweens::KillAll(*this);
    _rewardList = std::move(rewards);
    _cardIndex = 0;
    _stage = Stage::Opening;
    _popup->Show();
    cardHolder->Object().SetActive(false);
    chestBoxHolder->SetActive(true);
    cardCountText->text = Text("0/", _rewardList.size());
    Appearing::Go(*continueText);
    Appearing::Go(*_againButton);
    Appearing::Come(*skipButton, 1);

    if (chestBox) Destroy(chestBox->Object());
    chestBox = model.Make(*chestBoxHolder);
    chestBox->Object().SetSiblingIndex(0);
    chestBox->OnCardCompleteEvent.Add<&ChestScreen::OnCardCompleteEvent>(this);
    AfterReal(0.3f, [this] {
        if (_rewardList.empty()) ShowCards();
        else OpenChestBox(true);
    });
}

void ChestScreen::OpenChestBox(bool isFirst) {
    _stage = Stage::Opening;
    Appearing::Go(*continueText);
    chestBox->Open(_rewardList[_cardIndex++], isFirst);
    cardCountText->text = Text(_cardIndex, "/", _rewardList.size());
    if (_cardIndex == _rewardList.size()) Appearing::Go(*skipButton);
}

void ChestScreen::OnCardCompleteEvent() {
    if (_stage != Stage::Opening) return;
    _stage = Stage::Waiting;
    if (_cardIndex < _rewardList.size()) Appearing::Come(*continueText);
    else AfterReal(0.3f, [this] { OnContinueButtonClick(); });
}

void ChestScreen::OnContinueButtonClick() {
    const bool hasSeenAll = _stage == Stage::Grid && continueText->IsActive();
    if (_stage != Stage::Waiting && !hasSeenAll) return;
    if (hasSeenAll || _rewardList.size() == 1) Leave();
    else if (_cardIndex < _rewardList.size()) OpenChestBox(false);
    else ShowCards();
    Emit(buttonAudio);
}

void ChestScreen::OnSkipButtonClick() {
    if (_stage == Stage::Grid || _rewardList.size() == 1) Leave();
    else ShowCards();
}

void ChestScreen::ShowCards() {
    Tweens::KillAll(*this);
    _stage = Stage::Grid;
    chestBoxHolder->SetActive(false);
    std::vector<RewardItemBase> cards;
    std::vector<int> newUnits;
    for (const RewardEntry& reward : _rewardList) {
        cards.push_back({ResourceType::Unit_Card, reward.UnitId, reward.Count});
        if (reward.IsNew) newUnits.push_back(reward.UnitId);
    }
    cardHolder->Show(cards, newUnits);
    Appearing::Go(*skipButton);
    Appearing::Come(*continueText, 0.5f);
    Appearing::Come(*_againButton, 0.3f);
    OnShowCards();
}

void ChestScreen::Leave() {
    Close();
    OnLeave();
}

void ChestScreen::Close() {
    if (std::exchange(_stage, Stage::Hidden) == Stage::Hidden) return;
    Tweens::KillAll(*this);
    if (cardHolder->Object().IsActive()) cardHolder->FlyHome();
    else chestBox->FlyReward();
    _popup->Hide();
}
