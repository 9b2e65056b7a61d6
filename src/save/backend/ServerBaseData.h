#pragma once
#include "base/Description.h"

// The player's progress in one feature: a document with a file of its own, and a copy on the game's server. Whoever
// changes it calls Save, as often as he likes; it is written soon after, once. A newer copy may replace it at any time:
// ask for it, use it, let it go.
//
// Its description lists what is stored. Enumerations are written as numbers, those that are keys by their names.
class ServerBaseData {
public:
    virtual ~ServerBaseData() = default;
    void Save() { _isToSave = true; }
    void Init() {  // nothing was stored yet
        InitFromDefaults();
        _hasBeenInitializedFromDefault = true;
    }

    // Of two sets of documents the one that is further on goes on. More than 0: this one is further than the other's,
    // less: the other's is; 0: the next document decides. Without another it is compared with a new player's.
    virtual int CompareTo(const ServerBaseData*) const { return 0; }
    // For a game that weighs its documents one by one. This one doesn't.
    virtual bool ShouldReplaceWith(const ServerBaseData*) const { return true; }
    virtual int GetArbitratingWeight() const { return 0; }

protected:
    virtual void OnLoaded() {  // once at every start, when all documents are there
        if (_hasBeenInitializedFromDefault) Save();
    }

private:
    virtual void InitFromDefaults() {}
    // After it was read from a file or a server, which may say anything. Tables and other documents aren't there yet.
    virtual void BringIntoRange() {}

    friend class StoredDocument;
    bool _isToSave = false;
    bool _hasBeenInitializedFromDefault = false;
};

// A class of documents, for those who don't know it.
struct DocumentType {
    template <std::derived_from<ServerBaseData> T> static DocumentType Of() {
        const auto make = []() -> std::unique_ptr<ServerBaseData> {
            auto data = std::make_unique<T>();
            assert(static_cast<void*>(data.get()) == static_cast<ServerBaseData*>(data.get()) &&
                   "ServerBaseData comes first among the bases");
            return data;
        };
        return {&DescriptionOf<T>(), make};
    }

    const Description* description;
    std::unique_ptr<ServerBaseData> (*make)();
};
