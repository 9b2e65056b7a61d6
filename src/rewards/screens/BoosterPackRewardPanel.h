#pragma once
#include "rewards/RewardPackData.h"
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"

// The figure of a sealed pack: it comes, is torn open, throws its cards and goes.
class BoosterPack : public Component {
public:
    static void Describe(Description& pack);
    void Show(Sprite* look);
    void Open(Callback<> onShowComplete);
    void Throw();
    void Hide();

    void ShowComplete() { std::exchange(OnShowCompleteEvent, {})(); }  // its animation has torn it open

    Ref<SceneObject> packHolder;  // where its cards come out

private:
    Ref<class Animator> animator;
    Ref<class Image> _image;
    Ref<class ParticleEffect> throwParticle;
    Ref<Signal> showAudio, openAudio, throwAudio;
    Callback<> OnShowCompleteEvent;
};

// The light behind the packs of one type.
struct BoosterPackHolder {
    static void Describe(Description& holder);
    BoosterPackType type = BoosterPackType::None;
    Colour background;
};

// The player tears open a booster pack whose contents he has been given, and it deals them to him.
class BoosterPackRewardPanel : public Component {
public:
    static void Describe(Description& panel);
    void OpenPack();
    void Hide();
    void OpenPackTest();  // shows a pack and grants nothing

    Event<bool> OnShowEvent;

private:
    void OnWake() override;
    void OnBoosterPackShowEvent(const BoosterPackData& pack, const std::vector<IRewardInfo>& infos);
    void SetupCards(const std::vector<IRewardInfo>& infos);
    void OnBoosterOpenComplete();
    void DealCard(size_t index);

    Ref<class Popup> _popup;
    Ref<BoosterPack> boosterPack;
    Ref<class Image> _light;
    Ref<SceneObject> _cardHolder, openButton, collectButton;
    std::vector<BoosterPackHolder> holders;
    Ref<BoosterPackData> testBoosterData;
    std::vector<Ref<class RewardCard>> tempRewardCards;
};
