/*
 * Holds the sound and haptics settings and passes them to the audio manager and the device. They
 * are loaded at the start; a change goes through UpdateValue, which applies it at once but leaves
 * storing it to a call of SaveData.
 */
#include "lobby/SettingManager.h"
#include "platform/Device.h"
#include "store/SaveStore.h"
#include "toolkit/audio/AudioManager.h"

void SettingData::Describe(Description& settings) {
    settings.Fields<&SettingData::MusicValue, &SettingData::SfxValue, &SettingData::HapticValue>();
}

void SettingManager::LoadData() {
    settingData = SaveStore::Load<SettingData>(settingDataKey);
    settingData.MusicValue = std::clamp(settingData.MusicValue, 0.f, 1.f);
    settingData.SfxValue = std::clamp(settingData.SfxValue, 0.f, 1.f);
    // The first run stores the defaults, so the key exists from then on.
    if (!SaveStore::Exists(settingDataKey)) SaveData();
    Apply();
}

void SettingManager::SaveData() const { SaveStore::Save(settingDataKey, settingData); }

float SettingManager::ValueOf(SettingItemType type) const {
    switch (type) {
    case SettingItemType::MUSIC: return settingData.MusicValue;
    case SettingItemType::SFX: return settingData.SfxValue;
    case SettingItemType::HAPTIC: return settingData.HapticValue ? 1 : 0;
    default: return 0;
    }
}

void SettingManager::UpdateValue(SettingItemType type, float value) {
    // A negative value skips the changes, yet Apply still runs and raises the event.
    if (value >= 0) {
        value = std::min(value, 1.f);
        if (type == SettingItemType::SFX) settingData.SfxValue = value;
        // Setting SFX to 0.4 puts both at 0.4, while setting MUSIC to 0.4 leaves SFX as it was.
        if (type == SettingItemType::SFX || type == SettingItemType::MUSIC) settingData.MusicValue = value;
        if (type == SettingItemType::HAPTIC) settingData.HapticValue = value > 0;
    }
    Apply();
}

// A value up to 0.1 counts as off: 0.05 goes to 1, and 0.5 goes to 0.
void SettingManager::OnItemButtonClicked(SettingItemType type) { UpdateValue(type, ValueOf(type) > 0.1f ? 0 : 1); }

void SettingManager::Apply() {
    // Without an audio manager the volumes are skipped, but haptics and listeners are still
    // served.
    if (AudioManager* audio = AudioManager::Instance()) {
        audio->SetVolume(AudioGroupType::SFX, settingData.SfxValue);
        audio->SetVolume(AudioGroupType::MUSIC, settingData.MusicValue);
    }
    Device::allowsHaptics = settingData.HapticValue;
    OnChangeEvent.Raise();
}
