#pragma once
#include "scene/SceneObject.h"

namespace Ostrel::Distribution {

// In a developer's build L goes through the languages, and O shows the longest text that each key has in any of them.
class LocalizationDebugger : public Component {
    void OnWake() override;
    void OnFrame() override;
    size_t _nextLanguage = 0;
};

}
