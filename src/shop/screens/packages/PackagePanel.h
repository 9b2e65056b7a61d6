#pragma once
#include "shop/screens/packages/PackageView.h"

// A package's button at the side of the lobby.
class PackageMainItem : public PackageView {
public:
    static void Describe(Description& item);
    void SetInfo(const PackageRuntimeData& package) override;

private:
    void OnWake() override;
    void OpenBox();

    Ref<Button> _packageButton;
    Ref<Image> _packageIcon, _packageIconBg;
    Ref<SceneObject> _uiParticle;
};

// Fills the lobby's buttons for packages with the most important ones.
class PackageMainItemController : public Component {
public:
    static void Describe(Description& controller);

private:
    void OnWake() override;
    void OnEnable() override { UpdateInfo(); }
    void UpdateInfo();

    std::vector<Ref<PackageMainItem>> _packageMainItems;
};

// A package's entry in the shop. Its button opens the box.
class PackageItemBase : public PackageOffer {
public:
    static void Describe(Description& item);
    void SetInfo(const PackageRuntimeData& package) override;

private:
    void OnBuyClick() override;

    Ref<Image> _nameBg, _backgroundImage;
    Ref<Label> _purchaseLimit;
};

// The shop's page of packages: those with resources first, then all others.
class PackagePanel : public Component {
public:
    static void Describe(Description& panel);

private:
    void OnWake() override;
    void OnEnable() override { RefreshView(); }
    void OnDisable() override { ClearItems(); }  // an entry's countdown would end the package that comes up after it
    void RefreshView();
    void RemovePackageItem(const struct PackageExpiredOrPurchasedEvent& event);
    void UpdateTitlesAndEmptyState();
    void ClearItems();
    void CreatePackageItem(const PackageRuntimeData& package, SceneObject& root);

    Ref<SceneObject> _noPackageObject, _resourceTitle, _resourceRoot, _otherTitle, _otherRoot;
};
