#include "rewards/ui/UIChestCardRarityPanel.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

void UIChestCardRarityItem::Describe(Description& row) {
    row.Required<&UIChestCardRarityItem::_raritySkin, &UIChestCardRarityItem::_rarityNameText,
                 &UIChestCardRarityItem::_rarityChanceText, &UIChestCardRarityItem::_sObject>();
}

void UIChestCardRarityItem::Setup(RarityType rarity, float chance) {
    const std::string name = ToNode(rarity).text;
    _raritySkin->Wear(name);
    _rarityNameText->text = Translated(Text("Lobby.UnitTab.Rarity.", name));
    _rarityChanceText->text = Formatted("{0:0.##}%", {RoundHalfEven(chance * 100) / 100});
    _sObject->SetActive(rarity == RarityType::Mythic);
}

void UIChestCardRarityPanel::Describe(Description& panel) {
    panel.Required<&UIChestCardRarityPanel::_popup, &UIChestCardRarityPanel::_rarityItemList>();
}

void UIChestCardRarityPanel::Show(const RarityChanceData& data) {
    float sum = 0;
    for (const RarityChanceInfo& info : data.chanceInfos) sum += static_cast<float>(info.value);
    _popup->Show();
    _rarityItemList->Show<UIChestCardRarityItem>(
        data.chanceInfos, [sum](UIChestCardRarityItem& row, const RarityChanceInfo& info) {
            row.Setup(info.rarityType, sum > 0 ? static_cast<float>(info.value) / sum * 100 : 0);
        });
}

void UIChestCardRarityPanel::Hide() { _popup->Hide(); }
