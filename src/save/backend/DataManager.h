#pragma once
#include "base/Description.h"
#include "save/backend/ServerBaseData.h"
#include <algorithm>

// All save documents. What was changed is written at the next tick, or when they are closed.
class DataManager {
public:
    DataManager() = default;
    ~DataManager() { Tick(); }
    DataManager(const DataManager&) = delete;
    DataManager& operator=(const DataManager&) = delete;

    template <class T> void AddDataToSystem() {
        auto data = std::make_unique<T>();
        assert(static_cast<void*>(data.get()) == static_cast<ServerBaseData*>(data.get()) &&
               "ServerBaseData comes first among the bases");
        _documents.push_back({&DescriptionOf<T>(), std::move(data)});
    }
    void LoadAll();
    void Tick();  // writes nothing before all were loaded

    ServerBaseData* GetData(const Description& type) const {
        const auto found = std::ranges::find(_documents, &type, &Document::type);
        return found == _documents.end() ? nullptr : found->data.get();
    }

private:
    struct Document {
        const Description* type;
        std::unique_ptr<ServerBaseData> data;

        friend void ReadValue(Document& document, const Node& node, Reading& reading) {
            document.type->Read(document.data.get(), node, reading);
        }
        friend void WriteValue(const Document& document, Node& node, const Writing& writing) {
            document.type->Write(document.data.get(), node, writing);
        }
    };
    std::vector<Document> _documents;
    bool _isLoaded = false;
};
