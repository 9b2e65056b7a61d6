#pragma once
#include "config/RewardCells.h"
#include "toolkit/Signal.h"

class Label;
class RewardCard;

// One reward out of a box, with its name. A unit's card also tells how close the player is to that unit's next level.
class BoxRewardItem : public Component {
public:
    static void Describe(Description& item);

    // The player has it already. Either it turns up in its row, or it jumps to its place from another one within its
    // parent and counts up from how things stood before.
    void Show(const RewardItemBase& reward, int placeInRow, bool isNew = false);
    void PopAnimation(const RewardItemBase& reward, Vector from, bool isNew = false);
    Colour Light() const;  // of its rarity

    Ref<RewardCard> card;

private:
    void OnWake() override;
    void Setup(const RewardItemBase& reward, bool showAdd, bool isNew);
    void SetUnitInfo(const class UnitData& unit, bool showAdd);
    void ShowCount(int count);

    Ref<Label> _nameText, unitLevelText, unitCardCountText;
    Ref<SceneObject> unitRoot, unitAlert;
    Ref<class Bar> unitCardProgress;
    Ref<Signal> unitCardAdd;
    float _popScale = 1.2f;   // of its own, on its way to its place
    bool _addsCards = false;  // "+ 3" on a unit's card, not "x3"; at its cap "MAX", not how many wait

    Vector _place, _scale;  // at rest
    int _before = 0, _after = 0;
    int _need = 0;  // cards for the unit's next level; 0 at the highest
};
