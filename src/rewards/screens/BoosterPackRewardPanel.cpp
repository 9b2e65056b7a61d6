#include "rewards/screens/BoosterPackRewardPanel.h"
#include "animation/Animator.h"
#include "render/Sprite.h"
#include "rewards/RewardManager.h"
#include "rewards/screens/Appearing.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "rewards/ui/RewardCard.h"
#include "ui/Widgets.h"

constexpr float SecondsBetweenThrows = 0.15f;

void BoosterPack::Describe(Description& pack) {
    pack.Required<&BoosterPack::packHolder, &BoosterPack::animator, &BoosterPack::_image,
                  &BoosterPack::throwParticle>();
    pack.Fields<&BoosterPack::showAudio, &BoosterPack::openAudio, &BoosterPack::throwAudio>();
    pack.Operations<&BoosterPack::ShowComplete>();
}

void BoosterPack::Show(Sprite* look) {
    _image->sprite = look;
    Emit(showAudio);
    animator->Play("Show");
    animator->Evaluate();
}

void BoosterPack::Open(Callback<> onShowComplete) {
    OnShowCompleteEvent = std::move(onShowComplete);
    animator->Play("Open");
    Emit(openAudio);
}

void BoosterPack::Throw() {
    Emit(throwAudio);
    animator->Play("CardThrow");
    throwParticle->Play();
}

void BoosterPack::Hide() { animator->Play("Hide"); }

void BoosterPackHolder::Describe(Description& holder) {
    holder.Fields<&BoosterPackHolder::type, &BoosterPackHolder::background>();
}

void BoosterPackRewardPanel::Describe(Description& panel) {
    using Panel = BoosterPackRewardPanel;
    panel.Required<&Panel::_popup, &Panel::boosterPack, &Panel::_light, &Panel::_cardHolder, &Panel::openButton,
                   &Panel::collectButton>();
    panel.Fields<&Panel::holders, &Panel::testBoosterData>();
    panel.Operations<&Panel::OpenPack, &Panel::Hide, &Panel::OpenPackTest>();
}

void BoosterPackRewardPanel::OnWake() {
    RewardManager::OnBoosterPackShowEvent.Add<&BoosterPackRewardPanel::OnBoosterPackShowEvent>(this);
}

void BoosterPackRewardPanel::OpenPackTest() {
    OnBoosterPackShowEvent(*testBoosterData, testBoosterData->rewardData->GetRewardInfos());
}

void BoosterPackRewardPanel::OnBoosterPackShowEvent(const BoosterPackData& pack,
                                                    const std::vector<IRewardInfo>& infos) {
    Tweens::KillAll(*this);
    _popup->Show();
    const auto holder = std::ranges::find(holders, pack.type, &BoosterPackHolder::type);
    if (holder != holders.end()) _light->colour = holder->background;
    SetupCards(infos);
    boosterPack->Show(pack.icon);
    Appearing::Go(*collectButton);
    Appearing::Come(*openButton, 0.5f);
    OnShowEvent.Raise(true);
}

void BoosterPackRewardPanel::SetupCards(const std::vector<IRewardInfo>& infos) {
    _cardHolder->DestroyChildren();
    tempRewardCards.clear();
    for (const IRewardInfo& info : infos) {
        RewardCard& card = RewardCard::Make(*_cardHolder, info);
        card.Cover();
        tempRewardCards.emplace_back(card);
    }
}

void BoosterPackRewardPanel::OpenPack() {
    Appearing::Go(*openButton);
    boosterPack->Open({this, [this] { OnBoosterOpenComplete(); }});
}

void BoosterPackRewardPanel::OnBoosterOpenComplete() {
    float delay = 0;
    for (size_t index = 0; index < tempRewardCards.size(); ++index) {
        delay = static_cast<float>(index) * SecondsBetweenThrows;
        AfterReal(delay, [this, index] { DealCard(index); });
    }
    Appearing::Come(*collectButton, delay + 0.3f);
}

void BoosterPackRewardPanel::DealCard(size_t index) {
    RewardCard& card = *tempRewardCards[index];
    SceneObject& body = card.holderCanvasGroup->Object();
    const Vector slot = body.position;
    card.ForceShow(true);
    body.SetWorldPosition(boosterPack->packHolder->WorldPosition());
    Tween::MoveLocal(body, slot, 0.3f).Along(OutBack).InRealTime().Then(&card, [&card] { Emit(card.soundSignal); });
    if (index + 1 < tempRewardCards.size()) boosterPack->Throw();
    else boosterPack->Hide();
}

void BoosterPackRewardPanel::Hide() {
    ItemSpawnerManager::Instance()->ShowOfferPackRewardFlyAnimation(std::exchange(tempRewardCards, {}));
    _popup->Hide();
    AfterReal(1, [this] { OnShowEvent.Raise(false); });
}
