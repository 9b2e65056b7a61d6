#pragma once
#include "lobby/ui/TabEventManager.h"
#include "toolkit/Singletons.h"

class ArtifactItem;

// The artifacts' tab: the equipped one, the shelf with all of them, and the button that researches.
class ArtifactSystemDialog : public SingletonNonpersistent<ArtifactSystemDialog> {
public:
    static void Describe(Description& page);
    class Rectangle* FindUnlockArtifact() const;  // the first on the shelf that the player owns, or none

    Ref<class Button> levelUpButton;

private:
    void OnStart() override;
    void BuildList();
    void OnTabSelected(TabType tab);
    void Refresh();
    void OnClickLevelUp();
    void OnClickTip();

    Ref<SceneObject> alertTracker;  // on the lobby's tab
    Ref<class PriceButton> _levelUpCost;
    Ref<ArtifactItem> _equipItem;
    Ref<class Rows> _artifactItems;
    float _clickPause = 5;  // real seconds from one research to the next

    bool _canClick = true, _isTabActive = false;
};
