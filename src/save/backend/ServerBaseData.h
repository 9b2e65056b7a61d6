#pragma once

// The player's progress in one feature: a document with a file of its own. Whoever changes it calls Save, as often as
// he likes; it is written soon after, once.
class ServerBaseData {
public:
    virtual ~ServerBaseData() = default;
    void Save() { _isToSave = true; }

private:
    virtual void InitFromDefaults() {}  // nothing was stored yet

    friend class DataManager;
    bool _isToSave = false;
};
