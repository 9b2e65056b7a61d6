#pragma once
#include "scene/SceneObject.h"

namespace SkillChoiceSystem {
class SkillConfig;
}
class Image;
class Label;
class Sprite;

// One ability on a unit's sheet. If it brings a skill card into the run, a tap on its tile tells about that card.
class UIUnitSkillTreeInfo : public Component {
public:
    static void Describe(Description& row);
    void Init(int unlockLevel, const std::string& description, bool isLocked, int skillId);

private:
    void ToggleDetail();

    Ref<SkillChoiceSystem::SkillConfig> _skillConfig;
    std::vector<Ref<Sprite>> _attributeBgSprites;  // by the skill's rarity; then without a skill; then locked
    Ref<Sprite> _plainIcon;                        // without a skill
    Ref<Image> _tile, _icon;
    Ref<class Button> _cardButton;
    Ref<Label> _description, _unlockedLevel, _lockedLevel, _skillText;
    Ref<SceneObject> _lockRoot, _unlockRoot, _skillRoot;
};
