#include "core/DevicePerformanceClassifier.h"
#include "base/Description.h"
#include "platform/Device.h"

static int ScoreMetric(int value, int lowThreshold, int highThreshold) {
    return value < lowThreshold ? 0 : value < highThreshold ? 1 : 2;
}

static int ScoreOf(int memoryMegabytes, int processors, int graphicsMegabytes) {
    return ScoreMetric(memoryMegabytes, 3000, 5500) + ScoreMetric(processors, 4, 8) +
           ScoreMetric(graphicsMegabytes, 512, 1500);
}

PerformanceTier DevicePerformanceClassifier::TierOf(int memoryMegabytes, int processors, int graphicsMegabytes) {
    const int score = ScoreOf(memoryMegabytes, processors, graphicsMegabytes);
    return score < 3 ? PerformanceTier::Low : score < 5 ? PerformanceTier::Medium : PerformanceTier::High;
}

static PerformanceTier Classify() {
    const int memory = Device::MemoryMegabytes();
    const int processors = Device::ProcessorCount();
    const int graphics = Device::GraphicsMegabytes();
    const PerformanceTier tier = DevicePerformanceClassifier::TierOf(memory, processors, graphics);
    Log::Info("[DevicePerformanceClassifier] RAM=", memory, "MB Cores=", processors, " VRAM=", graphics,
              "MB → score=", ScoreOf(memory, processors, graphics), " tier=", Printed(tier));
    return tier;
}

PerformanceTier DevicePerformanceClassifier::GetTier() {
    static const PerformanceTier cached = Classify();
    return cached;
}

int DevicePerformanceClassifier::TierToFrameRate(PerformanceTier tier) {
    return tier == PerformanceTier::High ? 60 : tier == PerformanceTier::Medium ? 45 : 30;
}
