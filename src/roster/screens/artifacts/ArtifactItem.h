#pragma once
#include "roster/RosterEvents.h"
#include "scene/SceneObject.h"

class Label;

// An artifact's picture, name and level.
class ArtifactItemBase : public Component {
public:
    static void Describe(Description& item);
    static std::string LevelText(int level);  // "LV 3"
    // What it does at a level of the player's, as its description says it. Those for chests tell that level.
    static std::string EffectText(int id, int level);
    virtual void SetInfo(int id);

    Ref<class Image> icon;

protected:
    Ref<Label> nameText, levelText;
    int _id = 0;
};

// An artifact on the shelf, or the place of the equipped one. A tap opens its panel.
class ArtifactItem : public ArtifactItemBase {
public:
    static void Describe(Description& item);
    void SetInfo(int id) override;
    bool CheckLock() const { return _lockRoot->IsActive(); }

private:
    void OnWake() override;
    void Redraw();
    void OnClick();

    Ref<SceneObject> _equiped, _lockRoot, _levelInfo, _nullRoot;
    bool _isEquipRoot = false;
};

// In the shop: leads to what the chests' artifacts would do.
class ArtifactInShopBtn : public ArtifactItemBase {
public:
    static void Describe(Description& button);

private:
    void OnWake() override;
    void Redraw();
    void OnClick();
};
