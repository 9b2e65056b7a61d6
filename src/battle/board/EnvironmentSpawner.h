#pragma once

enum class EnvironmentType;

struct EnvironmentInfo {
    static void Describe(Description& info);
    ::EnvironmentType EnvironmentType{};
    std::vector<Ref<TemplateFile>> Templates;  // one of them is chosen
};

// The sceneries of the battlefield.
class EnvironmentData : public Asset {
public:
    static void Describe(Description& data);
    TemplateFile* GetRandomEnvironmentOfType(EnvironmentType type) const;  // or none

    std::vector<EnvironmentInfo> EnvironmentInfoList;
};

// Dresses the battlefield as the current chapter wants it.
class EnvironmentSpawner : public Component {
public:
    static void Describe(Description& spawner);

private:
    void OnStart() override;

    Ref<EnvironmentData> _environmentData;
    Ref<SceneObject> _environmentHolder;
};
