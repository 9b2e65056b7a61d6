#pragma once
#include "skills/views/SkillFace.h"

// The skills that this run has taken, as small tiles: in the pause menu, below an offer, and at the battle's foot.
class SkillInfoInSetting : public Component {
public:
    static void Describe(Description& list);
    void UpdateShow();

    Event<const SkillLook&> OnSkillTapEvent;

private:
    void OnStart() override;
    void OnTap(size_t place);

    Ref<class Rows> SkillItemRoot;
    Ref<SceneObject> _shownWhenEmpty, _shownWhenFilled;
    size_t _mostTiles = 0;     // the last ones; 0: all
    bool _followsRun = false;  // it keeps up by itself
    size_t _wiredTiles = 0;
};
