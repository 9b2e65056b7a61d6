#pragma once
#include "base/Description.h"
#include "save/backend/ServerBaseData.h"

// One of the game's documents as the backend holds it: its present instance, and the texts that it becomes.
class StoredDocument {
public:
    // A fresh instance with what could be read of a text.
    struct Copy {
        std::unique_ptr<ServerBaseData> data;  // none: the text is no JSON object
        bool isWhole = false;
    };

    explicit StoredDocument(DocumentType type) : _type(type), _data(type.make()) {}
    const Description& Type() const { return *_type.description; }
    // Of its file, and on the server: the name of its class, without any namespace.
    std::string_view Key() const { return Type().name.substr(Type().name.rfind(':') + 1); }
    ServerBaseData& Data() const { return *_data; }

    Copy CreateFromRawData(std::string_view json) const;  // logs what is wrong with it
    void Replace(std::unique_ptr<ServerBaseData> data);   // counts as no change: the caller sees to its file
    void Init();                                          // from its defaults
    void OnLoaded() const { _data->OnLoaded(); }
    bool TakeChange();  // whether it was saved since, and its local form differs now

    const std::string& LocalForm() const { return _localForm; }  // as of the last Replace, Init or TakeChange
    std::string ServerForm() const;  // without the members that are empty, and would be so in a fresh instance

    bool wasAskedFor = false;  // the server has answered a read of it since the start
    // Real time. It was read again after a refused write, and nothing has been sent since.
    std::optional<double> readAgainAt;

private:
    Node Tree(const ServerBaseData& data) const;

    DocumentType _type;
    std::unique_ptr<ServerBaseData> _data;
    std::string _localForm;
};

using StoredDocuments = std::vector<StoredDocument*>;
