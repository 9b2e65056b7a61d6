#pragma once
#include "rewards/screens/chests/ChestScreen.h"

class ChestBoxData;
struct ShopOrder;
struct ShopRewardInfo;

// Opens a chest of the shop, and offers the same one again.
class ChestBoxRewardPanelUI : public ChestScreen {
public:
    static void Describe(Description& panel);
    static ChestBoxRewardPanelUI* Instance() { return _instance; }
    void Show(ChestBoxData& chestBoxData, const std::vector<ShopRewardInfo>& rewards);

    // False a moment after the player has closed it, but not when he opens another chest from it.
    static inline Event<bool> OnShowEvent;

private:
    void OnWake() override;
    void OnLeave() override;
    void OfferAnother(ChestBoxData& chestBoxData);
    void OnChestBoxButtonClick(const ShopOrder& order);

    Ref<class ChestBoxShopButton> _chestBoxButton;
    Ref<SceneObject> _cover;  // the next chest is on its way, and the shop takes no tap that is meant for it
    static inline Ref<ChestBoxRewardPanelUI> _instance;
};
