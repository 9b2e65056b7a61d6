#pragma once
#include "battle/TimeManager.h"
#include "scene/WiredEvent.h"
#include "toolkit/Callback.h"

class Label;
class PriceButton;

// Offers to go on when the wall has fallen: once for an ad and once for gems. The battle stands still until the player
// has answered.
class UIRevive : public Component {
public:
    static void Describe(Description& revive);

    // Told whether the run goes on, and with how much of the wall, in percent; at once when no revive is left.
    void Show(const Callback<bool, float>& callback);
    void Hide();
    void OnReviveUsingRV();
    void OnReviveUsingGem();
    void OnClickGiveUp() { Answer(false, 0); }
    void InItCurrentReviveCount(int count) { _currentReviveCount = count; }
    int GetReviveCount() const { return _currentReviveCount; }
    bool IsOffered() const { return static_cast<bool>(OnReviveEvent); }

private:
    void OnStart() override;
    void SetupButtonAndTexts();
    void OnAdAnswered(bool isSuccess);
    void Answer(bool isRevived, int healthPercent);
    int GemPrice() const;
    static int HealthPercent(int withNewSetup);

    int _maxReviveCount = 2;  // in a run
    int _hardCurrecnyAmount = 10, _newHardCurrecnyAmount = 10;
    int _reviveRvHPAmount = 100, _reviveGemHPAmount = 100;  // percent

    Ref<class Popup> _holder;
    Ref<SceneObject> _heart, _giveUpButton;
    Ref<SceneObject> _rvOffer, _gemOffer;  // each with its button and its text
    Ref<PriceButton> _reviveRvButtonNew, _reviveGemButtonNew;
    Ref<Label> _reviveRvHPTextNew, _reviveGemHPTextNew;
    Ref<class Signal> _reviveSound;
    WiredEvent<> OnShowPanelEvent;

    int _currentReviveCount = 0;
    bool _isRvUsed = false, _isGemUsed = false;  // a run that is carried on has both again
    bool _isWaitingForAd = false;
    BattlePause _pause;
    Callback<bool, float> OnReviveEvent;  // empty unless an answer is awaited
};
