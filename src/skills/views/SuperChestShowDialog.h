#pragma once
#include "skills/views/SkillFace.h"
#include "toolkit/Singletons.h"

// Shows what a super chest has granted. The chest drops on the field, flies to the middle while the battle stands
// still, gathers its colours, throws out a tile for each skill, and lists them when the player asks. Real time.
class SuperChestShowDialog : public SingletonNonpersistent<SuperChestShowDialog> {
public:
    static void Describe(Description& dialog);
    void SpawnSuperChest(int id);
    void ShowSkillInfo();
    void Hide();
    bool IsOpen() const { return _chestId != 0; }
    bool HoldsBattle() const { return _holdsBattle; }

private:
    struct ChestPictures {
        static void Describe(Description& pictures);
        Ref<Sprite> shut, open;
    };

    void OnStart() override;
    void Init();
    void Drop();
    Routine Arrive();
    void ShowOpenAnimation();
    void OnMoment(std::string moment);
    void OnStar();
    void RaiseLight();
    void OnColorChange();
    void ShowCardItem();

    Ref<class CanvasGroup> canvasGroup;
    Ref<SceneObject> background, chestRoot, skillRoot, VFXObject;
    Ref<class Image> cardBg;             // the light behind the chest
    std::vector<Colour> _cardBgColours;  // one for each step that a chest may climb
    Ref<class Animator> skeleton;
    Ref<Image> _shutImage, _openImage;
    std::map<std::string, ChestPictures> _chestPictures;  // by the name of the chest's animation
    Ref<class Rows> _tiles, _rows;
    Ref<SceneObject> showSkillbtn, _closeButton;
    float spownPositionXMin = 0, spownPositionXMax = 0, spownPositionYMin = 0, spownPositionYMax = 0;
    Ref<class Signal> _chestShowSFX, _chestOpenBlueSFX, _chestOpenPurpleSFX, _chestOpenGoldSFX, _chestOpenSFX;
    Ref<class ParticleEffect> _glowFx, _glowFx2;

    int _chestId = 0;
    std::string _animationName;
    std::vector<SkillLook> _skills;
    int _colorIndex = -1, _starIndex = 0;
    bool _holdsBattle = false;
    Routine _arrival;
};
