#include "shop/screens/packages/PackageBoxes.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "shop/ShopEvents.h"
#include "shop/ui/RewardRows.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

void PackageBoxBase::OnWake() {
    PackageOffer::OnWake();
    Get<Popup>()->OnHiddenEvent.Add<&PackageBoxBase::Close>(this);
    EventDispatcher::Of<PackageExpiredOrPurchasedEvent>().Add<&PackageBoxBase::OnPackageChange>(this);
}

void PackageBoxBase::SetInfo(const PackageRuntimeData& package) {
    PackageOffer::SetInfo(package);
    TurnUpRewardCards(*_rewardItemBases, 0, false);
}

void PackageBoxBase::OnBuyClick() {
    PackageSystemManager::Instance().Purchase(PackageId());
    Hide();
}

void PackageBoxBase::OnPackageChange() {
    if (!Package().IsOnOffer()) Hide();
}

void PackageBoxBase::Hide() { Get<Popup>()->Hide(); }

void PackageBoxBase::Close() {
    Destroy(Object());
    Closed.Raise();
}

void PackageBundleBox::Describe(Description& box) {
    PackageBoxBase::Describe(box);
    box.Required<&PackageBundleBox::_toggles, &PackageBundleBox::_greenBuyButton>();
    box.Fields<&PackageBundleBox::_toggleObjects>();
}

void PackageBundleBox::OnWake() {
    PackageBoxBase::OnWake();
    _toggles->OnSelectEvent.Add<&PackageBundleBox::SelectSmallPackageIndex>(this);
    _greenBuyButton->OnClickEvent.Add<&PackageBundleBox::OnClickBuySmall>(this);
}

void PackageBundleBox::SetInfo(const PackageRuntimeData& package) {
    PackageBoxBase::SetInfo(package);
    for (const PackageBlundleConfig* row : PackageSystemManager::GetBundleGroup(package.Config.PackageTypeParam))
        if (!row->IsWhole() && _packageBlundleConfigs.size() < _toggleObjects.size())
            _packageBlundleConfigs.push_back(*row);
    for (size_t index = 0; index < _toggleObjects.size(); ++index) {
        _toggleObjects[index]->SetActive(index < _packageBlundleConfigs.size());
        if (index < _packageBlundleConfigs.size())
            _toggleObjects[index]->GetInChildren<Label>()->text =
                ResourceManager::GetItemName(_packageBlundleConfigs[index].PackageReward.at(0).ResourceType);
    }
    _greenBuyButton->Object().SetActive(!_packageBlundleConfigs.empty());
    if (!_packageBlundleConfigs.empty()) _toggles->Select(FindNextAvailableIndex(0));
}

const PackageBlundleConfig& PackageBundleBox::SmallPackage(int index) const {
    return _packageBlundleConfigs.at(static_cast<size_t>(index));
}

bool PackageBundleBox::IsSmallPackagePurchased(int index) const {
    return PackageSystemManager::Instance().IsBundleItemPurchased(PackageId(), SmallPackage(index).Id);
}

int PackageBundleBox::FindNextAvailableIndex(int first) const {
    const int count = static_cast<int>(_packageBlundleConfigs.size());
    for (int step = 0; step < count; ++step)
        if (!IsSmallPackagePurchased((first + step) % count)) return (first + step) % count;
    return first;
}

void PackageBundleBox::SelectSmallPackageIndex(int index) {
    const bool isTaken = IsSmallPackagePurchased(index);
    SetRewardInfo(SmallPackage(index).PackageReward);
    MarkRewardCards(*_rewardItemBases, isTaken);
    _greenBuyButton->SetInteractable(!isTaken);
    _greenBuyButton->label->text = isTaken ? Translated("Shop_Purchased") : Translated("Shop.Take");
}

void PackageBundleBox::OnClickBuySmall() {
    const int selected = _toggles->Selected();
    PackageSystemManager::Instance().PurchaseBundleItem(PackageId(), SmallPackage(selected).Id);
    _toggles->Select(FindNextAvailableIndex(selected));
    if (!_greenBuyButton->IsInteractable()) _greenBuyButton->label->text.clear();  // that was the last one
}

void PackageBoxController::Init() {
    PackageSystemManager::OnBoxesWantedEvent.Add<&PackageBoxController::OpenBoxesSequentially>(this);
}

void PackageBoxController::OpenBoxesSequentially(const PackageSystemManager::Packages& packages) {
    for (const PackageRuntimeData* package : packages) _openQueue.push_back(package->Config.Id);
    TryOpenNext();
}

void PackageBoxController::WhenAllBoxesClosed(const Callback<>& action) {
    _waiting.push_back(action);
    TryOpenNext();
}

void PackageBoxController::TryOpenNext() {
    while (!_activeBox && !_openQueue.empty()) {
        const PackageRuntimeData* package = PackageSystemManager::Instance().Find(_openQueue.front());
        _openQueue.erase(_openQueue.begin());
        if (!package || !package->IsOnOffer()) continue;  // it ended while it waited
        const auto* file = Content::Find<TemplateFile>(package->Config.PackageBoxPrefab);
        if (!file || !file->Sample().Get<PackageBoxBase>()) {
            Log::Warning("PackageBox prefab not found: ", package->Config.PackageBoxPrefab);
            continue;
        }
        _activeBox = file->Make(Object()).Get<PackageBoxBase>();
        _activeBox->Closed.Add<&PackageBoxController::OnBoxClosed>(this);
        _activeBox->SetInfo(*package);
    }
    if (_activeBox) return;
    for (const Callback<>& action : std::exchange(_waiting, {})) action();
}

void PackageBoxController::OnBoxClosed() {
    _activeBox = nullptr;
    TryOpenNext();
}
