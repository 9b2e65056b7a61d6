#pragma once
#include "base/Description.h"

// What the parts of a battle remember of an unfinished run: empty until they write into it, and read by them once it
// has come back from the disk.
class RunRecord {
public:
    // Fields of a part, on their way into the record or back. Only a second one of the same type needs a name.
    template <auto... Members, class Part> void Fields(Part& part, std::string_view name = typeName<Part>) {
        Description fields;
        fields.Fields<Members...>();
        Exchange(&part, name, fields);
    }
    bool IsBack() const { return _isBack; }

    friend void ReadValue(RunRecord& record, const Node& node, Reading&) {
        record._parts = node;
        record._isBack = true;
    }
    friend void WriteValue(const RunRecord& record, Node& node, const Writing&) {
        node.kind = Node::Kind::Record;
        node.items = record._parts.items;
    }

private:
    void Exchange(void* part, std::string_view name, const Description& fields);

    Node _parts;
    bool _isBack = false;
};

// A part of the battle with something to remember, be it a service or a piece of the board: what it names here is the
// same after the run was closed and carried on.
class KeptInRun {
public:
    virtual void Keep(RunRecord& run) = 0;
    static void KeepAll(const SceneObject& object, RunRecord& run);  // all parts on it and below it

protected:
    ~KeptInRun() = default;
};
