#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"

class Image;
class Sprite;

// The figure of a chest or a box: it drops in, waits, jumps and bursts open. All look-alikes share one animation.
class ChestBoxStore : public Component {
public:
    static void Describe(Description& figure);

    void Wear(Sprite* shut, Sprite* open);
    void Wear(int look);  // one of its own, from 1
    void Tint(Colour light);
    void Play(std::string_view state, std::string_view otherwise = {});  // the second when it lacks the first
    void OpenChest(bool isFirst, Callback<> openCallback);               // the first time it takes longer
    void CloseChest() { Play("wait"); }
    void Sparkle();

    void OnChestOpen();  // the moment at which its animation lifts the lid

private:
    struct Look {
        static void Describe(Description& look);
        Ref<Sprite> shut, open;
        Colour light;
    };

    Ref<class Animator> anim;
    Ref<Image> _shut, _open, _light;
    std::vector<Look> _looks;
    std::vector<Ref<class ParticleEffect>> _openVFX;
    Ref<Signal> chestOpenAudio, popAudio;
    Callback<> OnChestOpenAction;
};
