#pragma once
#include "skills/SkillRecords.h"

class SkillDataBase;

// One card of an offer. Its heirs know what it holds, and how the run takes that.
class SkillCard : public Component {
public:
    static void Describe(Description& card);
    SkillDataBase* SkillData() const { return _skillData; }
    bool IsRewardedSkill() const;  // it costs an ad
    void Choose();                 // the player taps it
    virtual void Apply() = 0;

    // Real time.
    void Appear(float delay);  // drops in from above
    void Disappear(float duration);
    void PlayCardSelectAnimation(float delay);
    static constexpr float SelectSeconds = 0.7f;

    Event<SkillCard&> OnChose;  // tapped, and paid for

protected:
    void Show(SkillDataBase& skill, const struct SkillLook& look);

private:
    void OnWake() override;
    void OnAdDone(bool isWatched);

    Ref<class SkillFace> _face;
    Ref<SceneObject> root;  // what moves; it rests in the card's middle
    Ref<class CanvasGroup> canvasGroup;
    Ref<class Button> choseBtn;
    Ref<SceneObject> adRoot;
    Ref<SkillDataBase> _skillData;
};

// A card of the weighted system.
class SkillCardItem : public SkillCard {
public:
    void SetSkill(const AilableSkill& option);
    const AilableSkill& Option() const { return _option; }
    void Apply() override;

private:
    AilableSkill _option;
};

// A card of the plain system.
class CardUI : public SkillCard {
public:
    void SetData(SkillDataBase& skill);
    void Apply() override;
};
