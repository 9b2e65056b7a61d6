#pragma once
#include "scene/WiredEvent.h"

// Lets two pieces of one kind and level become one of the next level.
class MergableItem : public Component {
public:
    static void Describe(Description& item);
    static constexpr int TopLevel = 5;

    int Level() const { return _level; }
    void SetLevel(int level);
    bool IsMergable() const { return _level < TopLevel; }
    bool IsMergable(const MergableItem& otherItem) const;  // with one of its kind
    void Merge(class PlacableItem& other);                 // takes the other piece in
    void LevelUp();
    void PlayDamageUpVFX();

    Ref<class TierData> tierData;
    bool CanIncreaseBallPower = false;             // a passing ball takes over its level
    Event<int, class PlacableItem&> OnMergeEvent;  // the new level, and the piece that went into this one
    WiredEvent<int> OnLevelChangeEvent;

private:
    int _level = 1;
    Ref<class PopTextInvoker> popTextInvoker;
    Ref<class Signal> _audioMerge;
    Ref<SceneObject> _mergeLight;  // effects that begin whenever it is switched on
};
