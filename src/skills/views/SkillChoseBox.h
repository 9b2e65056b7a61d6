#pragma once
#include "battle/run/KeptInRun.h"
#include "skills/SkillRecords.h"
#include "toolkit/Singletons.h"
#include "ui/Touch.h"

class SkillCard;
class SkillDataBase;

// The popup that offers skills, in both systems. The player takes one card; for an ad he takes them all, or has new
// ones drawn. The battle stands still until one is taken, so all of it runs on real time.
class SkillChoseBox : public SingletonNonpersistent<SkillChoseBox>, public Touchable, public KeptInRun {
public:
    static void Describe(Description& box);
    void Keep(RunRecord& run) override;
    size_t CardCount() const;  // of an offer

    void Show(const std::vector<AilableSkill>& options);                 // of the weighted system
    void StartChoosing(const std::vector<Ref<SkillDataBase>>& options);  // of the plain one
    void HidePopup();                                                    // at once, and nothing is taken
    void OnClickClaimAll();
    void OnClickRefreshAll();

    bool IsOpen() const { return _state != State::Closed; }
    bool IsChoosing() const { return _state == State::Choosing; }  // its cards can be tapped
    const std::vector<Ref<SkillCard>>& Cards() const { return _offer; }
    SceneObject* ResolveFlySourceTransform(const SkillDataBase& skill) const;  // its card, while that is applied

    // A finger that rests beside the cards looks through them at the battle.
    void OnPress(Vector) override { ToggleTransparency(true); }
    void OnRelease(Vector) override { ToggleTransparency(false); }

private:
    enum class State { Closed, Arriving, Choosing, Leaving };
    // What an ad buys a few times in a run.
    struct AdOffer {
        static void Describe(Description& offer);
        void Show(bool isOffered, int mostUses, const char* placement) const;
        void Hide() const;

        Ref<class Button> button;
        Ref<class Label> countText;
        int uses = 0;
    };

    void OnWake() override;
    void Open(std::vector<Ref<SkillCard>> offer);
    void SetState(State state);
    void ToggleTransparency(bool makeTransparent);
    void ChoseCard(SkillCard& card);
    void ClaimAll(bool isWatched);
    void RefreshAll(bool isWatched);
    void Take(std::vector<Ref<SkillCard>> taken, float seconds);
    void Hide();

    Ref<class CanvasGroup> canvasGroup, bgPanel, tapToHideText;
    Ref<SceneObject> holder;
    std::vector<Ref<class SkillCardItem>> skillCards;
    std::vector<Ref<class CardUI>> cards;
    Ref<class SkillInfoInSetting> _chosenSkills;
    AdOffer _claimAll, _refreshAll;
    Ref<class Signal> skillMenuShowSFX, skillSelectSFX;

    State _state = State::Closed;
    std::vector<Ref<SkillCard>> _offer, _taken;
    bool _watchAd = false;  // for this offer; then no other ad follows it
    Tween _sequence;
};
