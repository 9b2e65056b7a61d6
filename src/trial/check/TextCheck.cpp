#include "trial/check/TextCheck.h"
#include <filesystem>
#include <fstream>
#include <set>

// Every part of a text from one sign to the next of another, sorted: a translation may have them in any order.
static std::multiset<std::string_view> Enclosed(std::string_view text, char opening, char closing) {
    std::multiset<std::string_view> found;
    for (size_t start = 0; (start = text.find(opening, start)) != std::string_view::npos;) {
        const size_t end = std::min(text.find(closing, start + 1), text.size());
        found.insert(text.substr(start, end - start));
        start = end + 1;
    }
    return found;
}

// What code fills in: {0}, {1:N0} and *name*. A stray brace would keep all of them from being filled.
static auto Placeholders(std::string_view text) {
    return std::tuple(Enclosed(text, '{', '}'), std::ranges::count(text, '}'), Enclosed(text, '*', '*'));
}

static auto Markup(std::string_view text) { return Enclosed(text, '<', '>'); }

TextCheck::TextCheck() {
    std::map<std::string, std::vector<std::string>> languages;
    for (const std::string& path : Content::List("texts")) languages[path.substr(0, path.rfind('/'))].push_back(path);
    _english = ReadLanguage(languages["texts/en"]);
    languages.erase("texts/en");
    for (const auto& [folder, files] : languages) CheckTranslation(ReadLanguage(files), folder);
}

TextCheck::Language TextCheck::ReadLanguage(const std::vector<std::string>& files) {
    Language language;
    for (const std::string& path : files) {
        std::string csv;
        Content::ReadFile(path + ".csv", csv);
        for (const Node& row : ParseCsv(csv, path + ".csv").items) {
            if (row.items.size() != 2 || row.items[1].text.empty()) Mistake(row, "a key and a text are wanted here");
            else if (!language.emplace(LowerCase(row.items[0].text), row).second)
                Mistake(row, Text("there is a text '", row.items[0].text, "' already"));
        }
    }
    return language;
}

void TextCheck::CheckTranslation(const Language& language, const std::string& folder) const {
    for (const auto& [key, row] : _english)
        if (!language.contains(key)) Mistake(row, Text("'", row.items[0].text, "' is missing in ", folder));
    for (const auto& [key, row] : language) {
        const std::string &name = row.items[0].text, &text = row.items[1].text;
        const auto english = _english.find(key);
        if (english == _english.end()) Mistake(row, Text("there is no English text '", name, "'"));
        else if (Placeholders(text) != Placeholders(english->second.items[1].text))
            Mistake(row, Text("'", name, "' has other placeholders in English"));
        else if (Markup(text) != Markup(english->second.items[1].text))
            Mistake(row, Text("'", name, "' has other markup in English"));
    }
}

bool TextCheck::Has(std::string_view key) const { return _english.contains(LowerCase(std::string(key))); }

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
