#include "core/DeveloperCommand.h"

static std::vector<DeveloperCommand>& Known() {
    static std::vector<DeveloperCommand> known;
    return known;
}

void DeveloperCommand::Register(std::vector<DeveloperCommand> commands) {
    std::vector<DeveloperCommand>& known = Known();
    for (DeveloperCommand& command : commands) {
        const auto isOfGroup = [&](const DeveloperCommand& other) { return other.group == command.group; };
        const auto isSame = [&](const DeveloperCommand& other) {
            return isOfGroup(other) && other.label == command.label;
        };
        if (std::ranges::any_of(known, isSame)) continue;
        const auto last = std::find_if(known.rbegin(), known.rend(), isOfGroup);
        known.insert(last == known.rend() ? known.end() : last.base(), std::move(command));
    }
}

const std::vector<DeveloperCommand>& DeveloperCommand::All() { return Known(); }

void DeveloperCommand::Run(std::string_view label) {
    const auto command = std::ranges::find(Known(), label, &DeveloperCommand::label);
    if (command != Known().end()) command->run();
}
