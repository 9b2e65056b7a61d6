#pragma once
#include "toolkit/Singletons.h"

enum class SettingItemType { NONE, MUSIC, SFX, HAPTIC };

struct SettingData {
    static void Describe(Description& settings);
    float MusicValue = 1, SfxValue = 1;  // 0 to 1
    bool HapticValue = false;
};

// How loud the game is and whether it can be felt, on this device.
class SettingManager : public Utilities::Singleton<SettingManager> {
public:
    static constexpr const char* settingDataKey = "setting_data";

    void LoadData();
    void SaveData() const;
    float ValueOf(SettingItemType type) const;  // haptics are 0 or 1
    // The sounds' value is the music's too, but not the other way round. One below 0 changes nothing.
    void UpdateValue(SettingItemType type, float value);
    void OnItemButtonClicked(SettingItemType type);  // off, or fully on

    Event<> OnChangeEvent;

private:
    void OnStart() override { LoadData(); }
    void Apply();

    SettingData settingData;
};
