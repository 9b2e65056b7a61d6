#pragma once
#include "scene/SceneObject.h"

enum class SortingType { None, Rarity, Level, Strength, Trigger };

// Orders the armory's storage, unlocked units first. Its button steps through the orders; the last one is remembered.
class UiDeckSortingManager : public Component {
public:
    static void Describe(Description& sorting);
    void InIt();  // puts the cards into that order again

private:
    void OnClickSort();

    std::vector<SortingType> _sortingTypes{SortingType::Rarity, SortingType::Strength, SortingType::Level,
                                           SortingType::Trigger};
    Ref<SceneObject> _storageHolder;
    Ref<class Label> _label;
};
