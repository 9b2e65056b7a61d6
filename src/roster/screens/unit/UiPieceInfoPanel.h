#pragma once
#include "base/Mention.h"
#include "battle/TimeManager.h"

class Image;
class Label;
class PlacableItem;
class UIOptionItem;

// The sheet of a piece in a run: a tower as it stands and as merges would make it, or a bouncer. The battle rests while
// it is open. A piece on offer that is too dear can be kept for the next wave from here.
class UiPieceInfoPanel : public Component {
public:
    static void Describe(Description& panel);
    void ShowPanel(PlacableItem& item, UIOptionItem* option);  // nothing for a piece that has nothing to tell

private:
    void SetupUnitCommon(class UnitCommon& unit);
    void UpdateUnitCommonInfo();
    int NextMergeLevel() const;
    void UpdateTails(int mergeLevel);
    void OnLevelButtonClick();
    void SetupBounceShape(const PlacableItem& item, const class BounceShape& bouncer);
    void SetupUIOptionItem(UIOptionItem* option, bool isTower);
    void OnLockButtonClick();
    void OnHidden() { _pause.End(); }

    Ref<class Popup> _popup;
    Ref<class UnitSheet> _sheet;
    Ref<SceneObject> _preview, _levelButton;  // what merging makes of a tower
    Ref<Image> _previewTile, _previewIcon;
    std::vector<Ref<Image>> _previewTails;  // by direction; each points along its parent's x axis
    float _tailReach = 0;                   // pixels that they come out
    Ref<Label> _mergeLevelText, _levelButtonText, _dpsText, _matchUpText;
    Colour _weaknessColour, _resistColour;
    Ref<SceneObject> _offerBox, _lockButton;
    Ref<Label> _offerText;
    TextName inGameUnLockMessage, inGameLockMessage;  // in which "*name*" is what the piece is

    Ref<UnitCommon> _currentUnit;
    Ref<UIOptionItem> _option;
    int _showMergeLevel = 1;
    BattlePause _pause;
};

// Opens the sheet of the piece that the player taps, between the waves and in the middle of one.
class UIGameplay : public Component {
public:
    static void Describe(Description& gameplay);

private:
    void OnStart() override;
    void OnTap(PlacableItem& item);

    Ref<UiPieceInfoPanel> _panel;
};
