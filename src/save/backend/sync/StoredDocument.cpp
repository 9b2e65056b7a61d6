#include "save/backend/sync/StoredDocument.h"
#include "save/backend/NakamaLog.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/backend/sync/NakamaStorage.h"
#include "store/Preferences.h"

constexpr size_t MostLoggedCharacters = 500;

StoredDocument::Copy StoredDocument::CreateFromRawData(std::string_view json) const {
    const Mistakes mistakes;
    Copy copy;
    const Node tree = ParseJson(json, Key());
    const bool isObject = mistakes.all.empty() && tree.kind == Node::Kind::Record;
    if (isObject) {
        Reading reading{.ignoresUnknown = true};
        copy.data = _type.make();
        Type().Read(copy.data.get(), tree, reading);
        copy.data->BringIntoRange();
    }
    if (!isObject || !mistakes.all.empty())
        copy.trouble = Text("Data ", Key(), " json ", json.substr(0, MostLoggedCharacters), " parse error\n ",
                            mistakes.all.empty() ? "it is no object" : mistakes.all[0]);
    return copy;
}

std::string StoredDocument::LocalForm() const {
    Node tree;
    Type().Write(_data.get(), tree, {.numbersEnums = true});
    return ToJson(tree);
}

std::string StoredDocument::ServerForm() const {
    Node tree;
    Type().Write(_data.get(), tree, {.numbersEnums = true, .leavesOutDefaults = true});
    return ToJson(tree);
}

StoredDocument::Copy StoredDocument::ReadFile(std::string_view name) const {
    const std::string json = NakamaStorage::ReadFromLocal(name);
    if (json.empty()) return {};
    Copy copy = CreateFromRawData(json);
    if (!copy.trouble.empty()) {
        NakamaLog::LogError(copy.trouble);
        NakamaStorage::SetAside(name);
    }
    return copy;
}

static std::string SpareOf(const StoredDocument& document) { return Text(document.Key(), ".spare"); }

void StoredDocument::KeepSpare() {
    if (std::exchange(_inSpare, _inFile) != _inFile) NakamaStorage::WriteToLocal(SpareOf(*this), _inFile);
}

void StoredDocument::ReadFromLocal() {
    Copy copy = ReadFile(Key());
    const bool isLost = !copy.data;
    _inSpare = NakamaStorage::ReadFromLocal(SpareOf(*this));
    if (isLost) copy = ReadFile(SpareOf(*this));
    const bool isWhole = copy.data && copy.trouble.empty();
    _data = std::move(copy.data);  // what could be read of it goes on
    if (!_data) {
        _data = _type.make();
        _data->Init();
        _data->BringIntoRange();  // defaults may come from an older version's files
    }
    _inFile = LocalForm();
    if (isWhole && !isLost) return KeepSpare();
    NakamaStorage::WriteToLocal(Key(), _inFile);
    if (isWhole) Preferences::SetInt(ReplacedKey, 1);
    else MarkAsStandIn();
    ForgetLastSeenVersion();  // the server's copy may be better than what took its place
}

bool StoredDocument::WriteChange() {
    if (!std::exchange(_data->_isToSave, false)) return false;
    const std::string before = std::exchange(_inFile, LocalForm());
    if (_inFile == before) return false;
    NakamaStorage::WriteToLocal(Key(), _inFile);
    return true;
}

void StoredDocument::ReplaceWith(std::unique_ptr<ServerBaseData> data) {
    _data = std::move(data);
    _inFile = LocalForm();
    NakamaStorage::WriteToLocal(Key(), _inFile);
    KeepSpare();
    Preferences::SetInt(ReplacedKey, 1);
}

static std::string KeyOf(std::string_view prefix, const StoredDocument& document) {
    return Text(prefix, document.Key(), "_", NakamaLoginState::DeviceID());
}
static std::string VersionKey(const StoredDocument& document) {
    return KeyOf("NakamaLastSeenCloudVersions_", document);
}
static std::string StandInKey(const StoredDocument& document) { return KeyOf("NakamaCloudStandIn_", document); }

std::string StoredDocument::LastSeenVersion() const { return Preferences::GetText(VersionKey(*this)); }

void StoredDocument::UpdateLastSeenVersion(std::string_view version) const {
    Preferences::SetText(VersionKey(*this), version);
    Preferences::Delete(StandInKey(*this));
}

void StoredDocument::ForgetLastSeenVersion() const { Preferences::Delete(VersionKey(*this)); }

bool StoredDocument::IsStandIn() const { return Preferences::Has(StandInKey(*this)); }

bool StoredDocument::ReplacesSent() const { return !Preferences::GetText(StandInKey(*this)).empty(); }

void StoredDocument::MarkAsStandIn() const {
    if (!IsStandIn()) Preferences::SetText(StandInKey(*this), LastSeenVersion());
}
