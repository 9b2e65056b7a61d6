#pragma once
#include "base/Description.h"

// The base of every table and constants class: it fills itself from one text.
// Each line is a record of cells with commas between them. Lines that are empty or begin with "#", "%" or "$" are
// skipped. Inside a cell "|" stands between the elements of a list, and ":" between the parts of an element.
class ConfigBase {
public:
    virtual ~ConfigBase() = default;

    // Malformed cells and repeated keys are reported with their lines; then it throws.
    virtual void ParseConfigure(std::string_view text) = 0;

    const std::string& File() const { return _file; }  // of its text within the content
    const Description& Type() const { return _type; }  // the columns of a table, the keys of constants
    Node ReadLines(std::string_view text) const;       // each a list of cells

    static inline void (*ErrorLogger)(const std::string& errorInfo) = [](const std::string& errorInfo) {
        Log::Error(errorInfo);
    };

protected:
    ConfigBase(std::string_view folder, const Description& type)
        : _type(type), _file(Text("config/", folder, "/", type.name, ".csv")) {}
    static void LogError(const std::string& errorInfo) {
        if (ErrorLogger) ErrorLogger(errorInfo);
    }
    void ParseConstants(void* constants, std::string_view text);

private:
    const Description& _type;
    std::string _file;
};
