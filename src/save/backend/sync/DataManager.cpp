#include "save/backend/sync/DataManager.h"
#include "platform/Device.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/backend/session/NakamaServer.h"
#include "store/Preferences.h"

constexpr double SecondsBetweenWrites = 15, SecondsBetweenLooks = 120;
constexpr double LongestWaitAtStart = 4;  // seconds; then the game opens, and takes the server's answer when it comes
constexpr int MostAttempts = 3;
constexpr size_t MostUnansweredCharacters = 400;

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
    for (StoredDocument* document : _order) document->ReadFromLocal();
    _round = FirstRound(std::move(signIn));
    if (_round.IsRunning())
        co_await Until([this, end = Time::Real() + LongestWaitAtStart] {
            return !_round.IsRunning() || Time::HasCome(end, Time::Real());
        });
    _isLoaded = true;
    for (const StoredDocument* document : _order) document->OnLoaded();
}

void DataManager::WriteToLocal() const {
    if (!_isLoaded) return;
    for (StoredDocument* document : _order) document->WriteChange();
}

void DataManager::Tick() {
    WriteToLocal();
    if (!_isLoaded || _round.IsRunning() || !IsOnline()) return;
    if (Time::HasCome(_lastRound + SecondsBetweenRounds(), Time::Real())) _round = Synchronise();
}

Task<bool> DataManager::SendPending() {
    while (_round.IsRunning()) co_await _round;
    if (!_isLoaded) co_return false;
    WriteToLocal();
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
        if (!copy) continue;
        NakamaStorage::WriteToLocal(document->Key(), copy->Value.value_or(""));
        document->UpdateLastSeenVersion(VersionOf(copy));
        document->SetPending(false);
    }
}

// The round

// A write whose answer is lost may still have arrived. Such a set is our own, and no other device's.
static std::string UnansweredKey() { return "NakamaUnansweredWrites_" + NakamaLoginState::DeviceID(); }

bool DataManager::IsOnline() const {
    return _nakama && _nakama->IsUserAuthenticated() && Device::network != Device::Network::None;
}

bool DataManager::HasPending() const { return std::ranges::any_of(_order, &StoredDocument::IsPending); }

double DataManager::SecondsBetweenRounds() const {
    if (_failures == 0 && !HasPending()) return SecondsBetweenLooks;
    return std::min(std::ldexp(SecondsBetweenWrites, _failures), SecondsBetweenLooks);
}

Routine DataManager::FirstRound(Routine signIn) {
    co_await signIn;
    if (IsOnline()) co_await Synchronise();
}

Routine DataManager::Synchronise() {
    _lastRound = Time::Real();
    try {
        for (int attempts = 1; !co_await Exchange(); ++attempts)
            if (attempts == MostAttempts) throw std::runtime_error("The server refuses the versions just read.");
        _failures = 0;
    } catch (const std::exception& failure) {
        const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&failure);
        // Every session runs out some day, and the next one is being fetched.
        if (refusal && refusal->IsUnAuthenticated()) NakamaLog::LogWarning("Failed to synchronise. ", failure.what());
        else if (_failures++ == 0) NakamaLog::LogError("Failed to synchronise. ", failure.what());
    }
}

// Answers whether all is settled: the server refuses everything when another device has written since the look.
Task<bool> DataManager::Exchange() {
    CheckUser();
    const std::string user = _nakama->UserId();
    std::vector<std::string_view> keys;
    for (const StoredDocument* document : _order) keys.push_back(document->Key());
    const NakamaHttp::StorageObjects found = co_await NakamaStorage::ReadFromCloud(_nakama->Client(), keys);
    if (_nakama->UserId() != user) co_return false;
    Reconcile(found);
    co_return co_await WritePending();
}

// Another device may have merged this one's account into its own. Its player has chosen which progress goes on.
void DataManager::CheckUser() const {
    const std::string key = "NakamaLastSeenUser_" + NakamaLoginState::DeviceID(), before = Preferences::GetText(key);
    Preferences::SetText(key, _nakama->UserId());
    if (before.empty() || before == _nakama->UserId()) return;
    for (const StoredDocument* document : _order) document->ForgetLastSeenVersion();
}

// Throws when the copy can't be read whole. A newer version of the game may have written it, and it is the better one.
static StoredDocument::Copy ReadWhole(const StoredDocument& document, const NakamaHttp::StorageObject* object) {
    if (!object) return {};
    StoredDocument::Copy copy = document.CreateFromRawData(object->Value.value_or(""));
    if (!copy.trouble.empty()) throw std::runtime_error(copy.trouble);
    return copy;
}

bool DataManager::Pair::IsSeen() const { return document->LastSeenVersion() == VersionOf(object); }

void DataManager::Reconcile(const NakamaHttp::StorageObjects& found) {
    for (StoredDocument* document : _order) document->WriteChange();  // what was earned during the look counts, too
    std::vector<Pair> pairs;
    for (StoredDocument* document : _order) pairs.push_back({document, CopyOf(*document, found)});
    if (std::ranges::all_of(pairs, &Pair::IsSeen)) return;
    for (const NakamaHttp::StorageObject& object : found.Objects)
        if (std::ranges::find(_order, object.Key.value_or(""), &StoredDocument::Key) == _order.end())
            NakamaLog::LogError("Object key not present after reading from cloud : ", object.Key.value_or(""));

    for (Pair& pair : pairs) pair.copy = ReadWhole(*pair.document, pair.object);
    const bool isOursNewer = IsOursNewer(pairs);
    bool isAnyReplaced = false;
    for (auto& [document, object, copy] : pairs) {
        const bool differs = !object || document->DigestOf(*copy.data) != document->DigestOf(document->Data());
        const bool keepsOurs = !object || (isOursNewer && document->LastSeenVersion());
        document->SetPending(differs && keepsOurs);
        if (differs && !keepsOurs) document->ReplaceWith(std::move(copy));
        isAnyReplaced |= differs && !keepsOurs;
        document->UpdateLastSeenVersion(VersionOf(object));
    }
    if (isAnyReplaced && _isLoaded) OnDataReplaced.Raise();
}

// The server's set goes on if another device has written it, unless this one is further on in the campaign.
bool DataManager::IsOursNewer(const std::vector<Pair>& pairs) {
    bool hasOtherWritten = false;
    uint64_t digest = 0;
    for (const auto& [document, object, copy] : pairs) {
        if (document->Data().CompareTo(copy.data.get()) > 0) return true;
        hasOtherWritten |= document->LastSeenVersion().value_or(VersionOf(object)) != VersionOf(object);
        if (object) digest += document->DigestOf(*copy.data);
    }
    const bool isOurOwnWrite = Preferences::GetText(UnansweredKey()).find(Text(digest, ",")) != std::string::npos;
    return !hasOtherWritten || isOurOwnWrite;
}

Task<bool> DataManager::WritePending() {
    std::vector<std::pair<StoredDocument*, std::string>> sent;
    NakamaHttp::WriteStorageObjectsRequest request;
    uint64_t digest = 0;
    for (StoredDocument* document : _order) {
        digest += document->DigestOf(document->Data());
        if (!document->IsPending()) continue;
        sent.emplace_back(document, document->LocalForm());
        request.Objects.push_back({NakamaStorage::CollectionName, std::string(document->Key()), document->ServerForm(),
                                   document->LastSeenVersion()});
    }
    if (sent.empty()) co_return true;
    std::string unanswered = Preferences::GetText(UnansweredKey());
    if (unanswered.size() > MostUnansweredCharacters) unanswered.erase(0, unanswered.find(',') + 1);
    Preferences::SetText(UnansweredKey(), Text(unanswered, digest, ","));

    NakamaHttp::StorageObjectAcks reply;
    try {
        reply = co_await _nakama->Client().WriteStorageObjectsAsync(std::move(request));
    } catch (const Nakama::ApiResponseException& refusal) {
        if (refusal.GrpcStatusCode == Nakama::GrpcStatusCode::INVALID_ARGUMENT) co_return false;
        throw;
    }
    for (const auto& [document, form] : sent) {
        const auto ack =
            std::ranges::find(reply.Acks, NakamaHttp::String(document->Key()), &NakamaHttp::StorageObjectAck::Key);
        if (ack == reply.Acks.end() || ack->Version.value_or("").empty())
            throw std::runtime_error(Text("no acks received for : ", document->Key()));
        document->UpdateLastSeenVersion(*ack->Version);
        document->SetPending(document->LocalForm() != form);
    }
    Preferences::Delete(UnansweredKey());
    NakamaStorage::LogInfo("Saved to Cloud: ", sent.size());
    co_return true;
}
