#include "core/GlobalManager.h"
#include "config/MasterConfig.h"
#include "core/DevicePerformanceClassifier.h"
#include "platform/Device.h"
#include "render/Display.h"

void GlobalManager::Describe(Description& manager) { manager.Fields<&GlobalManager::DebugPanel>(); }

void GlobalManager::InitAppSettings() {
    Device::frameRate = DevicePerformanceClassifier::GetTargetFrameRate();
    Display::renderScale = DevicePerformanceClassifier::TierToRenderScale(DevicePerformanceClassifier::GetTier());
}

void GlobalManager::OnWake() {
    SingletonNonpersistent::OnWake();
    InitAppSettings();
    if (MasterConfig::Instance().DestroyDebugPanel && DebugPanel) Destroy(*DebugPanel);
}
