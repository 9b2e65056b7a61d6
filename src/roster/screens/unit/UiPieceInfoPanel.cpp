#include "roster/screens/unit/UiPieceInfoPanel.h"
#include "battle/GameManager.h"
#include "battle/PlacementSystem.h"
#include "battle/board/BallConfig.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "combat/HittableTarget.h"
#include "roster/screens/unit/UnitSheet.h"
#include "roster/screens/unit/UnitShows.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"
#include "units/BounceShape.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/UnitDPS.h"
#include "units/data/TierData.h"
#include "units/data/UnitData.h"

static std::string DpsText(float dps) {
    return Translated("Piece.Dps", {dps > 0 ? FormatNumber(dps, "0.##") : std::string("--")});
}

static std::string PercentOf(float share) { return FormatNumber(share * 100, "0"); }

void UiPieceInfoPanel::Describe(Description& panel) {
    using Self = UiPieceInfoPanel;
    panel.Required<&Self::_popup, &Self::_sheet, &Self::_preview, &Self::_levelButton, &Self::_previewTile,
                   &Self::_previewIcon, &Self::_previewTails, &Self::_mergeLevelText, &Self::_levelButtonText,
                   &Self::_dpsText, &Self::_matchUpText, &Self::_offerBox, &Self::_lockButton, &Self::_offerText,
                   &Self::inGameUnLockMessage, &Self::inGameLockMessage>();
    panel.Fields<&Self::_tailReach, &Self::_weaknessColour, &Self::_resistColour>();
    panel.Operations<&Self::OnLevelButtonClick, &Self::OnLockButtonClick, &Self::OnHidden>();
}

void UiPieceInfoPanel::ShowPanel(PlacableItem& item, UIOptionItem* option) {
    auto* unit = item.Get<UnitCommon>();
    const auto* bouncer = item.Get<BounceShape>();
    const bool hasSheet = unit ? !unit->UnitData->IsSpecial() : bouncer != nullptr;
    if (!hasSheet) return;

    _pause.Begin();
    _popup->Show();
    _preview->SetActive(unit);
    _levelButton->SetActive(unit);
    if (unit) SetupUnitCommon(*unit);
    else SetupBounceShape(item, *bouncer);
    SetupUIOptionItem(option, unit);
}

void UiPieceInfoPanel::SetupUnitCommon(UnitCommon& unit) {
    _currentUnit = unit;
    _showMergeLevel = unit.MergeLevel();
    _mergeLevelText->text = Translated("Piece.MergeLevel", {_showMergeLevel});
    _sheet->Show(*unit.UnitData);
    _previewIcon->sprite = unit.UnitData->Icon;

    const auto [isShown, isWeakness] = unit.SetupResistWeaknessIcon();
    _matchUpText->Object().SetActive(isShown);
    _matchUpText->colour = isWeakness ? _weaknessColour : _resistColour;
    _matchUpText->text = isWeakness ? Translated("Piece.Weakness", {PercentOf(HittableTarget::WeaknessFactor - 1)})
                                    : Translated("Piece.Resist", {PercentOf(1 - HittableTarget::ResistantShare)});
    UpdateUnitCommonInfo();
}

void UiPieceInfoPanel::UpdateUnitCommonInfo() {
    const TierData& tiers = *_currentUnit->tierData;
    _previewTile->sprite = tiers.TierPlates.at(static_cast<size_t>(_showMergeLevel) - 1);
    UpdateTails(_showMergeLevel);
    _mergeLevelText->colour = tiers.ColourOf(_showMergeLevel);
    _levelButtonText->text = Translated("Piece.Preview", {NextMergeLevel()});
    _sheet->Row(StatType::Strength).SetValue(FormatNumber(_currentUnit->UnitBase->GetDamage(_showMergeLevel), "0.##"));
    _dpsText->text = DpsText(_currentUnit->UnitDPS->GetDpsByMergeLevel(_showMergeLevel));
}

int UiPieceInfoPanel::NextMergeLevel() const {
    return _showMergeLevel % static_cast<int>(_currentUnit->tierData->TierColors.size()) + 1;
}

void UiPieceInfoPanel::UpdateTails(int mergeLevel) {
    const std::vector<Direction> grown = _currentUnit->GetTailDirections();
    for (int direction = 0; const Ref<Image>& tail : _previewTails) {
        SceneObject& object = tail->Object();
        object.SetActive(std::ranges::count(grown, static_cast<Direction>(direction++)) > 0);
        tail->sprite = _currentUnit->tierData->TierTails.at(static_cast<size_t>(mergeLevel) - 1);
        Tweens::KillAll(object);
        object.position = {_tailReach / 2, 0};
        Tween::MoveLocal(object, {_tailReach, 0}, 0.25f).After(0.3f).Along(OutBack).InRealTime();
    }
}

void UiPieceInfoPanel::OnLevelButtonClick() {
    _showMergeLevel = NextMergeLevel();
    UpdateUnitCommonInfo();
    UnitShows::Punch(*_preview, 0.15f, 0.25f);
}

void UiPieceInfoPanel::SetupBounceShape(const PlacableItem& item, const BounceShape& bouncer) {
    _sheet->ShowOther(Translated(Text("Piece.Bouncer.", Printed(item.ReferenceDirection))));
    const SpriteRenderer& look = *bouncer.VisualSprite();
    _sheet->icon->sprite = look.sprite;
    _sheet->icon->colour = look.colour;
    _sheet->icon->Object().rotation = look.Object().WorldRotation();

    const int level = item.MergableItem->Level();
    _mergeLevelText->text = Translated("Piece.MergeLevel", {level});
    _mergeLevelText->colour = item.MergableItem->tierData->ColourOf(level);
    _matchUpText->Object().SetActive(false);
    _dpsText->text = DpsText(0);
    _sheet->Row(StatType::BallCoins)
        .SetMessage(static_cast<float>(bouncer.BouncerFillCount()), static_cast<float>(bouncer.CoinCount()));
    _sheet->Row(StatType::BallTrigger).SetMessage(BallConfig::Instance().GetFillValue(level));
    _sheet->Row(StatType::BallSpeed).SetMessage(BallConfig::Instance().GetSpeedMultiplier(level - 1));
}

void UiPieceInfoPanel::SetupUIOptionItem(UIOptionItem* option, bool isTower) {
    _option = option;
    _offerBox->SetActive(option && (option->IsLocked() || option->IsLockedRvAvailable()));
    if (!_offerBox->IsActive()) return;
    _lockButton->SetActive(!option->IsLocked());
    constexpr std::string_view place = "*name*";
    std::string& text = _offerText->text;
    text = Translated(option->IsLocked() ? inGameUnLockMessage : inGameLockMessage);
    if (const size_t at = text.find(place); at != std::string::npos)
        text.replace(at, place.size(), isTower ? Translated("Piece.Tower") : Translated("Piece.Bouncer"));
}

void UiPieceInfoPanel::OnLockButtonClick() {
    const auto closeIfKept = [this](bool isSuccess) {
        if (isSuccess) _popup->Hide();
    };
    _option->OnLockButtonClick({this, closeIfKept});
}

void UIGameplay::Describe(Description& gameplay) { gameplay.Required<&UIGameplay::_panel>(); }

void UIGameplay::OnStart() { PlacementSystem::Instance()->OnTapPlacableItemEvent.Add<&UIGameplay::OnTap>(this); }

static UIOptionItem* OfferOf(const PlacableItem& item) {
    for (const Ref<UIOptionItem>& slot : UIOptionPanel::Instance()->Object().GetAllInChildren<UIOptionItem>())
        if (slot->PlacableItem() == &item) return slot;
    return nullptr;
}

void UIGameplay::OnTap(PlacableItem& item) {
    const GameState state = GameManager::Instance()->GameState();
    if (state == GameState::Shop) _panel->ShowPanel(item, OfferOf(item));
    else if (state == GameState::Gameplay) _panel->ShowPanel(item, nullptr);
}
