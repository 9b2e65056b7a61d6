#pragma once
#include "config/RewardCells.h"
#include "skills/SkillRecords.h"

class SkillDataBase;
class Sprite;

// What a player sees of one skill, whichever system it comes from.
struct SkillLook {
    static SkillLook Of(const SkillDataBase& skill);  // of the plain system, with its stacks
    static SkillLook Of(const AilableSkill& option);  // a card of the weighted system
    static std::vector<SkillLook> OfChosenSkills();   // of this run
    static std::vector<SkillLook> OfChestSkills();    // what the last super chest has granted

    Ref<Sprite> icon, smallIcon;  // a tower's skill shows the tower, and itself small
    std::string name, description;
    RarityType rarity = RarityType::None;
    int stack = 0;
    std::optional<int> maxStack;  // 0: without limit; none: it has no stacks at all
};

// One pip of a skill's stacks.
class StackUI : public Component {
public:
    static void Describe(Description& pip);
    void SetActive(bool isLit);

private:
    Ref<class Image> icon;
    Ref<Sprite> _lit, _unlit;
};

// Shows a skill on a card, a tile or a row. It has only those parts that its template wires.
class SkillFace : public Component {
public:
    static void Describe(Description& face);
    void Show(const SkillLook& look);
    const SkillLook& Look() const { return _look; }
    void UpdateStack();  // one more pip lights up

    // Entrances, on real time. Both move its root, which rests in its middle.
    void PlayerItemAnimation(float delay);            // slides in from the left
    void PlayerCardAnimation(Vector fromWorldPlace);  // is thrown from there, and flips

private:
    void SetStackCount(int currentStack, std::optional<int> count);

    Ref<SceneObject> root;
    Ref<class Skin> _skin;
    Ref<Image> iconImage, smallIconImage;
    Ref<SceneObject> smallBgImage;
    Ref<class Label> _nameText, skillDescriptionText, rarityTitleText;
    Ref<class Rows> stackUIRoot;
    Ref<SceneObject> infinityRoot;  // stands for the pips of a skill without limit
    float enterOffsetX = -80, enterScale = 0.95f;
    float durMove = 0.28f, durScale = 0.32f;  // seconds

    SkillLook _look;
};
