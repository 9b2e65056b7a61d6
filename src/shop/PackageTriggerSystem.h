#pragma once
#include "core/Singletons.h"

enum class ResourceType;

// Offers packages when something happens. None are offered yet.
class PackageTriggerSystem : public Singleton<PackageTriggerSystem> {
public:
    void OnResourceShortage(ResourceType) {}
    void OnConsecutiveDefeat([[maybe_unused]] int failCount) {}
    void OnWinBattle() {}
};
