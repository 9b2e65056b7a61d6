#include "config/ConfigTable.h"
#include "config/Cells.h"

namespace {
const CellForm& FormOf(const Field& field) {
    const auto known = CellForm::known.find(field.kind);
    assert(known != CellForm::known.end() && "the columns of tables are described by Cells<...>");
    return known->second;
}

bool FillField(void* record, const Field& field, const Node& cell) {
    currentCell = &cell;
    bool isSound = true;
    try {
        FormOf(field).read(static_cast<char*>(record) + field.offset, cell.text);
    } catch (const std::runtime_error& error) {
        Mistake(cell, Text(field.name, ": ", error.what()));
        isSound = false;
    }
    currentCell = nullptr;
    return isSound;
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
    bool isSound = true;
    for (const Node& line : lines.items) {
        if (StrictReading::isOn && line.items.size() != 3) {
            Mistake(line, Text(line.items.size(), " cells, but key, value and comment are wanted"));
            continue;
        }
        if (line.items.size() < 3) return LogError("CommonConst列数不符");
        if (values.emplace(line.items[0].text, &line.items[1]).second) continue;
        Mistake(line, Text(line.items[0].text, " is there already"));
        isSound = false;
    }
    for (const Field& key : _type.fields)
        if (const auto value = values.find(key.name); value != values.end())
            isSound &= FillField(constants, key, *value->second);
    if (!isSound) throw std::runtime_error(Text("there are mistakes in ", _file));
}

void ConfigTableBase::ParseConfigure(std::string_view text) {
    Clear();
    _places.clear();
    bool isSound = true;
    for (const Node& line : ReadLines(text).items) {
        if (line.items.size() == Type().fields.size()) {
            isSound &= AddRow(line);
        } else if (StrictReading::isOn) {
            Mistake(line, Text(line.items.size(), " cells, but ", Type().fields.size(), " columns"));
        } else {
            LogError(Text(Type().name, "列数与原配置不符"));
            break;
        }
    }
    if (!isSound) throw std::runtime_error(Text("there are mistakes in ", File()));
}

bool ConfigTableBase::Fill(void* row, const Node& line) const {
    bool isSound = true;
    for (size_t i = 0; i < line.items.size(); ++i) {
        const Field& field = Type().fields[i];
        const Node& cell = line.items[i];
        if (!cell.text.empty() || !FormOf(field).isZeroWhenEmpty) isSound &= FillField(row, field, cell);
    }
    return isSound;
}

bool ConfigTableBase::Enter(int id, const Node& line) {
    if (_places.emplace(id, _places.size()).second) return true;
    Mistake(line, Text("there is a row ", id, " already"));
    return false;
}

const size_t* ConfigTableBase::PlaceOf(int id) const {
    const auto found = _places.find(id);
    if (found != _places.end()) return &found->second;
    LogError(Text("Can't get row data by key:", id, " Config:", Type().name));
    return nullptr;
}
