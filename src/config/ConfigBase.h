#pragma once
#include "base/Description.h"
#include "base/Log.h"

// The base of every table and constants class: it fills itself from one text.
// Each line is a record of cells with commas between them. Lines that are empty or begin with "#", "%" or "$" are skipped.
// Inside a cell "|" stands between the elements of a list, and ":" between the parts of an element.
class ConfigBase {
public:
    virtual ~ConfigBase() = default;

    // Malformed cells and repeated keys are reported with their lines; then it throws.
    virtual void ParseConfigure(std::string_view text) = 0;

    const std::string& File() const { return _file; }    // of its text within the content

    static inline void (*ErrorLogger)(const std::string& errorInfo) = [](const std::string& errorInfo) { Log::Error(errorInfo); };

protected:
    explicit ConfigBase(std::string file) : _file(std::move(file)) {}
    static void LogError(const std::string& errorInfo) { if (ErrorLogger) ErrorLogger(errorInfo); }
    Node ReadLines(std::string_view text) const;    // each a list of cells
    void ParseConstants(void* constants, const Description& keys, std::string_view text);

private:
    std::string _file;
};
