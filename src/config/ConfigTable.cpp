#include "config/ConfigTable.h"
#include "config/Cells.h"

namespace {
const CellForm& FormOf(const Field& field) {
    const auto known = CellForm::known.find(field.kind);
    assert(known != CellForm::known.end() && "the columns of tables are described by Cells<...>");
    return known->second;
}

// Ends the reading, but for a check, which is to find all mistakes.
void Refuse(const Node& place, std::string_view why) {
    Mistake(place, why);
    if (!StrictReading::isOn) throw std::runtime_error(Text("there are mistakes in ", place.file));
}

void FillField(void* record, const Field& field, const Node& cell) {
    currentCell = &cell;
    std::string mistake;
    try {
        FormOf(field).read(static_cast<char*>(record) + field.offset, cell.text);
    } catch (const std::runtime_error& error) {
        mistake = Text(field.name, ": ", error.what());
    }
    currentCell = nullptr;
    if (!mistake.empty()) Refuse(cell, mistake);
}
}

Node ConfigBase::ReadLines(std::string_view text) const {
    std::string lines(text);
    std::erase(lines, '\r');
    Node all{.file = _file.c_str(), .kind = Node::Kind::List};
    for (const std::string_view line : Split(lines, '\n')) {
        ++all.line;
        if (line.empty() || std::string_view("\0#%$", 4).find(line[0]) != std::string_view::npos) continue;
        Node& cells = all.Add({});
        for (const std::string_view cell : Split(line, ',')) cells.Add({}).text = cell;
    }
    return all;
}

void ConfigBase::ParseConstants(void* constants, std::string_view text) {
    std::map<std::string_view, const Node*> values;
    const Node lines = ReadLines(text);
    for (const Node& line : lines.items) {
        if (StrictReading::isOn && line.items.size() != 3) {
            Mistake(line, Text(line.items.size(), " cells, but key, value and comment are wanted"));
            continue;
        }
        if (line.items.size() < 3) return LogError("CommonConst列数不符");
        if (!values.emplace(line.items[0].text, &line.items[1]).second)
            Refuse(line, Text(line.items[0].text, " is there already"));
    }
    for (const Field& key : _type.fields) {
        const auto value = values.find(key.name);
        if (value == values.end()) continue;
        const Node& cell = *value->second;
        if (cell.text.empty() && FormOf(key).isWholeNumber) Refuse(cell, Text(key.name, ": '' is no whole number"));
        else FillField(constants, key, cell);
    }
}

void ConfigTableBase::ParseConfigure(std::string_view text) {
    Clear();
    _places.clear();
    for (const Node& line : ReadLines(text).items) {
        if (line.items.size() == Type().fields.size()) AddRow(line);
        else if (StrictReading::isOn)
            Mistake(line, Text(line.items.size(), " cells, but ", Type().fields.size(), " columns"));
        else return LogError(Text(Type().name, "列数与原配置不符"));
    }
}

void ConfigTableBase::Fill(void* row, const Node& line) const {
    for (size_t i = 0; i < line.items.size(); ++i) {
        const Field& field = Type().fields[i];
        const Node& cell = line.items[i];
        if (!cell.text.empty() || !FormOf(field).isZeroWhenEmpty) FillField(row, field, cell);
    }
}

bool ConfigTableBase::Enter(int id, const Node& line) {
    if (_places.emplace(id, _places.size()).second) return true;
    Refuse(line, Text("there is a row ", id, " already"));
    return false;
}

const size_t* ConfigTableBase::PlaceOf(int id) const {
    const auto found = _places.find(id);
    if (found != _places.end()) return &found->second;
    LogError(Text("Can't get row data by key:", id, " Config:", Type().name));
    return nullptr;
}
