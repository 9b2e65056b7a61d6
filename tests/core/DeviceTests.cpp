#include "core/DevicePerformanceClassifier.h"
#include <doctest/doctest.h>

TEST_CASE("devices fall into three classes") {
    using enum PerformanceTier;
    const struct {
        int memory, processors, graphics;
        PerformanceTier tier;
        int frameRate;
    } cases[] = {{2999, 3, 511, Low, 30},    {3000, 4, 511, Low, 30},  {3000, 4, 512, Medium, 45},
                 {5500, 4, 512, Medium, 45}, {5500, 8, 512, High, 60}, {5500, 3, 1500, Medium, 45}};
    for (const auto& [memory, processors, graphics, tier, frameRate] : cases) {
        CHECK(DevicePerformanceClassifier::TierOf(memory, processors, graphics) == tier);
        CHECK(DevicePerformanceClassifier::TierToFrameRate(tier) == frameRate);
    }
}
