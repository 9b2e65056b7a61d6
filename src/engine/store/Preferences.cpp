#include "store/Preferences.h"
#include "store/DataFolder.h"

namespace {
struct PreferenceValues {
    static void Describe(Description& values) {
        values.Fields<&PreferenceValues::integers, &PreferenceValues::floats, &PreferenceValues::texts>();
    }
    void Delete(const std::string& key) {
        integers.erase(key);
        floats.erase(key);
        texts.erase(key);
    }

    std::map<std::string, int> integers;
    std::map<std::string, float> floats;
    std::map<std::string, std::string> texts;
};

constexpr const char* PreferencesFile = "preferences.json";
PreferenceValues preferences;
int preferencesOpening = -1;  // of the data folder that they were read from
bool hasChanged = false;
}

static PreferenceValues& StoredPreferences() {
    if (std::exchange(preferencesOpening, DataFolder::Openings()) != DataFolder::Openings()) {
        preferences = DataFolder::ReadJson<PreferenceValues>(PreferencesFile);
        hasChanged = false;
    }
    return preferences;
}

static void NoteChange() {
    hasChanged = true;
    DataFolder::OnCommit.Remove<&Preferences::Flush>();
    DataFolder::OnCommit.Add<&Preferences::Flush>();
    DataFolder::CommitSoon();
}

template <class T>
static T ValueOr(const std::map<std::string, T>& values, std::string_view key, T otherwise) {
    const auto found = values.find(std::string(key));
    return found == values.end() ? otherwise : found->second;
}

template <class T>
static void SetPreference(std::map<std::string, T> PreferenceValues::* kind, std::string_view key, T value) {
    const auto known = (StoredPreferences().*kind).find(std::string(key));
    if (known != (StoredPreferences().*kind).end() && known->second == value) return;
    PreferenceValues& values = StoredPreferences();
    values.Delete(std::string(key));
    (values.*kind)[std::string(key)] = std::move(value);
    NoteChange();
}

bool Preferences::Has(std::string_view key) {
    const std::string name(key);
    return StoredPreferences().integers.contains(name) || StoredPreferences().floats.contains(name) ||
           StoredPreferences().texts.contains(name);
}
int Preferences::GetInt(std::string_view key, int otherwise) {
    return ValueOr(StoredPreferences().integers, key, otherwise);
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
    return ValueOr(StoredPreferences().floats, key, otherwise);
}
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    return ValueOr(StoredPreferences().texts, key, std::string(otherwise));
}
void Preferences::SetInt(std::string_view key, int value) { SetPreference(&PreferenceValues::integers, key, value); }
void Preferences::SetFloat(std::string_view key, float value) { SetPreference(&PreferenceValues::floats, key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) {
    SetPreference(&PreferenceValues::texts, key, std::string(value));
}
void Preferences::Delete(std::string_view key) {
    if (!Has(key)) return;
    StoredPreferences().Delete(std::string(key));
    NoteChange();
}
int Preferences::TakeInt(std::string_view key, int otherwise) {
    const int value = GetInt(key, otherwise);
    Delete(key);
    return value;
}

void Preferences::DeleteAll() {
    StoredPreferences() = {};
    NoteChange();
}
void Preferences::Flush() {
    if (StoredPreferences(); std::exchange(hasChanged, false))
        DataFolder::Save(PreferencesFile, WriteJson(preferences));
}

using Secrets = std::map<std::string, std::string>;
constexpr const char* SecretsFile = "credentials.json";

static Secrets& StoredSecrets() {
    static Secrets secrets;
    static int opening = -1;
    if (std::exchange(opening, DataFolder::Openings()) != DataFolder::Openings())
        secrets = DataFolder::ReadJson<Secrets>(SecretsFile);
    return secrets;
}

static void WriteSecrets() { DataFolder::Save(SecretsFile, WriteJson(StoredSecrets())); }

std::string Credentials::Get(std::string_view key) { return ValueOr(StoredSecrets(), key, std::string()); }
void Credentials::Set(std::string_view key, std::string_view value) {
    if (std::exchange(StoredSecrets()[std::string(key)], value) != value) WriteSecrets();
}
void Credentials::Delete(std::string_view key) {
    if (StoredSecrets().erase(std::string(key)) > 0) WriteSecrets();
}
