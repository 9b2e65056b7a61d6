#pragma once

// Lets the light that runs over its object begin anew.
class UIEffectRefresher : public Component {
public:
    static void Describe(Description& refresher);
    void Refresh();
    static void RefreshAllIn(const SceneObject& screen);  // once what they lie on has come to rest

private:
    void OnDisable() override { SetEffect(true); }  // in the middle of it
    void SetEffect(bool isEnabled);
    Routine Restart();
};

// One value that runs up to its top and begins anew, for everything that shall move in step.
class ShaderTime : public Component {
public:
    static void Describe(Description& time);
    static float Value() { return _value; }
    void ResetTimer();  // to 0, when it is near its top

private:
    void OnStart() override { Loop(); }
    void Loop();
    static inline float _value = 0;
    float _speed = 1, _max = 60;  // a second
};
