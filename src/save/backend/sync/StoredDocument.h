#pragma once
#include "save/backend/ServerBaseData.h"

// One of the game's documents as the backend holds it: its present instance, its file, and what this device knows of
// the server's copy.
class StoredDocument {
public:
    // A fresh instance with what could be read of a text.
    struct Copy {
        std::unique_ptr<ServerBaseData> data;  // none: the text is no JSON object
        std::string trouble;                   // empty: it was read whole
    };

    explicit StoredDocument(DocumentType type) : _type(type), _data(type.make()) {}
    const Description& Type() const { return *_type.description; }
    // Of its file, and on the server: the name of its class, without any namespace.
    std::string_view Key() const { return Type().name.substr(Type().name.rfind(':') + 1); }
    ServerBaseData& Data() const { return *_data; }
    void OnLoaded() const { _data->OnLoaded(); }

    void ReadFromLocal();  // a missing or damaged file is written anew
    void WriteChange();    // to its file, if it was saved since and differs now
    Copy CreateFromRawData(std::string_view json) const;
    void ReplaceWith(Copy copy);  // in its file, too

    const std::string& LocalForm() const { return _localForm; }  // what the file holds
    std::string ServerForm() const;  // without the members that are empty, and would be so in a fresh instance
    uint64_t DigestOf(const ServerBaseData& data) const;  // the same in whatever order a server keeps the members

    // These lie in the preferences, and are saved with the file.
    // None: the two were never compared, or the file was damaged, so that the server's copy is the better one. Empty:
    // it had none.
    std::optional<std::string> LastSeenVersion() const;
    void UpdateLastSeenVersion(std::string_view version) const;
    void ForgetLastSeenVersion() const;
    bool IsPending() const;  // the server hasn't acknowledged what the file holds
    void SetPending(bool isPending) const;

private:
    Node Tree(const ServerBaseData& data) const;

    DocumentType _type;
    std::unique_ptr<ServerBaseData> _data;
    std::string _localForm;
};

using StoredDocuments = std::vector<StoredDocument*>;
