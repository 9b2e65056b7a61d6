#pragma once
#include "scene/WiredEvent.h"

class Toggle;

// A row of tabs of which one is selected and shows its page. A locked one can't be tapped.
// Its toggles need no group: "Tabs": {"tabs": [{"toggle": "@Daily", "page": "@DailyPage", "lock": "@Daily/Lock"}]}.
class Tabs : public Component {
public:
    static void Describe(Description& tabs);

    void Select(int index);  // also a locked one
    int Selected() const { return _selected; }
    void SetLocked(int index, bool isLocked);

    WiredEvent<int> OnSelectEvent;

private:
    struct Tab {
        static void Describe(Description& tab);
        Ref<Toggle> toggle;
        Ref<SceneObject> page, lock;  // both may be missing
        bool isLocked = false;
    };
    void OnWake() override;
    void OnTap(int index);
    void Show();

    std::vector<Tab> _tabs;
    int _selected = 0;
};
