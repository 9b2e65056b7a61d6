#include "combat/enemies/DepthOrder.h"
#include "render/Renderer.h"

void DepthOrder::OnWake() { _group = Get<SortingGroup>(); }
void DepthOrder::OnFrame() { _group->order = static_cast<int>(-50 * WorldPosition().y); }
