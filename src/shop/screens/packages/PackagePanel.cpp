#include "shop/screens/packages/PackagePanel.h"
#include "core/EventDispatcher.h"
#include "shop/ShopEvents.h"
#include "shop/screens/packages/PackageBoxes.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void PackageMainItem::Describe(Description& item) {
    PackageView::Describe(item);
    item.Required<&PackageMainItem::_packageButton, &PackageMainItem::_packageIcon, &PackageMainItem::_packageIconBg,
                  &PackageMainItem::_uiParticle>();
}

void PackageMainItem::OnWake() {
    PackageView::OnWake();
    _packageButton->OnClickEvent.Add<&PackageMainItem::OpenBox>(this);
}

void PackageMainItem::SetInfo(const PackageRuntimeData& package) {
    PackageView::SetInfo(package);
    ShowPicture(_packageIcon, package.Config.PackageIcon);
    ShowPicture(_packageIconBg, package.Config.PackageIconBg);
    _uiParticle->SetActive(package.Config.PackageIconEffect != 0);
}

void PackageMainItem::OpenBox() { PackageBoxController::Instance().OpenBox(Package()); }

void PackageMainItemController::Describe(Description& controller) {
    controller.Fields<&PackageMainItemController::_packageMainItems>();
}

void PackageMainItemController::OnWake() {
    EventDispatcher::Of<PackageTriggeredEvent>().Add<&PackageMainItemController::UpdateInfo>(this);
    EventDispatcher::Of<PackageExpiredOrPurchasedEvent>().Add<&PackageMainItemController::UpdateInfo>(this);
}

void PackageMainItemController::UpdateInfo() {
    const auto packages = PackageSystemManager::Instance().GetDisplayPackages(PackageDisplayType::LobbyIcon, 0);
    for (size_t slot = 0; slot < _packageMainItems.size(); ++slot) {
        _packageMainItems[slot]->Object().SetActive(slot < packages.size());
        if (slot < packages.size()) _packageMainItems[slot]->SetInfo(*packages[slot]);
    }
}

void PackageItemBase::Describe(Description& item) {
    PackageOffer::Describe(item);
    item.Required<&PackageItemBase::_purchaseLimit>();
    item.Fields<&PackageItemBase::_nameBg, &PackageItemBase::_backgroundImage>();
}

void PackageItemBase::SetInfo(const PackageRuntimeData& package) {
    PackageOffer::SetInfo(package);
    const PackageConfig& config = package.Config;
    ShowPicture(_nameBg, config.PackageNameBg);
    ShowPicture(_backgroundImage, config.PackageBg);
    _purchaseLimit->Object().SetActive(config.LimitCount > 0 && config.LimitType != PackageLimitType::None);
    _purchaseLimit->text =
        Translated("Shop_Packet_PurchaseLimit", {package.LimitedPurchaseCount(), std::max(config.LimitCount, 1)});
}

void PackageItemBase::OnBuyClick() { PackageBoxController::Instance().OpenBox(Package()); }

void PackagePanel::Describe(Description& panel) {
    panel.Required<&PackagePanel::_noPackageObject, &PackagePanel::_resourceTitle, &PackagePanel::_resourceRoot,
                   &PackagePanel::_otherTitle, &PackagePanel::_otherRoot>();
}

void PackagePanel::OnWake() {
    EventDispatcher::Of<PackageExpiredOrPurchasedEvent>().Add<&PackagePanel::RemovePackageItem>(this);
}

void PackagePanel::ClearItems() {
    _resourceRoot->DestroyChildren();
    _otherRoot->DestroyChildren();
}

void PackagePanel::RefreshView() {
    for (const PackageRuntimeData* package : PackageSystemManager::Instance().GetActivePackages())
        CreatePackageItem(*package,
                          package->Config.PackageType == PackageTypeEnum::Resource ? *_resourceRoot : *_otherRoot);
    UpdateTitlesAndEmptyState();
}

// What comes up meanwhile is listed when the page opens next.
void PackagePanel::RemovePackageItem(const PackageExpiredOrPurchasedEvent& event) {
    const PackageRuntimeData& package = *PackageSystemManager::Instance().Find(event.PackageId);
    for (PackageItemBase* item : Object().GetAllInChildren<PackageItemBase>()) {
        if (item->PackageId() != event.PackageId) continue;
        if (package.IsOnOffer()) item->SetInfo(package);
        else Destroy(item->Object());
    }
    UpdateTitlesAndEmptyState();
}

void PackagePanel::UpdateTitlesAndEmptyState() {
    const bool hasResources = !_resourceRoot->Children().empty(), hasOthers = !_otherRoot->Children().empty();
    _resourceTitle->SetActive(hasResources);
    _otherTitle->SetActive(hasOthers);
    _noPackageObject->SetActive(!hasResources && !hasOthers);
}

void PackagePanel::CreatePackageItem(const PackageRuntimeData& package, SceneObject& root) {
    const std::string& path = package.Config.PackageItemPrefab;
    if (path.empty()) return Log::Warning("Package ", package.Config.Id, " has empty prefab path.");
    const auto* file = Content::Find<TemplateFile>(path);
    if (!file) return Log::Warning("Package prefab not found: ", path);
    if (!file->Sample().Get<PackageItemBase>()) return Log::Warning("Package prefab missing PackageItemBase: ", path);
    file->Make(root).Get<PackageItemBase>()->SetInfo(package);
}
