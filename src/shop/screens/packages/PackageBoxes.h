#pragma once
#include "core/Singletons.h"
#include "shop/PackageSystemManager.h"
#include "shop/screens/packages/PackageView.h"
#include "toolkit/Callback.h"

// The popup in which a package is taken. It closes by itself when the package ends. Boxes for defeats, resources and
// units differ in their templates only.
class PackageBoxBase : public PackageOffer {
public:
    void SetInfo(const PackageRuntimeData& package) override;
    void Hide();

    Event<> Closed;

protected:
    void OnWake() override;

private:
    void OnBuyClick() override;
    void OnPackageChange();
    void Close();
};

// The box of a bundle: all of it, or small packages that are taken one by one. The cards show the chosen one of these.
class PackageBundleBox : public PackageBoxBase {
public:
    static void Describe(Description& box);
    void SetInfo(const PackageRuntimeData& package) override;

private:
    void OnWake() override;
    const PackageBlundleConfig& SmallPackage(int index) const;
    void SelectSmallPackageIndex(int index);
    bool IsSmallPackagePurchased(int index) const;
    int FindNextAvailableIndex(int first) const;  // from that one on, in a circle; that one when all are taken
    void OnClickBuySmall();

    Ref<class Tabs> _toggles;
    std::vector<Ref<SceneObject>> _toggleObjects;
    Ref<Button> _greenBuyButton;
    std::vector<PackageBlundleConfig> _packageBlundleConfigs;  // the small ones
};

// Shows the boxes of packages one at a time, in every scene.
class PackageBoxController : public MonoSingleton<PackageBoxController> {
public:
    void OpenBox(const PackageRuntimeData& package) { OpenBoxesSequentially({&package}); }
    void OpenBoxesSequentially(const PackageSystemManager::Packages& packages);
    void WhenAllBoxesClosed(const Callback<>& action);  // at once when none is open

private:
    void Init() override;
    void TryOpenNext();
    void OnBoxClosed();

    std::vector<int> _openQueue;  // packages' ids
    Ref<PackageBoxBase> _activeBox;
    std::vector<Callback<>> _waiting;
};
