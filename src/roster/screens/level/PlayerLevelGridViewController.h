#pragma once
#include "core/ui/UIGridView.h"

// The road of all player levels, from the foot of its list upward, and how far it is shown as gone.
class PlayerLevelGridViewController : public Component, public UIGridViewController {
public:
    static void Describe(Description& road);
    void Reload();
    void ScrollToLevel(int level, float seconds = 0);
    void SetLevelProgress(int level, float ratio);

private:
    const TemplateFile& GetItemPrefab() const override { return *_itemPrefab; }
    int GetItemCount() const override;
    Routine OnItemShown(SceneObject& cell, int index) override;

    Ref<TemplateFile> _itemPrefab;
    Ref<UIGridView> _gridView;
    int _level = 1;
    float _ratio = 0;
    Tween _scrolling;
};
