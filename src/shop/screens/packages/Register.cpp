#include "assets/Content.h"
#include "shop/screens/packages/PackageBoxes.h"
#include "shop/screens/packages/PackagePanel.h"

void RegisterShopPackages() {
    Content::Register<PackageBoxBase>();
    Content::Register<PackageBoxController>();
    Content::Register<PackageBundleBox>();
    Content::Register<PackageItemBase>();
    Content::Register<PackageMainItem>();
    Content::Register<PackageMainItemController>();
    Content::Register<PackagePanel>();
}
