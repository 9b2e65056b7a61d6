#include "skills/views/SkillCard.h"
#include "core/ui/UIEffects.h"
#include "services/AdsSelfManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/views/SkillFace.h"
#include "ui/Widgets.h"

void SkillCard::Describe(Description& card) {
    card.Required<&SkillCard::_face, &SkillCard::root, &SkillCard::canvasGroup, &SkillCard::choseBtn,
                  &SkillCard::adRoot>();
}

void SkillCard::OnWake() { choseBtn->OnClickEvent.Add<&SkillCard::Choose>(this); }

bool SkillCard::IsRewardedSkill() const {
    return _skillData && _skillData->IsRewardedAd && SkillChoiceManager::ShouldRVSkillShowRV();
}

void SkillCard::Show(SkillDataBase& skill, const SkillLook& look) {
    _skillData = skill;
    _face->Show(look);
    adRoot->SetActive(IsRewardedSkill());
    if (IsRewardedSkill()) StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_skill_select);
}

void SkillCard::Choose() {
    if (!IsRewardedSkill()) return OnChose.Raise(*this);
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, [this](bool isWatched) { OnAdDone(isWatched); }},
                                       GameEventManager::_skill_select);
}

void SkillCard::OnAdDone(bool isWatched) {
    if (!isWatched) return;
    OnChose.Raise(*this);
    GameEventManager::OnSelectRVSkill(_skillData->Title);
}

void SkillCard::Appear(float delay) {
    Tweens::KillAll(*root);
    Tweens::KillAll(*canvasGroup);
    root->position = {0, 1800};
    root->scale = {1, 1, 1};
    canvasGroup->alpha = 0;
    canvasGroup->blocksInput = true;
    Sequence(*root)
        .Wait(delay)
        .Append(Tween::MoveLocal(*root, {}, 0.4f).Along(OutBack.By(1.5f)))
        .Join(Tween::To<&CanvasGroup::alpha>(*canvasGroup, 1, 0.25f))
        .Append(Tween::PunchScale(*root, {0.05f, 0.05f}, 0.2f, 3))
        .Call(this, [this] { UIEffectRefresher::RefreshAllIn(Object()); })
        .Play()
        .InRealTime();
}

void SkillCard::Disappear(float duration) {
    canvasGroup->blocksInput = false;
    Tweens::CompleteAll(*root);
    Tween::To<&CanvasGroup::alpha>(*canvasGroup, 0, duration).InRealTime();
}

void SkillCard::PlayCardSelectAnimation(float delay) {
    Tweens::CompleteAll(*root);
    Tween::MoveLocal(*root, {0, 70}, 0.35f).After(delay).InRealTime();
    Sequence(*root)
        .Wait(delay)
        .Append(Tween::Scale(*root, 1.2f, 0.1f))
        .Call(this, [this] { _face->UpdateStack(); })
        .Append(Tween::Scale(*root, 1, 0.1f))
        .Wait(0.2f)
        .Append(Tween::Scale(*root, 0, 0.2f))
        .Play()
        .InRealTime();
}

void SkillCardItem::SetSkill(const AilableSkill& option) {
    _option = option;
    Show(*Ref(SkillChoiceManager::Instance()->GetSkillDataById(option.SkillId)), SkillLook::Of(option));
}

void SkillCardItem::Apply() { SkillChoiceManager::Instance()->ChoseSkill(&_option); }

void CardUI::SetData(SkillDataBase& skill) { Show(skill, SkillLook::Of(skill)); }

void CardUI::Apply() { SkillChoiceManager::Instance()->OnChooserCard(SkillData()); }
