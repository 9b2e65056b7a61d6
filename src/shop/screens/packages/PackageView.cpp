#include "shop/screens/packages/PackageView.h"
#include "render/Sprite.h"
#include "shop/PackageSystemManager.h"
#include "shop/ui/DiscountUI.h"
#include "shop/ui/RewardRows.h"
#include "toolkit/StableSort.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Countdown.h"
#include "ui/Widgets.h"

void PackageView::Describe(Description& view) {
    view.Required<&PackageView::_timeLeftText, &PackageView::_timeLeftObject>();
}

void PackageView::OnWake() { _timeLeftText->OnEndEvent.Add<&PackageView::HandleExpired>(this); }

void PackageView::SetInfo(const PackageRuntimeData& package) {
    _packageId = package.Config.Id;
    _timeLeftObject->SetActive(package.HasEnd());
    if (package.HasEnd()) _timeLeftText->RunFor(package.SecondsLeft());
    else _timeLeftText->Stop();
}

const PackageRuntimeData& PackageView::Package() const { return *PackageSystemManager::Instance().Find(_packageId); }

void PackageView::HandleExpired() { PackageSystemManager::Instance().MarkPackageExpired(_packageId); }

void PackageView::ShowPicture(Image* image, const std::string& path) {
    if (image && !path.empty()) image->sprite = Content::Get<Sprite>(path);
}

void PackageOffer::Describe(Description& offer) {
    PackageView::Describe(offer);
    offer.Required<&PackageOffer::_nameText, &PackageOffer::_discountUI, &PackageOffer::_rewardItemBases,
                   &PackageOffer::_buyButton>();
    offer.Fields<&PackageOffer::_descText, &PackageOffer::_banner>();
}

void PackageOffer::OnWake() {
    PackageView::OnWake();
    _buyButton->OnClickEvent.Add<&PackageOffer::OnBuyClick>(this);
}

void PackageOffer::SetInfo(const PackageRuntimeData& package) {
    PackageView::SetInfo(package);
    const PackageConfig& config = package.Config;
    _nameText->text = Translated(config.PackageName);
    if (_descText) _descText->text = Translated(config.PackageDes);
    ShowPicture(_banner, config.PackageBanner);
    _discountUI->SetText(ToInt(config.Discount), Translated("Discount.Title.OFF"));

    const std::vector<RewardItemBase>* rewards = PackageSystemManager::RewardsOf(config);
    _buyButton->SetInteractable(rewards);
    if (rewards) SetRewardInfo(*rewards);
    else Log::Error("PackageBlundleConfig not found for groupId: ", config.PackageTypeParam);
}

// Towers' cards come after currencies and boxes, and commanders' cards last.
static ResourceType PlaceInRow(const RewardItemBase& reward) {
    using enum ResourceType;
    const bool isCard = reward.ResourceType == Unit_Card || reward.ResourceType == Commander_Card;
    return isCard ? reward.ResourceType : None;
}

// A box is shown as a box: its cards aren't drawn before it is taken.
void PackageOffer::SetRewardInfo(std::vector<RewardItemBase> rewards) {
    StableSort(rewards, PlaceInRow);
    ShowRewardCards(*_rewardItemBases, rewards);
}
