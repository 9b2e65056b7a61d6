#pragma once
#include "rewards/screens/chests/ChestBox.h"
#include "toolkit/Signal.h"

// The opening of a chest whose cards the player has been given: they come out one for each touch, then lie side by
// side, and at last fly to the towers. Its heirs say which chest it is and how to get another.
class ChestScreen : public Component {
public:
    static void Describe(Description& screen);
    void OnContinueButtonClick();
    void OnSkipButtonClick();
    bool IsShowing() const { return _stage != Stage::Hidden; }

protected:
    void Show(const Template<ChestBox>& model, std::vector<RewardEntry> rewards);
    void Close();              // without telling its heir
    virtual void OnLeave() {}  // the player has closed it
    virtual void OnShowCards() {}

    Ref<SceneObject> _againButton;

private:
    enum class Stage { Hidden, Opening, Waiting, Grid };  // opening: a card comes out; waiting: for a touch
    void OpenChestBox(bool isFirst);
    void OnCardCompleteEvent();
    void ShowCards();
    void Leave();

    Ref<class Popup> _popup;
    Ref<SceneObject> chestBoxHolder;
    Ref<class BoxSummary> cardHolder;
    Ref<SceneObject> skipButton, continueText;
    Ref<class Label> cardCountText;
    Ref<Signal> buttonAudio;

    Stage _stage = Stage::Hidden;
    Ref<ChestBox> chestBox;
    std::vector<RewardEntry> _rewardList;
    size_t _cardIndex = 0;  // of the next one to come out
};
