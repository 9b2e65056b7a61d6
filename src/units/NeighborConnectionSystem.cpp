#include "units/NeighborConnectionSystem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

void ConnectionInfo::Describe(Description& info) { info.Fields<&ConnectionInfo::Line>(); }
void NeighborConnectionSystem::Describe(Description& system) {
    system.Fields<&NeighborConnectionSystem::_unitCommon, &NeighborConnectionSystem::_glowVFX,
                  &NeighborConnectionSystem::_background, &NeighborConnectionSystem::_connectedBGColor,
                  &NeighborConnectionSystem::_connections>();
}

void NeighborConnectionSystem::OnWake() {
    if (_background) _originalBgColor = _background->colour;
}

bool NeighborConnectionSystem::IsConnectedTo(const UnitBase& other) const {
    return std::ranges::any_of(_connections,
                               [&](const ConnectionInfo& connection) { return connection.OtherUnitBase == &other; });
}

static NeighborConnectionSystem* SystemOf(const UnitBase* unit) {
    return unit ? unit->UnitCommon->NeighborConnectionSystem.Get() : nullptr;
}

void NeighborConnectionSystem::AddConnection(UnitBase* other) {
    if (!other || !Object().IsActiveInScene() || IsConnectedTo(*other)) return;
    GetConnected();
    if (auto* system = SystemOf(other)) system->GetConnected();

    const auto free =
        std::ranges::find_if(_connections, [](const ConnectionInfo& connection) { return !connection.OtherUnitBase; });
    if (free == _connections.end()) return;
    free->IsConnected = true;
    free->OtherUnitBase = other;
    free->Line->Object().SetActive(true);
    free->Line->points = {WorldPosition(), other->WorldPosition()};
}

void NeighborConnectionSystem::RemoveConnection(UnitBase* other) {
    for (ConnectionInfo& connection : _connections) {
        const bool isGone = connection.IsConnected && !connection.OtherUnitBase;
        if (!isGone && (!other || connection.OtherUnitBase != other)) continue;
        if (isGone) GetDisconnected();
        Free(connection);
    }
    if (!other) return;
    GetDisconnected();
    if (auto* system = SystemOf(other)) system->GetDisconnected();
}

void NeighborConnectionSystem::Free(ConnectionInfo& connection) {
    connection.IsConnected = false;
    connection.OtherUnitBase = nullptr;
    connection.Line->Object().SetActive(false);
}

void NeighborConnectionSystem::GetConnected() {
    ++ConnectionCount;
    if (_glowVFX) _glowVFX->Play();
    if (_background) _background->colour = _connectedBGColor;
}
void NeighborConnectionSystem::GetDisconnected() {
    if (ConnectionCount > 0 && --ConnectionCount == 0) ShowRest();
}
void NeighborConnectionSystem::ShowRest() {
    if (_glowVFX) _glowVFX->Stop();
    if (_background) _background->colour = _originalBgColor;
}

void NeighborConnectionSystem::Reset() {
    ConnectionCount = 0;
    ShowRest();
    for (ConnectionInfo& connection : _connections) Free(connection);
}
