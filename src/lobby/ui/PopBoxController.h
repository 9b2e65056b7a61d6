#pragma once
#include "core/Singletons.h"

// Opens popup boxes from their templates, each time a new one, as dialogs of the scene that is open. A box closes and
// destroys itself: one that starts from widgets/PopBox does so when its Popup is hidden.
//     PopBoxController::Instance().OpenBox<NewbieSevenDayBox>("UI/NewbieSevenDay/NewbieSevenDayBox")
class PopBoxController : public MonoSingleton<PopBoxController> {
public:
    SceneObject* OpenBox(std::string_view boxResourcePath);  // none when there is no such template
    template <class T> T* OpenBox(std::string_view boxResourcePath) {
        SceneObject* box = OpenBox(boxResourcePath);
        return box ? box->GetInChildren<T>(false) : nullptr;
    }
    SceneObject& BoxSpawnPoint();

private:
    Ref<SceneObject> _boxSpawnPoint;
};

// The top of a box: it goes for good when it has been hidden.
class PopBox : public Component {
    void OnWake() override;
    void Close() { Destroy(Object()); }
};
