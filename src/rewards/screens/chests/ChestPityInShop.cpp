#include "rewards/screens/chests/ChestPityInShop.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/RewardEvents.h"
#include "rewards/ui/UIChestCardRarityPanel.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudChestPity.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Countdown.h"
#include "ui/Widgets.h"

void ChestPityInShop::Describe(Description& section) {
    using Section = ChestPityInShop;
    section.Required<&Section::_root, &Section::_pityInfoText, &Section::open1Text, &Section::open10Text,
                     &Section::_progress, &Section::_timeLeftText, &Section::_openBtn, &Section::_openTenBtn>();
    section.Fields<&Section::_boughtSignal>();
    section.Operations<&Section::OnOpenButtonClick, &Section::OnOpenTenButtonClick, &Section::OnTipButtonClick,
                       &Section::UpdateInfo>();
}

void ChestPityInShop::OnWake() { EventDispatcher::Of<ChestPityOpenEvent>().Add<&ChestPityInShop::UpdateInfo>(this); }

void ChestPityInShop::UpdateInfo() {
    _root->SetActive(IsOpen());
    if (!IsOpen()) return;
    _timeLeftText->RunFor(NakamaManager::GetData<CloudChestPity>().GetTimeLeft());  // first: it may reset the count
    _pityInfoText->text = Translated("ChestPity.BoxDescription", {ChestPity::CardsOfOneDraw(), ChestPity::DrawsLeft()});
    const int counted = ChestPity::DrawsCounted();
    _progress->Set(static_cast<float>(counted) / static_cast<float>(counted + ChestPity::DrawsLeft()));
    open1Text->text = Translated("ChestPity_Open", {1});
    open10Text->text = Translated("ChestPity_Open", {10});
    _openBtn->ShowPrice(ChestPity::Currency(), ChestPity::Config().Price);
    _openTenBtn->ShowPrice(ChestPity::Currency(), ChestPity::Config(ChestPity::Purchase::Ten).Price);
}

void ChestPityInShop::Buy(ChestPity::Purchase purchase) {
    if (ChestPity::Buy(purchase)) Emit(_boughtSignal);
}

void ChestPityInShop::OnTipButtonClick() {
    const ChestpoolConfig* row = ConfigManager::FindRow<ChestpoolConfigTable>(ChestPity::Config().PoolId);
    if (row) UIChestCardRarityPanel::Instance()->Show(row->Pool);
}
