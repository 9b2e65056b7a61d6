#pragma once
#include "scene/Routine.h"

// A file full of objects that come and go together. It is a TemplateFile below "scenes/" in the content or in a loaded
// bundle, whose root becomes the parent of all its objects.
class Scene : public Component {
public:
    const std::string& Name() const { return Object().name; }
    const std::string& Path() const { return _path; }
    bool IsLoaded() const { return _isLoaded; }  // all its objects are awake; before that the scene is open, but empty

private:
    friend class Scenes;
    std::string _path;
    bool _isLoaded = false;
};

// The scenes that are open. New objects that name no parent belong to the active one: the one that was chosen, and once
// that is closed, or if nobody chose, the newest. So whatever a scene makes while it wakes is its own.
class Scenes {
public:
    static Task<Ref<Scene>> Load(std::string name);  // beside the others; fails when there is no such scene
    static Task<void> Unload(Ref<Scene> scene);      // destroys all that is in it
    static std::vector<Ref<Scene>> All();            // in the order in which they were opened
    static Scene* Find(std::string_view nameOrPath);
    static Scene* Active();
    static bool SetActive(Scene& scene);  // refused until it is loaded

    static SceneObject& NewObject(std::string name);  // in the active scene, or among the kept ones when none is open
    static SceneObject& Kept();                       // what is below it outlives all scenes
    static void Keep(SceneObject& object);            // moves it there
};
