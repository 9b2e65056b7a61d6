#pragma once

enum class PerformanceTier { Low, Medium, High };

// How much the device can bear. Measured once, since nothing about it changes.
struct DevicePerformanceClassifier {
    static PerformanceTier GetTier();
    static PerformanceTier TierOf(int memoryMegabytes, int processors, int graphicsMegabytes);
    static int TierToFrameRate(PerformanceTier tier);
    static int GetTargetFrameRate() { return TierToFrameRate(GetTier()); }
};
