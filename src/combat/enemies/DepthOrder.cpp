#include "combat/enemies/DepthOrder.h"
#include "render/Renderer.h"

void DepthOrder::OnFrame() {
    if (auto* group = Get<SortingGroup>()) group->order = static_cast<int>(-50 * WorldPosition().y);
}
