#include "base/Node.h"
#include "base/Log.h"
#include <mutex>
#include <set>

const Node* Node::Find(std::string_view wanted) const {
    for (const Node& item : items)
        if (item.name == wanted) return &item;
    return nullptr;
}

Node& Node::Add(std::string itemName) {
    Node& item = items.emplace_back();
    item.name = std::move(itemName);
    item.file = file;
    item.line = line;
    return item;
}

static thread_local Mistakes* collector = nullptr;
Mistakes::Mistakes() : _outer(collector) { collector = this; }
Mistakes::~Mistakes() { collector = _outer; }

void Mistake(const Node& where, std::string_view what) {
    std::string line = Text(where.file, ":", where.line, ": ", what);
    if (collector) collector->all.push_back(std::move(line));
    else Log::Error(line);
}

const char* Lasting(std::string_view file) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> names;
    const std::lock_guard lock(mutex);
    return names.emplace(file).first->c_str();
}

// Cells may be quoted; a doubled quote inside stands for one.
static std::vector<std::string> SplitRow(std::string_view row) {
    std::vector<std::string> cells(1);
    bool isQuoted = false;
    for (size_t i = 0; i < row.size(); ++i) {
        if (row[i] == '"' && isQuoted && i + 1 < row.size() && row[i + 1] == '"') cells.back() += row[i++];
        else if (row[i] == '"') isQuoted = !isQuoted;
        else if (row[i] == ',' && !isQuoted) cells.emplace_back();
        else if (row[i] != '\r') cells.back() += row[i];
    }
    return cells;
}

Node ParseCsv(std::string_view text, std::string_view file) {
    Node table{.file = Lasting(file), .line = 1, .kind = Node::Kind::List};
    std::vector<std::string> names;
    for (int line = 1; !text.empty(); ++line) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view row = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (row.empty() || row == "\r") continue;

        std::vector<std::string> cells = SplitRow(row);
        if (names.empty()) {
            names = std::move(cells);
            continue;
        }
        Node record{.file = table.file, .line = line, .kind = Node::Kind::Record};
        if (cells.size() != names.size()) Mistake(record, Text(cells.size(), " cells, but ", names.size(), " columns"));
        for (size_t i = 0; i < std::min(cells.size(), names.size()); ++i)
            if (!cells[i].empty())
                record.items.push_back({.name = names[i],
                                        .text = std::move(cells[i]),
                                        .file = table.file,
                                        .line = line,
                                        .kind = Node::Kind::Text});
        table.items.push_back(std::move(record));
    }
    return table;
}
