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

    // In the preferences from when a copy has taken a document's place until a start has dealt with that.
    static constexpr const char* ReplacedKey = "NakamaDataReplaced";

    explicit StoredDocument(DocumentType type) : _type(type), _data(type.make()) {}
    const Description& Type() const { return *_type.description; }
    // Of its file, and on the server: the name of its class, without any namespace.
    std::string_view Key() const { return Type().name.substr(Type().name.rfind(':') + 1); }
    ServerBaseData& Data() const { return *_data; }
    void OnLoaded() const { _data->OnLoaded(); }

    void ReadFromLocal();  // a missing or damaged file is written anew
    bool WriteChange();    // to its file; answers whether it was saved since and differs now
    void KeepSpare();      // of what its file holds, to take the place of one that is lost
    Copy CreateFromRawData(std::string_view json) const;
    void ReplaceWith(std::unique_ptr<ServerBaseData> data);  // in its file, too
    std::string ServerForm() const;                          // without what is 0, false or empty

    // These lie in the preferences, and are saved with the file.
    std::string LastSeenVersion() const;  // of the server's copy; empty: none
    void UpdateLastSeenVersion(std::string_view version) const;
    void ForgetLastSeenVersion() const;
    // It was made here in place of one that is lost or given up, so any copy that the server has is better.
    bool IsStandIn() const;
    bool ReplacesSent() const;  // the server has had that one, even if an answer lacks it
    void MarkAsStandIn() const;

private:
    Copy ReadFile(std::string_view name) const;
    std::string LocalForm() const;

    DocumentType _type;
    std::unique_ptr<ServerBaseData> _data;
    std::string _inFile, _inSpare;  // what its files hold
};

using StoredDocuments = std::vector<StoredDocument*>;
