#pragma once
#include "base/Dictionary.h"
#include "scene/SceneObject.h"

enum class RemoteConfigType;

// Reads the publisher's remote values as soon as they are there, and passes them on.
class RemoteSystemManager : public Component {
    void OnStart() override;
    void GetDialValuesAfterKitInit();
};

// Brings remote values into the game's settings. A bad one is logged and changes nothing.
class RemoteConfigManager : public Component {
public:
    static inline Event<> OnRemoteSetupCompleteEvent;                // once, a second after they have come
    static bool Apply(RemoteConfigType key, std::string_view json);  // answers whether it was good

private:
    void OnWake() override;
    void OnRemoteDataFetchComplete(const Dictionary<RemoteConfigType, std::string>& values);
    bool _hasValues = false;
};
