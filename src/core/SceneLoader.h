#pragma once
#include "base/Mention.h"
#include "scene/Scenes.h"
#include "toolkit/Callback.h"
#include "toolkit/UniqueKey.h"

class Animator;
class Bar;
class Canvas;
class CanvasGroup;
class Label;
class RotateAlways;

// The loading screen, and the way from one of the game's scenes to another. It stands in the first scene, which stays.
// The first load of all brings up everything else as well, step by step. A step that fails stops it and says so on the
// screen.
class SceneLoader : public Component {
public:
    static void Describe(Description& loader);
    static SceneLoader* Instance() { return _instance; }

    // To the lobby, or into a battle for a new player. With something to do afterwards, all services start first.
    void Initialize(Callback<> onComplete = {});
    void LoadScene(UniqueKey& sceneKey, Callback<> onComplete = {}, bool unloadPreviousScenes = true);
    Routine UnloadScenes();  // all but the first
    bool IsLoading() const { return _loadRoutine.IsRunning(); }
    bool IsOutOfTheWay() const;  // a scene is open, and the loading screen has gone

    UniqueKey& GameplayKey() const { return *_gameplaySceneKey.Get(); }
    UniqueKey& LobbyKey() const { return *_lobbySceneKey.Get(); }
    UniqueKey& OfflineKey() const { return *_offlineSceneKey.Get(); }

    // An open scene by its name, its path or its file; neither blanks around it nor case count.
    static Scene* ResolveLoadedScene(std::string_view reference);
    void ShowUserId(std::string_view userId);
    float GetStepTimeoutSeconds() const;  // for each wait

    // What the services need before the first game scene, in this order. The game names its services here.
    struct StartStep {
        int number;  // under which a failure is shown
        void (*action)();
        float progress;  // once it is done,
        int message;     // and what is said then
    };
    static inline std::vector<StartStep> startSteps;

private:
    void OnWake() override;
    void OnDestroy() override;

    Routine Load(Ref<UniqueKey> target, Callback<> onComplete, bool unloadsPrevious);
    Routine RunSteps(Ref<UniqueKey> target, Callback<> onComplete, bool unloadsPrevious);
    Routine StartServices();
    Routine PreloadBundles();
    Routine OpenScene(std::string name);
    Routine CloseWhenLate(Task<Ref<Scene>> loading, int load);
    template <class T> Routine WaitFor(Task<T> work, std::string stage, std::string doing = "loading stage");

    void ShowTransition();
    float GetCloudAnimationLength(std::string_view clip) const;  // seconds
    void HideTransition(Callback<> onHidden);
    void SetProgressBarValue(float value, int message);
    std::string GetLoadingMessage(int index) const;
    void ShowStepFailure(std::string_view error);

    static inline Ref<SceneLoader> _instance;

    Ref<Canvas> _canvas;
    Ref<CanvasGroup> _loadingCanvasGroup;
    Ref<Bar> _progressBar;
    Ref<Label> _userIdText, _loadingText, _loadingProgressText, _tipText;
    Ref<RotateAlways> _wheel;                // turns for as long as something is to come
    std::vector<TextName> _loadingMessages;  // for each step number
    std::vector<TextName> _tips;             // of which each load shows one
    std::vector<Ref<SceneObject>> _firstLoadPictures;
    Ref<Animator> _cloudRoot;  // covers every load after the first
    Ref<UniqueKey> _gameplaySceneKey, _lobbySceneKey, _offlineSceneKey;
    UniqueKeyDictionary<std::string> _sceneDatabase;  // their names
    float _stepTimeoutSeconds = 25;

    Routine _loadRoutine;
    int _load = 0;  // counts them; what belongs to an older one comes too late
    int _step = 0, _shownMessage = -1;
    bool _isFirstLoad = true, _hasInitialized = false;
};
