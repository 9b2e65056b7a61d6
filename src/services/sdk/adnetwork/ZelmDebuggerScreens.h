#pragma once
#include "services/sdk/CustomDebugger.h"

namespace Ostrel::Zelm {

// Whether the ad network is up, and its switches for testers.
class ZelmDebuggerScreen : public CustomDebugger {
public:
    std::string GetTitle() const override { return "Zelm Debugger"; }
    void SetupScreen(Screen& screen) override;
};

// What the library for context signals is set to, and what it said last.
class ZelmContextSDKDebuggerScreen : public CustomDebugger {
public:
    std::string GetTitle() const override { return "ContextSDK Debugger"; }
    void SetupScreen(Screen& screen) override;
};

}
