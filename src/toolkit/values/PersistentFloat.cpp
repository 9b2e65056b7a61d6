#include "toolkit/values/PersistentFloat.h"
#include "store/SaveStore.h"
#include "toolkit/Timer.h"

void PersistentFloat::Describe(Description& number) {
    number.Fields<&PersistentFloat::_value, &PersistentFloat::_defaultValue, &PersistentFloat::_maxLimit,
                  &PersistentFloat::_minLimit>();
}

void PersistentFloat::SetValue(float value) {
    _value = value;
    if (_maxLimit) _value = std::min(_value, *_maxLimit);
    if (_minLimit) _value = std::max(_value, *_minLimit);
    ModifiedData.Raise();
}

void PersistentFloatDatabase::Describe(Description& database) {
    database.Fields<&PersistentFloatDatabase::_databaseName, &PersistentFloatDatabase::_resetOnAwake,
                    &PersistentFloatDatabase::_persistentFloats>();
    database.Operations<&PersistentFloatDatabase::SaveDatabase, &PersistentFloatDatabase::ResetData,
                        &PersistentFloatDatabase::DeleteSaveData>();
}

void PersistentFloatDatabase::OnWake() {
    _saveAntispamTimer = Timer::CreateNew(Object(), 0.5f);
    _saveAntispamTimer->Finished.Add<&PersistentFloatDatabase::SaveDatabase>(this);
    for (PersistentFloat& number : Living(_persistentFloats))
        number.ModifiedData.Add<&PersistentFloatDatabase::OnModifiedData>(this);
    LoadDatabase();
    if (_resetOnAwake) ResetData();
}

void PersistentFloatDatabase::OnStart() {
    // Whatever shows them refreshes.
    for (PersistentFloat& number : Living(_persistentFloats)) number.InvokeModifiedData();
}

void PersistentFloatDatabase::OnModifiedData() {
    _hasChanges = true;
    _saveAntispamTimer->StartTimerRealtime();
}

void PersistentFloatDatabase::SaveChanges() {
    if (_hasChanges) SaveDatabase();
}

void PersistentFloatDatabase::LoadDatabase() {
    if (!SaveStore::Exists(_databaseName)) return ResetData();
    const auto saved = SaveStore::Load<std::map<std::string, float>>(_databaseName);
    for (PersistentFloat& number : Living(_persistentFloats))
        if (const auto found = saved.find(std::string(number.FileName())); found != saved.end())
            number.SetValue(found->second);
}

void PersistentFloatDatabase::SaveDatabase() {
    std::map<std::string, float> values;
    for (const PersistentFloat& number : Living(_persistentFloats))
        values[std::string(number.FileName())] = number.Value();
    SaveStore::Save(_databaseName, values);
    _hasChanges = false;
}

void PersistentFloatDatabase::ResetData() {
    for (PersistentFloat& number : Living(_persistentFloats)) number.ResetData();
}

void PersistentFloatDatabase::DeleteSaveData() { SaveStore::Delete(_databaseName); }
