#pragma once
#include "rewards/IRewardInfo.h"
#include "toolkit/Signal.h"

class CanvasGroup;
class Image;
class Label;
struct RewardDicts;
struct ShopRewardInfo;

// A card that shows one reward of any form: its picture in the frame of its rarity, and how much of it there is.
//     RewardCard& card = RewardCard::Make(holder, reward);
// or "widgets/RewardCard" in a template, and card->Setup(reward). A smaller one is scaled, not resized.
class RewardCard : public Component {
public:
    enum class State { Open, Claimed, Locked };
    static void Describe(Description& card);

    static RewardCard& Make(SceneObject& holder);  // still to be set up
    template <class Reward> static RewardCard& Make(SceneObject& holder, const Reward& reward) {
        RewardCard& card = Make(holder);
        card.Setup(reward);
        return card;
    }
    // A card for each entry, in place of the holder's children.
    static std::vector<Ref<RewardCard>> Deal(const RewardDicts& rewards, SceneObject& holder);
    // The same of boxes that are still shut: nobody knows yet which units are in them, only how rare they are.
    static std::vector<Ref<RewardCard>> DealUndrawn(const RewardDicts& rewards, SceneObject& holder);

    void Setup(const RewardItemBase& reward);
    void Setup(const RewardInfo& reward) { SetNormalInfo(reward.ResourceType, reward.Amount); }
    void Setup(const IRewardInfo& reward);
    void Setup(const ShopRewardInfo& reward);
    void Setup(const RewardCard& other);  // looks like it
    void Setup(Sprite* icon, std::string text, RarityType rarity = RarityType::Legendary);
    void SetNormalInfo(ResourceType resourceType, int count);
    void SetUnitInfo(int unitId, int count, bool isNew = false);
    void SetCommanderInfo(int commanderId, int count);
    void SetCardRarityInfo(RarityType rarity, int count);  // of units that are still to be drawn
    void SetBoxInfo(int boxId, int count);
    void SetAmount(std::string text);
    void SetAmount(int amount) { SetAmount(Text("x", amount)); }  // in full, where a set-up shortens it
    void SetBackground(RarityType rarity);
    void SetState(State state);
    RarityType Rarity() const { return _rarity; }

    // Coming and going, on real time. A hidden card takes no place in its row; a covered one keeps it.
    void Show(int i, bool isSound);  // with a flash, the later the further back it lies in its row
    static void TurnUp(const std::vector<Ref<RewardCard>>& cards, float delay = 0, bool isSound = true);  // in turn
    void ForceShow(bool isAnimation);
    void Cover();
    void Hide();

    IRewardInfo rewardInfo;  // what it shows, as far as flights need to know: kind and amount
    Ref<Image> mainIcon, backgroundImage;
    Ref<Label> amountText;
    Ref<CanvasGroup> canvasGroup, holderCanvasGroup;  // all of it, and the body that pops
    Ref<Signal> soundSignal;

private:
    void Settle();  // whatever it was doing ends
    void ShowAfter(float seconds, bool isSound);
    void Pop();

    Ref<class Skin> _skin;
    Ref<Image> writeBackgroundImage;  // the flash
    Ref<SceneObject> SRoot;           // the shine of a mythic unit
    Ref<SceneObject> newObject, _claimedMark, _lockedMark;
    RarityType _rarity = RarityType::Legendary;
};
