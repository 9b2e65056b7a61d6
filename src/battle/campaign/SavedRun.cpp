#include "battle/campaign/SavedRun.h"
#include "store/SaveStore.h"

bool SavedRun::Exists() { return SaveStore::Exists(BoardKey) && SaveStore::Exists(SessionKey); }

void SavedRun::Delete() {
    for (const char* key : {BoardKey, SessionKey, OffersKey, RerollsKey}) SaveStore::Delete(key);
}
