#include "save/backend/sync/StoredDocument.h"
#include "save/backend/NakamaLog.h"

constexpr size_t MostLoggedCharacters = 500;

StoredDocument::Copy StoredDocument::CreateFromRawData(std::string_view json) const {
    const Mistakes mistakes;
    Copy copy;
    const Node tree = ParseJson(json, Key());
    if (mistakes.all.empty() && tree.kind == Node::Kind::Record) {
        Reading reading{.ignoresUnknown = true};
        copy.data = _type.make();
        Type().Read(copy.data.get(), tree, reading);
        copy.data->BringIntoRange();
        copy.isWhole = mistakes.all.empty();
    }
    if (!copy.isWhole)
        NakamaLog::LogError("Data ", Key(), " json ", json.substr(0, MostLoggedCharacters), " parse error\n ",
                            mistakes.all.empty() ? "it is no object" : mistakes.all[0]);
    return copy;
}

Node StoredDocument::Tree(const ServerBaseData& data) const {
    Node tree;
    Type().Write(&data, tree, {.numbersEnums = true});
    return tree;
}

void StoredDocument::Replace(std::unique_ptr<ServerBaseData> data) {
    _data = std::move(data);
    _localForm = ToJson(Tree(*_data));
}

void StoredDocument::Init() {
    _data = _type.make();
    _data->Init();
    _data->BringIntoRange();  // defaults may come from an older version's files
    _localForm = ToJson(Tree(*_data));
}

bool StoredDocument::TakeChange() {
    if (!std::exchange(_data->_isToSave, false)) return false;
    const std::string before = std::exchange(_localForm, ToJson(Tree(*_data)));
    return _localForm != before;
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
