#include "save/backend/sync/DataManager.h"
#include "platform/Device.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/backend/session/NakamaServer.h"
#include "store/Preferences.h"

constexpr double SecondsBetweenRounds = 15;
constexpr int MostAttempts = 3;

static const NakamaHttp::StorageObject* CopyOf(const StoredDocument& document, const NakamaHttp::StorageObjects& all) {
    const auto copy =
        std::ranges::find(all.Objects, document.Key(), [](const auto& object) { return object.Key.value_or(""); });
    return copy == all.Objects.end() ? nullptr : &*copy;
}

static std::string VersionOf(const NakamaHttp::StorageObject* copy) { return copy ? copy->Version.value_or("") : ""; }

void DataManager::AddDataToSystem(DocumentType type) {
    if (_isLoaded) return;
    if (GetData(*type.description)) throw std::logic_error(Text(type.description->name, " is declared twice"));
    _order.push_back(&_documents.emplace_back(type));
}

ServerBaseData* DataManager::GetData(const Description& type) const {
    for (const StoredDocument* document : _order)
        if (&document->Type() == &type) return &document->Data();
    return nullptr;
}

Routine DataManager::LoadAll(NakamaServer* nakama, Routine signIn) {
    WriteToLocal();  // a second load takes no change back
    _round.Stop();
    _isLoaded = false;
    _nakama = nakama;
    _mustRead = true;
    for (StoredDocument* document : _order) document->ReadFromLocal();
    co_await signIn;
    if (IsOnline()) {
        _round = Read();
        co_await _round;
    }
    _isLoaded = true;
    for (const StoredDocument* document : _order) document->OnLoaded();
}

void DataManager::WriteToLocal() {
    if (!_isLoaded) return;
    for (StoredDocument* document : _order) {
        if (!document->WriteChange()) continue;
        ++_changes;
        SetPending(true);
    }
}

void DataManager::Tick() {
    WriteToLocal();
    if (!_isLoaded || _round.IsRunning() || !IsOnline() || !Time::HasCome(_nextRound, Time::Real())) return;
    CheckUser();
    if (_mustRead || HasPending()) _round = Synchronise();
}

Task<bool> DataManager::SendPending() {
    while (_round.IsRunning()) co_await _round;
    if (!_isLoaded) co_return false;
    WriteToLocal();
    if (IsOnline()) CheckUser();
    if (HasPending() && IsOnline()) {
        _round = Synchronise();
        co_await _round;
    }
    co_return !HasPending();
}

void DataManager::ClearData() {
    _isLoaded = false;
    _round.Stop();
    NakamaStorage::CleanLocalData();
}

void DataManager::ClearOldDataAndWriteNewOne(const NakamaHttp::StorageObjects& newStorage) {
    ClearData();
    CheckUser();
    for (const StoredDocument* document : _order) {
        const NakamaHttp::StorageObject* copy = CopyOf(*document, newStorage);
        document->UpdateLastSeenVersion(VersionOf(copy));
        if (copy) NakamaStorage::WriteToLocal(document->Key(), copy->Value.value_or(""));
    }
    SetPending(false);
    Preferences::SetInt(StoredDocument::ReplacedKey, 1);
}

// The round

bool DataManager::IsOnline() const {
    return _nakama && _nakama->IsUserAuthenticated() && Device::network != Device::Network::None;
}

// Once the server has all that the files hold. Without a word of it they count as unsent.
static std::string SentKey() { return "NakamaCloudSent_" + NakamaLoginState::DeviceID(); }

bool DataManager::HasPending() { return !Preferences::Has(SentKey()); }

void DataManager::SetPending(bool isPending) {
    if (isPending) Preferences::Delete(SentKey());
    else Preferences::SetInt(SentKey(), 1);
}

Routine DataManager::Synchronise() {
    _nextRound = Time::Real() + SecondsBetweenRounds;
    for (int attempts = 0; attempts < MostAttempts; ++attempts) {
        if (_mustRead) co_await Read();
        if (_mustRead || !HasPending()) co_return;
        co_await Write();
        if (!_mustRead) co_return;
    }
}

Routine DataManager::Read() {
    CheckUser();
    const std::string user = _nakama->UserId();
    std::vector<std::string_view> keys;
    for (const StoredDocument* document : _order) keys.push_back(document->Key());
    NakamaHttp::StorageObjects found;
    try {
        found = co_await NakamaStorage::ReadFromCloud(_nakama->Client(), keys);
    } catch (const std::exception&) {
        co_return;  // which it has logged
    }
    if (_nakama->UserId() == user) _mustRead = !Reconcile(found);
}

// Another device may have merged this one's account into its own. Its player has chosen which progress goes on: that of
// the server, which refuses a write with the former account's versions until its copies have been read.
void DataManager::CheckUser() {
    const std::string key = "NakamaLastSeenUser_" + NakamaLoginState::DeviceID(), before = Preferences::GetText(key);
    Preferences::SetText(key, _nakama->UserId());
    if (before.empty() || before == _nakama->UserId()) return;
    const bool isNew = _nakama->Client().Session->Created;  // the one before was deleted, and this has nothing yet
    for (const StoredDocument* document : _order)
        isNew ? document->UpdateLastSeenVersion("") : document->MarkAsStandIn();
    SetPending(true);
    _mustRead = true;
}

bool DataManager::Pair::IsSeen() const { return document->LastSeenVersion() == VersionOf(object); }

bool DataManager::Reconcile(const NakamaHttp::StorageObjects& found) {
    WriteToLocal();  // what was earned during the read counts, too
    for (const NakamaHttp::StorageObject& object : found.Objects)
        if (std::ranges::find(_order, object.Key.value_or(""), &StoredDocument::Key) == _order.end())
            NakamaLog::LogError("Object key not present in m_LoadingDatas after reading from cloud : ",
                                object.Key.value_or(""));

    std::vector<Pair> pairs;
    for (StoredDocument* document : _order) pairs.push_back({document, CopyOf(*document, found)});
    // An answer that lacks what was there tells nothing. If that is really gone, the server refuses the next write.
    if (std::ranges::any_of(pairs, [](const Pair& pair) { return !pair.object && !pair.IsSeen(); })) return true;
    for (const auto& [document, object, copy] : pairs)
        if (!object && !document->ReplacesSent()) document->UpdateLastSeenVersion("");  // new to the account
    if (std::ranges::all_of(pairs, &Pair::IsSeen)) return true;

    for (Pair& pair : pairs) {
        if (!pair.object) continue;
        if (!pair.IsSeen()) NakamaStorage::LogInfo("Version mismatch: ", pair.document->Key());
        pair.copy = pair.document->CreateFromRawData(pair.object->Value.value_or(""));
        if (pair.copy.trouble.empty()) continue;
        NakamaLog::LogError(pair.copy.trouble);
        return false;  // a newer version of the game may have written it, and it is the better one
    }
    Choose(std::move(pairs));
    return true;
}

// The first document that isn't as far as its other decides. Of equal sets this device's goes on, if it is unsent.
bool DataManager::IsOursFurther(const std::vector<Pair>& pairs) {
    for (const auto& [document, object, copy] : pairs) {
        const int order = document->IsStandIn() ? 0 : document->Data().CompareTo(copy.data.get());
        if (order != 0) return order > 0;
    }
    return HasPending();
}

void DataManager::Choose(std::vector<Pair> pairs) {
    const bool isOursFurther = IsOursFurther(pairs);
    bool isAnyKept = false, isAnyReplaced = false;
    for (auto& [document, object, copy] : pairs) {
        const bool isKept = !object || (isOursFurther && !document->IsStandIn());
        isAnyKept |= isKept;
        isAnyReplaced |= !isKept;
        if (!isKept) document->ReplaceWith(std::move(copy.data));
        if (object) document->UpdateLastSeenVersion(VersionOf(object));
    }
    SetPending(isAnyKept);
    if (isAnyReplaced && _isLoaded) OnDataReplaced.Raise();
}

Routine DataManager::Write() {
    const int changes = _changes;
    NakamaHttp::WriteStorageObjectsRequest request;
    for (StoredDocument* document : _order) {
        document->KeepSpare();  // never older than the server's copy, even if no answer comes
        NakamaStorage::LogInfo("Writing to Cloud: ", document->Key());
        request.Objects.push_back({NakamaStorage::CollectionName, std::string(document->Key()), document->ServerForm(),
                                   document->LastSeenVersion()});
    }
    NakamaHttp::StorageObjectAcks reply;
    try {
        reply = co_await _nakama->Client().WriteStorageObjectsAsync(std::move(request));
    } catch (const std::exception& failure) {
        const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&failure);
        if (!refusal || refusal->GrpcStatusCode != Nakama::GrpcStatusCode::INVALID_ARGUMENT)
            co_return NakamaLog::LogError("Failed to write. ", failure.what());
        _mustRead = true;  // another device has written
        for (const StoredDocument* document : _order) document->ForgetLastSeenVersion();
        co_return;
    }
    for (const StoredDocument* document : _order) {
        const auto ack =
            std::ranges::find(reply.Acks, NakamaHttp::String(document->Key()), &NakamaHttp::StorageObjectAck::Key);
        if (ack == reply.Acks.end() || ack->Version.value_or("").empty())
            co_return NakamaLog::LogError("Failed to write object, no acks received for : ", document->Key());
        document->UpdateLastSeenVersion(*ack->Version);
        NakamaStorage::LogInfo("Saved to Cloud: ", document->Key());
    }
    if (_changes == changes) SetPending(false);
}
