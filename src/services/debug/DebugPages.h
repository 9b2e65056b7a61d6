#pragma once
#include "services/sdk/CustomDebugger.h"

// Every developer command under its group, with the values that some of them go by.
class CommandsPage : public Ostrel::CustomDebugger {
public:
    std::string GetTitle() const override { return "Commands"; }
    void SetupScreen(Ostrel::Screen& screen) override;
};

// The game's own page in the publisher's debugger: what testers need most.
class OstrelCustomDebugger : public Ostrel::CustomDebugger {
public:
    std::string GetTitle() const override { return "Talmora"; }
    void SetupScreen(Ostrel::Screen& screen) override;
};
