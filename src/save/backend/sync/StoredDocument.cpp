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

Node StoredDocument::Tree(const ServerBaseData& data) const {
    Node tree;
    Type().Write(&data, tree, {.numbersEnums = true});
    return tree;
}

void StoredDocument::ReadFromLocal() {
    const std::string json = NakamaStorage::ReadFromLocal(Key());
    Copy copy = json.empty() ? Copy{} : CreateFromRawData(json);
    if (!copy.trouble.empty()) {
        NakamaLog::LogError(copy.trouble);
        NakamaStorage::SetAside(Key());
    }
    const bool isWhole = copy.data && copy.trouble.empty(), isNew = !copy.data;
    _data = isNew ? _type.make() : std::move(copy.data);  // what could be read of it goes on
    if (isNew) {
        _data->Init();
        _data->BringIntoRange();  // defaults may come from an older version's files
    }
    _localForm = ToJson(Tree(*_data));
    if (isWhole) return;
    NakamaStorage::WriteToLocal(Key(), _localForm);
    ForgetLastSeenVersion();
}

void StoredDocument::WriteChange() {
    if (!std::exchange(_data->_isToSave, false)) return;
    const std::string before = std::exchange(_localForm, ToJson(Tree(*_data)));
    if (_localForm == before) return;
    NakamaStorage::WriteToLocal(Key(), _localForm);
    SetPending(true);
}

void StoredDocument::ReplaceWith(Copy copy) {
    _data = std::move(copy.data);
    _localForm = ToJson(Tree(*_data));
    NakamaStorage::WriteToLocal(Key(), _localForm);
    SetPending(false);
}

static bool IsEmpty(const Node& member) {
    if (member.kind == Node::Kind::Literal) return member.text == "0" || member.text == "false";
    return member.text.empty() && member.items.empty();
}

std::string StoredDocument::ServerForm() const {
    const Node fresh = Tree(*_type.make());
    Node tree = Tree(*_data);
    std::erase_if(tree.items, [&](const Node& member) { return IsEmpty(member) && IsEmpty(*fresh.Find(member.name)); });
    return ToJson(tree);
}

static uint64_t HashOf(const Node& node) {
    constexpr uint64_t Basis = 14695981039346656037u, Prime = 1099511628211u;
    uint64_t hash = Basis;
    for (const Node& item : node.items) hash = (node.kind == Node::Kind::List ? hash * Prime : hash) + HashOf(item);
    for (const std::string& text : {node.name, node.text}) {
        for (const char next : text) hash = (hash ^ static_cast<unsigned char>(next)) * Prime;
        hash = (hash ^ hash >> 29) * Prime;
    }
    return hash;
}

uint64_t StoredDocument::DigestOf(const ServerBaseData& data) const { return HashOf(Tree(data)); }

static std::string KeyOf(std::string_view prefix, const StoredDocument& document) {
    return Text(prefix, document.Key(), "_", NakamaLoginState::DeviceID());
}
static std::string VersionKey(const StoredDocument& document) {
    return KeyOf("NakamaLastSeenCloudVersions_", document);
}
static std::string PendingKey(const StoredDocument& document) { return KeyOf("NakamaCloudPending_", document); }

std::optional<std::string> StoredDocument::LastSeenVersion() const {
    if (!Preferences::Has(VersionKey(*this))) return std::nullopt;
    return Preferences::GetText(VersionKey(*this));
}

void StoredDocument::UpdateLastSeenVersion(std::string_view version) const {
    Preferences::SetText(VersionKey(*this), version);
}

void StoredDocument::ForgetLastSeenVersion() const { Preferences::Delete(VersionKey(*this)); }
bool StoredDocument::IsPending() const { return Preferences::Has(PendingKey(*this)) || !LastSeenVersion(); }

void StoredDocument::SetPending(bool isPending) const {
    if (isPending) Preferences::SetInt(PendingKey(*this), 1);
    else Preferences::Delete(PendingKey(*this));
}
