#pragma once
#include "scene/SceneObject.h"

class Rectangle;
struct ExpOrbBoxData;

// One of the day's boxes on the meadow: it fills, hops when it is full, and opens at a touch.
class ExpOrbLobbyItem : public Component {
public:
    static void Describe(Description& item);
    void SetInfo(const ExpOrbBoxData& box);
    void UpdateStage();
    bool CanClaimReward() const;
    Rectangle& GetClickTargetRect() const;
    void OnClick();

    // The box has these orbs already, but it only shows them as they arrive.
    void Expect(int orbs);
    void Receive();

private:
    void OnEnable() override { UpdateStage(); }
    const ExpOrbBoxData* Box() const;  // none when it has no row in the table
    void UpdateNeedExpText();
    void PlayState(std::string_view state);

    Ref<class Image> boxIcon;
    Ref<class Button> clickBtn;
    Ref<class Bar> _fill;
    Ref<class Label> needExpText;
    Ref<class Animator> animator;
    int _index = -1;    // in the day's row
    int _expected = 0;  // orbs on their way
};
