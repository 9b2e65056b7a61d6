#include "save/backend/DataManager.h"
#include "save/backend/NakamaStorage.h"

void DataManager::LoadAll() {
    for (Document& document : _documents) {
        const std::string json = NakamaStorage::ReadFromLocal(document.type->name);
        const bool isRead = !json.empty() && ReadJson(document, json, document.type->name);
        document.data->BringIntoRange();
        if (isRead) continue;
        if (json.empty()) document.data->Init();
        else NakamaStorage::SetAside(document.type->name);  // what could be read of it is written anew
        document.data->Save();
    }
    _isLoaded = true;
    for (Document& document : _documents) document.data->OnLoaded();
    Tick();  // defaults may come from preferences that are gone with this frame
}

void DataManager::Tick() {
    if (!_isLoaded) return;
    for (Document& document : _documents)  // what can't be written is tried again
        if (document.data->_isToSave)
            document.data->_isToSave = !NakamaStorage::WriteToLocal(
                document.type->name, WriteJson(document, JsonForm::Compact, {.numbersEnums = true}));
}
