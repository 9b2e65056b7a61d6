#include "core/SceneLoader.h"
#include "BundleKey.h"
#include "animation/Animator.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/PathUtil.h"
#include "core/bundles/AssetBundleManager.h"
#include "toolkit/GlobalLoader.h"
#include "toolkit/Texts.h"
#include "toolkit/motion/Swings.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

constexpr int SceneStep = 10;
constexpr float ShortWait = 0.1f;  // real seconds

void SceneLoader::Describe(Description& loader) {
    using Self = SceneLoader;
    loader.Required<&Self::_canvas, &Self::_loadingCanvasGroup>();
    loader.Fields<&Self::_progressBar, &Self::_userIdText, &Self::_loadingText, &Self::_loadingProgressText,
                  &Self::_tipText, &Self::_wheel, &Self::_loadingMessages, &Self::_tips, &Self::_firstLoadPictures,
                  &Self::_cloudRoot, &Self::_gameplaySceneKey, &Self::_lobbySceneKey, &Self::_offlineSceneKey,
                  &Self::_sceneDatabase, &Self::_stepTimeoutSeconds>();
}

void SceneLoader::OnWake() {
    _instance = this;
    _loadingCanvasGroup->alpha = 1;
}
void SceneLoader::OnDestroy() {
    if (_instance == this) _instance = nullptr;
}

float SceneLoader::GetStepTimeoutSeconds() const {
    return _stepTimeoutSeconds <= 0 ? 25 : std::min(_stepTimeoutSeconds, 45.f);
}

void SceneLoader::ShowUserId(std::string_view userId) {
    if (_userIdText) _userIdText->text = userId.empty() ? "" : Translated("Settings.UserId", {userId});
}

static void PrepareStart() {
    GlobalLoader::LoadGlobalPrefab();
    if (!GlobalLoader::globalPrefabInstance) throw std::runtime_error("what all scenes share is missing or damaged");
    if (AssetBundleManager::bringsTables) AssetBundleManager::Instance().Init("assetpack/vc", BundleKey);
}

void SceneLoader::Initialize(Callback<> onComplete) {
    if (onComplete && !_hasInitialized) {
        try {
            PrepareStart();
        } catch (const std::exception& error) {
            return ShowStepFailure(error.what());
        }
        _hasInitialized = true;
    }
    LoadScene(MasterConfig::CurrentPosition().ChapterIndex <= 0 ? GameplayKey() : LobbyKey(), std::move(onComplete));
}

void SceneLoader::LoadScene(UniqueKey& sceneKey, Callback<> onComplete, bool unloadPreviousScenes) {
    _loadRoutine.Stop();
    ++_load;
    _loadRoutine = Load(sceneKey, std::move(onComplete), unloadPreviousScenes);
}

Routine SceneLoader::Load(Ref<UniqueKey> target, Callback<> onComplete, bool unloadsPrevious) {
    try {
        co_await RunSteps(target, onComplete, unloadsPrevious);
    } catch (const std::exception& error) {
        ++_load;
        ShowStepFailure(error.what());
    }
}

static std::string_view NormalizeSceneReference(std::string_view reference) {
    reference.remove_prefix(std::min(reference.find_first_not_of(" \t"), reference.size()));
    return reference.substr(0, reference.find_last_not_of(" \t") + 1);
}

Routine SceneLoader::RunSteps(Ref<UniqueKey> target, Callback<> onComplete, bool unloadsPrevious) {
    _step = 0;
    co_await RealSeconds(ShortWait);
    SetProgressBarValue(0, 0);
    co_await NextFrame();

    ShowTransition();
    if (onComplete) co_await StartServices();
    _step = SceneStep;
    Log::Info("[SceneLoader] Step 10 started: unload previous scenes and load target scene.");
    co_await RealSeconds(ShortWait);

    if (unloadsPrevious) co_await UnloadScenes();
    Log::Info("[SceneLoader] Step 10: scene unload complete.");
    SetProgressBarValue(0.7f, SceneStep);
    co_await RealSeconds(ShortWait);

    const std::string name(NormalizeSceneReference(_sceneDatabase.GetValue(*target.Get())));
    Log::Info("[SceneLoader] Step 10: target scene resolved to '", name, "'.");
    if (!name.empty()) co_await OpenScene(name);
    ConfigManager::DropFormer();
    SetProgressBarValue(1, SceneStep);
    co_await NextFrame();
    HideTransition(onComplete);
}

Routine SceneLoader::StartServices() {
    _step = 1;
    SetProgressBarValue(0.05f, 1);
    co_await NextFrame();
    if (AssetBundleManager::bringsTables) co_await PreloadBundles();

    _step = 2;
    SetProgressBarValue(0.1f, 2);
    co_await NextFrame();
    ConfigManager::LoadAll();
    SetProgressBarValue(0.15f, 3);
    co_await RealSeconds(ShortWait);

    for (const StartStep& step : startSteps) {
        _step = step.number;
        step.action();
        SetProgressBarValue(step.progress, step.message);
        co_await NextFrame();
    }
}

// Those that the tables lie in.
static std::vector<std::string> GetPreloadBundles() {
    std::vector<std::string> names = AssetBundleManager::Instance().GetAllBundleNames();
    std::erase_if(names, [](const std::string& name) { return name.find("config") == std::string::npos; });
    return names;
}

// They stay loaded for as long as the game runs.
Routine SceneLoader::PreloadBundles() {
    for (const std::string& name : GetPreloadBundles()) {
        const LoadAssetBundleOperation loading = AssetBundleManager::Instance().LoadAssetBundleAsync(name, true);
        co_await WaitFor(loading, name, "preloading bundle");
        if (!*loading.Answer()) throw std::runtime_error(Text("the bundle '", name, "' can't be opened"));
    }
}

Routine SceneLoader::UnloadScenes() {
    for (const auto& [key, name] : _sceneDatabase.Entries())
        while (Scene* scene = Scenes::Find(name)) co_await WaitFor(Scenes::Unload(scene), "UnloadScene:" + name);
}

Routine SceneLoader::OpenScene(std::string name) {
    Log::Info("[SceneLoader] Step 10: loading scene '", name, "'.");
    const Task<Ref<Scene>> loading = Scenes::Load(name);
    CloseWhenLate(loading, _load);
    co_await WaitFor(loading, "LoadScene:" + name);
    Log::Info("[SceneLoader] Step 10: scene '", name, "' loaded.");
    Scenes::SetActive(*loading.Answer()->Get());
    Log::Info("[SceneLoader] Step 10: active scene switched to '", Scenes::Active()->Name(), "'.");
}

// Loading goes on by itself when nobody waits for it any more.
Routine SceneLoader::CloseWhenLate(Task<Ref<Scene>> loading, int load) {
    while (loading.IsRunning()) co_await NextFrame();
    if (loading.HasFailed()) co_return void(loading.Error());  // whoever waits for it says so
    if (load != _load && loading.Answer()) Scenes::Unload(*loading.Answer());
}

template <class T>
Routine SceneLoader::WaitFor(Task<T> work, std::string stage, std::string doing) {
    constexpr float secondsBetweenLines = 10;
    const float most = GetStepTimeoutSeconds();
    const double start = Time::Real();
    for (double nextLine = start + secondsBetweenLines; work.IsRunning(); co_await NextFrame()) {
        const double spent = Time::Real() - start;
        if (spent >= most)
            throw std::runtime_error(Formatted("Timeout while {0} '{1}' after {2:0.##}s.", {doing, stage, most}));
        if (Time::Real() < nextLine) continue;
        Log::Warning(Formatted("[SceneLoader] Waiting stage '{0}'... {1:0.##}s", {stage, spent}));
        nextLine += secondsBetweenLines;
    }
    co_await work;  // for its error
}

static std::string TranslationOrKey(const std::string& key) {
    const std::string translation = StudioHelper::GetTranslation(key);
    return translation.empty() ? key : translation;
}

void SceneLoader::ShowTransition() {
    Tweens::CompleteAll(*_loadingCanvasGroup);
    _canvas->isVisible = true;
    _loadingCanvasGroup->isInteractable = _loadingCanvasGroup->blocksInput = true;
    Tween::To<&CanvasGroup::alpha>(*_loadingCanvasGroup, 1, 0.4f);
    _shownMessage = -1;
    if (_wheel) _wheel->SetEnabled(true);
    if (_tipText && !_tips.empty())
        _tipText->text = TranslationOrKey(_tips[static_cast<size_t>(Random::Below(static_cast<int>(_tips.size())))]);
    if (std::exchange(_isFirstLoad, false)) return;
    for (SceneObject& picture : Living(_firstLoadPictures)) picture.SetActive(false);
    if (!_cloudRoot) return;
    _cloudRoot->Object().SetActive(true);
    _cloudRoot->Play("Loading");
}

constexpr float FadeOutSeconds = 0.7f;

float SceneLoader::GetCloudAnimationLength(std::string_view clip) const {
    return _cloudRoot->ClipLength(clip, FadeOutSeconds);
}

void SceneLoader::HideTransition(Callback<> onHidden) {
    const bool hasClouds = _cloudRoot && _cloudRoot->Object().IsActive();
    Sequence hiding(*_loadingCanvasGroup);
    if (hasClouds)
        hiding.Wait(GetCloudAnimationLength("Loading"))
            .Call(this, [this] { _cloudRoot->Play("Loading out"); })
            .Wait(GetCloudAnimationLength("Loading out"));
    else hiding.Wait(0.3f).Append(Tween::To<&CanvasGroup::alpha>(*_loadingCanvasGroup, 0, FadeOutSeconds));
    hiding.Play().InRealTime().Then(this, [this, onHidden] {
        if (_cloudRoot) _cloudRoot->Object().SetActive(false);
        _loadingCanvasGroup->alpha = 0;
        _loadingCanvasGroup->isInteractable = _loadingCanvasGroup->blocksInput = false;
        onHidden();
        _canvas->isVisible = false;
    });
}

void SceneLoader::SetProgressBarValue(float value, int message) {
    value = std::clamp(value, 0.f, 1.f);
    if (_progressBar) _progressBar->Set(value);
    if (_loadingText && std::exchange(_shownMessage, message) != message)
        _loadingText->text = GetLoadingMessage(message);
    if (_loadingProgressText) _loadingProgressText->text = Text(RoundHalfEven(value * 100), "%");
}

std::string SceneLoader::GetLoadingMessage(int index) const {
    if (_loadingMessages.empty()) return "Loading";
    const int last = static_cast<int>(_loadingMessages.size()) - 1;
    const std::string& key = _loadingMessages[static_cast<size_t>(std::clamp(index, 0, last))];
    return key.empty() ? "Loading" : TranslationOrKey(key);
}

void SceneLoader::ShowStepFailure(std::string_view error) {
    const std::string message = GetLoadingMessage(_step);
    if (_loadingText) _loadingText->text = Translated("Loading.Failed", {message});
    if (_wheel) _wheel->SetEnabled(false);
    Log::Error("[SceneLoader] Loading failed at step ", _step, ": ", message, "\n", error);
}

bool SceneLoader::IsOutOfTheWay() const {
    const bool hasClouds = _cloudRoot && _cloudRoot->Object().IsActive();
    return _load > 0 && !IsLoading() && _loadingCanvasGroup->alpha == 0 && !hasClouds;
}

Scene* SceneLoader::ResolveLoadedScene(std::string_view reference) {
    reference = NormalizeSceneReference(reference);
    if (reference.empty()) return nullptr;
    if (Scene* exact = Scenes::Find(reference)) return exact;
    const auto baseOf = [](std::string_view path) {
        const std::string_view file = PathUtil::GetFileName(path);
        return LowerCase(std::string(file.substr(0, file.rfind('.'))));
    };
    const std::string base = baseOf(reference), whole = LowerCase(std::string(reference));
    for (Scene* scene : Scenes::All()) {
        const std::string name = LowerCase(scene->Name());
        if (name == whole || (!base.empty() && (name == base || baseOf(scene->Path()) == base))) return scene;
    }
    return nullptr;
}
