#include "app/TextCheck.h"
#include <filesystem>
#include <fstream>
#include <set>

// "{1} of {0:N0}" has {0:N0} and {1}.
static std::set<std::string_view> Placeholders(std::string_view text) {
    std::set<std::string_view> found;
    for (size_t start = 0; (start = text.find('{', start)) != std::string_view::npos; ++start)
        found.insert(text.substr(start, text.find('}', start) - start));
    return found;
}

TextCheck::TextCheck() {
    std::map<std::string, std::vector<std::string>> languages;
    for (const std::string& path : Content::List("texts")) languages[path.substr(0, path.rfind('/'))].push_back(path);
    CheckLanguage(languages["texts/en"], true);
    languages.erase("texts/en");
    for (const auto& [folder, files] : languages) CheckLanguage(files, false);
}

void TextCheck::CheckLanguage(const std::vector<std::string>& files, bool isEnglish) {
    std::set<std::string> keys;
    for (const std::string& path : files) {
        std::string csv;
        Content::ReadFile(path + ".csv", csv);
        for (const Node& row : ParseCsv(csv, path + ".csv").items) {
            if (row.items.size() != 2 || row.items[1].text.empty()) {
                Mistake(row, "a key and a text are wanted here");
                continue;
            }
            const std::string &name = row.items[0].text, &text = row.items[1].text, key = LowerCase(name);
            if (!keys.insert(key).second) Mistake(row, Text("there is a text '", name, "' already"));
            else if (isEnglish) _english[key] = text;
            else if (!_english.contains(key)) Mistake(row, Text("there is no English text '", name, "'"));
            else if (Placeholders(text) != Placeholders(_english[key]))
                Mistake(row, Text("'", name, "' has other placeholders in English"));
        }
    }
}

bool TextCheck::Has(std::string_view key) const { return _english.contains(LowerCase(std::string(key))); }

void TextCheck::CheckFile(const Node& node) const {
    if ((node.name == "textKey" || node.name == "sentenceKey") && !node.text.empty() && !Has(node.text))
        Mistake(node, Text("there is no text '", node.text, "'"));
    for (const Node& item : node.items) CheckFile(item);
}

void TextCheck::CheckSources(const std::string& folder) const {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        std::ifstream file(entry.path());
        const std::string code(std::istreambuf_iterator<char>(file), {});
        CheckCode(code, Text("src/", entry.path().lexically_relative(folder).string()));
    }
}

// Looks at the first argument of each call. A text that stands there alone is a key; one that is the first argument of
// a call within it is how some keys begin.
void TextCheck::CheckCode(std::string_view code, const std::string& file) const {
    for (const std::string_view call : {"Translated", "TextKey"}) {
        for (size_t at = 0; (at = code.find(call, at)) != std::string_view::npos;) {
            const size_t lineStart = code.rfind('\n', at) + 1;
            const bool isComment = code.substr(lineStart, at - lineStart).find("//") != std::string_view::npos;
            at += call.size();
            if (!code.substr(at).starts_with('(')) continue;
            ++at;
            for (int depth = 0; !isComment && at < code.size() && depth >= 0 && (depth > 0 || code[at] != ','); ++at) {
                depth += (code[at] == '(') - (code[at] == ')');
                if (code[at] != '"') continue;
                const size_t start = at + 1;
                at = std::min(code.find('"', start), code.size());
                const std::string_view key = code.substr(start, at - start);
                if (depth > 0 && code[start - 2] != '(') continue;
                const std::string beginning = LowerCase(std::string(key));
                const auto heir = _english.lower_bound(beginning);
                const bool isBeginning = depth > 0 || key.ends_with('.') || key.ends_with('_');
                if (isBeginning ? heir != _english.end() && heir->first.starts_with(beginning) : Has(key)) continue;
                const int line = static_cast<int>(std::ranges::count(code.substr(0, start), '\n')) + 1;
                Mistake({.file = file.c_str(), .line = line}, Text("there is no text '", key, "'"));
            }
        }
    }
}
