#include "core/GlobalManager.h"
#include "config/MasterConfig.h"
#include "core/DevicePerformanceClassifier.h"
#include "platform/Device.h"
#include "render/Display.h"

void GlobalManager::Describe(Description& manager) { manager.Fields<&GlobalManager::DebugPanel>(); }

static void ApplyRenderScale(PerformanceTier tier) {
    Display::renderScale = tier == PerformanceTier::Low ? 0.75f : tier == PerformanceTier::Medium ? 0.85f : 1;
}

void GlobalManager::InitAppSettings() {
    Device::frameRate = DevicePerformanceClassifier::GetTargetFrameRate();
    ApplyRenderScale(DevicePerformanceClassifier::GetTier());
}

void GlobalManager::OnWake() {
    SingletonNonpersistent::OnWake();
    InitAppSettings();
    if (MasterConfig::Instance().DestroyDebugPanel && DebugPanel) Destroy(*DebugPanel);
}
