#pragma once

// What developers and testers can do to the running game: a button of the developers' panel. Each folder registers its
// own beside its types. A command goes through its feature's own operations, and does nothing where that feature isn't
// there. Nothing that it grants reaches analytics.
struct DeveloperCommand {
    // The panel has a field for each number that a command goes by.
    struct Number {
        std::string label;
        int* value;
    };

    std::string group, label;
    std::function<void()> run;
    char hotkey = 0;  // with Control
    std::vector<Number> numbers;

    static void Register(std::vector<DeveloperCommand> commands);
    static const std::vector<DeveloperCommand>& All();  // group by group
    static void Run(std::string_view label);
    static inline Event<> OnWantsViewEvent;  // what a command did is to be seen behind the panel
};
