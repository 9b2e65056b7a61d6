#pragma once
#include "config/ConfigBase.h"
#include <unordered_map>

// What all tables share, whatever their rows hold.
class ConfigTableBase : public ConfigBase {
public:
    // Forgets all earlier rows. Ends, reported, at a line with a wrong number of cells; throws at one with a mistake.
    void ParseConfigure(std::string_view text) final;
    int GetRowCount() const { return static_cast<int>(_places.size()); }
    bool Has(int id) const { return _places.contains(id); }

protected:
    explicit ConfigTableBase(const Description& rowType) : ConfigBase("tables", rowType) {}
    void Fill(void* row, const Node& line) const;
    bool Enter(int id, const Node& line);
    const size_t* PlaceOf(int id) const;  // empty, and reported, when there is none

private:
    virtual void Clear() = 0;
    virtual void AddRow(const Node& line) = 0;

    std::unordered_map<int, size_t> _places;  // of the rows, by id
};

// The rows of one table, by id. A row is a plain record that describes its columns in the order of the file; the first
// one is its Id. Empty cells are 0.
template <class Row>
class ConfigTable final : public ConfigTableBase {
public:
    ConfigTable() : ConfigTableBase(DescriptionOf<Row>()) {}

    const Row* GetRowData(int id) const {
        const size_t* place = PlaceOf(id);
        return place ? &_rows[*place] : nullptr;
    }
    // Where it is fine that there is none.
    const Row* FindRow(int id) const { return Has(id) ? GetRowData(id) : nullptr; }
    const std::vector<Row>& Rows() const { return _rows; }  // in the order of their lines

private:
    void Clear() override { _rows.clear(); }
    void AddRow(const Node& line) override {
        Row row{};
        Fill(&row, line);
        if (Enter(row.Id, line)) _rows.push_back(std::move(row));
    }

    std::vector<Row> _rows;
};

// Named values, one on each line: key, value, comment. A class of them describes its keys.
template <class Constants>
class ConfigConst : public ConfigBase {
public:
    // Keys that the text doesn't have keep their values, so a second text may change a few.
    void ParseConfigure(std::string_view text) final { ParseConstants(static_cast<Constants*>(this), text); }

protected:
    ConfigConst() : ConfigBase("consts", DescriptionOf<Constants>()) {}
};
