#pragma once
#include "assets/Content.h"
#include "scene/WiredEvent.h"

// A number that designers keep, show and combine without code. Its file's name is its name.
class PersistentFloat : public Asset {
public:
    static void Describe(Description& number);
    float Value() const { return _value; }
    void SetValue(float value);  // within its limits; tells, also when nothing changed
    float GetDefaultValue() const { return _defaultValue; }
    void ResetData() { SetValue(_defaultValue); }
    void AssignValueToDefaultValue() { _defaultValue = _value; }
    void InvokeModifiedData() { ModifiedData.Raise(); }

    Event<> ModifiedData;

private:
    float _value = 0, _defaultValue = 0;
    std::optional<float> _maxLimit, _minLimit;  // the lower one wins
};

// Keeps some of them in the save store: half a second after the last change, or when it is destroyed before that.
class PersistentFloatDatabase : public Component {
public:
    static void Describe(Description& database);
    void LoadDatabase();
    void SaveDatabase();
    void ResetData();
    void DeleteSaveData();

private:
    void OnWake() override;
    void OnStart() override;
    void OnDisable() override { SaveChanges(); }
    void OnDestroy() override { SaveChanges(); }
    void OnModifiedData();
    void SaveChanges();

    std::string _databaseName;  // its key in the store
    bool _resetOnAwake = false;
    std::vector<Ref<PersistentFloat>> _persistentFloats;
    Ref<class Timer> _saveAntispamTimer;
    bool _hasChanges = false;  // that are not saved yet
};
