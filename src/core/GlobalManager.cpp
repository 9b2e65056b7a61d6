#include "core/GlobalManager.h"
#include "config/MasterConfig.h"
#include "core/DevicePerformanceClassifier.h"
#include "platform/Device.h"

void GlobalManager::Describe(Description& manager) { manager.Fields<&GlobalManager::DebugPanel>(); }

void GlobalManager::InitAppSettings() { Device::frameRate = DevicePerformanceClassifier::GetTargetFrameRate(); }

void GlobalManager::OnWake() {
    SingletonNonpersistent::OnWake();
    InitAppSettings();
    if (MasterConfig::Instance().DestroyDebugPanel && DebugPanel) Destroy(*DebugPanel);
}
