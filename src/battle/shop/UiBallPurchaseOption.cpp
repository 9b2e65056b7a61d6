#include "battle/shop/UiBallPurchaseOption.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/BallConfig.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/shop/ExtraBallPurchaseLogic.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/UIOptionPanel.h"
#include "render/Sprite.h"
#include "rewards/ResourceManager.h"
#include "services/AdsSelfManager.h"
#include "services/GameEventManager.h"
#include "shop/GemShop.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Buttons.h"
#include "ui/Widgets.h"

void UiBallPurchaseOption::Describe(Description& option) {
    using Option = UiBallPurchaseOption;
    option.Fields<&Option::ballButton, &Option::ballButtonShine, &Option::ballResourceIcon, &Option::lockIcon,
                  &Option::coinPrice, &Option::ballPriceText, &Option::coinsInsteadText, &Option::gemPriceText,
                  &Option::gemHolder, &Option::rvHolder, &Option::gemLook>();
}

void UiBallPurchaseOption::InIt() {
    ballPurchaseCount = GameManager::Instance()->GameplayBattleProgressSaver->GetBallPurchaseCount();
    ballButton->OnClickEvent.Add<&UiBallPurchaseOption::OnClick>(this);
    ballButton->OnPressEvent.Add<&UiBallPurchaseOption::OnPress>(this);
    ResourceManager::OnResourceChangeEvent.Add<&UiBallPurchaseOption::OnResourceChangeEvent>(this);
    GameManager::OnWaveEndEvent.Add<&UiBallPurchaseOption::OnWaveEnd>(this);
    UpdateBallPurchaseButtonState();
}

bool UiBallPurchaseOption::IsBallSpawnCountReachMax() const {
    return GridManager::Instance()->BallCount > BallConfig::Instance().MaxBallCount;
}
bool UiBallPurchaseOption::HasEnoughResourcesForBall() const {
    return ExtraBallPurchaseLogic::IsResourceAvailableForBallPurchase(ballPurchaseCount, !TakesGems());
}

bool UiBallPurchaseOption::TakesGems() const {
    return !hasPurchasedWithGemOnce && !GameplayTutorialManager::IsTutorialLevel();
}

bool UiBallPurchaseOption::IsBallPurchaseAvailableWithRv() const {
    const WallManager& wall = *WallManager::Instance();
    return WaveManager::Instance()->IsLastWave() && APSManager::Instance()->RemainingAttemptCount <= 0 &&
           wall.CurrentHealth() >= 0.8f * wall.MaxHealth() && !_isBallPurchaseWithRvDone &&
           !GameplayTutorialManager::IsTutorialLevel();
}

void UiBallPurchaseOption::UpdateBallPurchaseButtonState() {
    const bool isMax = IsBallSpawnCountReachMax();
    const bool isUseful =
        !isMax && UIOptionPanel::Instance()->HasEnoughDps() && GameplayTutorialManager::IsAllTutorialComplete();
    const bool isPayable = HasEnoughResourcesForBall();
    const bool isForAd = !isMax && !isPayable && IsBallPurchaseAvailableWithRv();
    const bool didCostGems = CostsGems();
    SetButtonPriceState();
    ChangeRvHolderButtonState(isForAd);
    ChangeGemHolderState(isUseful && !isForAd);
    if (CostsGems() && !didCostGems) ballButton->Rest(1);  // a quick tap may be meant for the coins
    ballButton->SetInteractable(isUseful);
    gemLook->SetActive(CostsGems());
    coinPrice->SetActive(!isForAd && !CostsGems());
    Beckon(isUseful && isPayable);
}

void UiBallPurchaseOption::SetButtonPriceState() const {
    if (IsBallSpawnCountReachMax()) {
        ballResourceIcon->sprite = lockIcon;
        ballPriceText->text = Translated("IngameShop.max");
        ballPriceText->style.colour = White;
        return;
    }
    const int coins = ExtraBallPurchaseLogic::GetBallPurchasePrice(ballPurchaseCount, ResourceType::InGameCurrency);
    ballResourceIcon->sprite = ResourceManager::GetItemIcon(ResourceType::InGameCurrency);
    ballPriceText->text = coinsInsteadText->text = Text(coins);
    ballPriceText->style.colour = coinsInsteadText->style.colour =
        CoinManager::Instance()->HasCoins(coins) ? White : UIOptionPanel::TooDear;
}

void UiBallPurchaseOption::ChangeRvHolderButtonState(bool state) {
    if (state && !std::exchange(_isBallPurchaseRvTriggerSent, true))
        StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_extra_ball_with_rx);
    ShowBadge(*rvHolder, state);
}

// It stays hidden while the coins suffice, and once gems have been taken.
void UiBallPurchaseOption::ChangeGemHolderState(bool state) const {
    const ExtraBallPriceInfo price = ExtraBallPurchaseLogic::GetBallPrice(ballPurchaseCount);
    gemPriceText->text = Text(price.Price);
    const bool isShort = ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) < price.Price;
    gemPriceText->style.colour = isShort ? UIOptionPanel::TooDear : White;
    ShowBadge(*gemHolder, state && price.ResourceType == ResourceType::Gem_Purple && TakesGems());
    UIOptionPanel::Instance()->UpdateOwnGems();
}

bool UiBallPurchaseOption::CostsGems() const { return gemHolder->IsActive(); }

void UiBallPurchaseOption::Beckon(bool state) {
    if (state == _pulse.IsRunning()) return;
    _pulse.Kill();
    ballButton->Object().scale = {1, 1, 1};
    if (!state) return ballButtonShine->Stop();
    ballButtonShine->Play();
    _pulse = Tween::Scale(ballButton->Object(), 1.03f, 0.5f).Along(InOutQuad).BackAndForth().Endless();
}

void UiBallPurchaseOption::ShowBadge(SceneObject& badge, bool state) {
    if (badge.IsActive() == state) return;
    badge.SetActive(state);
    if (!state) return;
    Tweens::CompleteAll(badge);
    Tween::PunchScale(badge, {0.1f, 0.1f}, 0.3f);
    Tween::Turn(badge, 15, 0.3f).Times(2).BackAndForth();
}

// Whoever goes on tapping for more balls hasn't seen that the next one costs gems.
void UiBallPurchaseOption::OnPress() {
    if (CostsGems() && !ballButton->IsInteractable()) ballButton->Rest(1);
}

void UiBallPurchaseOption::OnClick() {
    if (HasEnoughResourcesForBall()) OnPurchaseNewBall();
    else if (IsBallPurchaseAvailableWithRv()) OnPurchaseBallWithRv();
    else if (TakesGems()) GemShop::Open();
    else ShakeHead(ballButton->Object());
}

void UiBallPurchaseOption::OnPurchaseNewBall() {
    const ExtraBallPriceInfo price = ExtraBallPurchaseLogic::GetBallPrice(ballPurchaseCount);
    if (price.ResourceType == ResourceType::InGameCurrency) {
        CoinManager::Instance()->ReduceCoin(static_cast<float>(price.Price), false);
    } else {
        hasPurchasedWithGemOnce = true;
        ResourceManager::Instance()->SubtractResource(price.ResourceType, price.Price,
                                                      Transaction::PlacementType::purchase_new_ball);
    }
    PurchaseBall();
    GameEventManager::OnBuyNewBall(ballPurchaseCount, price.ResourceType);
    UpdateBallPurchaseButtonState();
}

void UiBallPurchaseOption::OnPurchaseBallWithRv() {
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED,
                                       {this,
                                        [this](bool isSuccess) {
                                            if (!isSuccess) return;
                                            _isBallPurchaseWithRvDone = true;
                                            PurchaseBall();
                                            UpdateBallPurchaseButtonState();
                                        }},
                                       GameEventManager::_extra_ball_with_rx);
}

void UiBallPurchaseOption::PurchaseBall() {
    ++ballPurchaseCount;
    ballButton->Rest(CostsGems() ? 1 : 0.5f);
    GridManager::Instance()->AddNewBall();
    OnBallPurchaseEvent.Raise();
}
