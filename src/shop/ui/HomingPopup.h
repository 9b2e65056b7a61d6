#pragma once
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// Closes the Popup of its object by letting its panel jump into the button that opens it again. Real time.
class HomingPopup : public Component {
public:
    static void Describe(Description& popup);
    void Show();
    void Hide(SceneObject* home, const Callback<>& onHidden = {});  // without a home on the screen it just fades

private:
    void OnHidden();
    void OnWake() override;

    Ref<SceneObject> _dim;
    Vector _restingPlace;  // of the panel
    Callback<> _onHidden;
};
