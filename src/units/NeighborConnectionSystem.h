#pragma once
#include "render/Renderer.h"

class UnitBase;
class UnitCommon;

struct ConnectionInfo {
    static void Describe(Description& info);
    Ref<LineRenderer> Line;
    Ref<UnitBase> OtherUnitBase;  // at its other end; none: free
    bool IsConnected = false;
};

// Shows which units strengthen each other: lines between them, and a glow.
class NeighborConnectionSystem : public Component {
public:
    static void Describe(Description& system);
    void AddConnection(UnitBase* other);
    void RemoveConnection(UnitBase* other);
    void Reset();
    const std::vector<ConnectionInfo>& Connections() const { return _connections; }
    int ConnectionCount = 0;  // also those for which no line was left

private:
    void OnWake() override;
    bool IsConnectedTo(const UnitBase& other) const;
    void GetConnected();
    void GetDisconnected();
    static void Free(ConnectionInfo& connection);
    void ShowRest();

    Ref<UnitCommon> _unitCommon;
    Ref<ParticleEffect> _glowVFX;
    Ref<SpriteRenderer> _background;
    Colour _connectedBGColor;
    std::vector<ConnectionInfo> _connections;
    Colour _originalBgColor;
};
