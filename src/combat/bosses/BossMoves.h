#pragma once
#include "tween/Curve.h"

class EnemyEntity;

// What the routines of bosses are made of. Their time is game time that stands still while ice, glue or stars hold the
// boss; each ends at once when he dies.
namespace BossMoves {
// Shows the progress in each frame, 1 at the end.
Routine Over(Ref<EnemyEntity> boss, float seconds, std::function<void(float)> show);
inline Routine Rest(Ref<EnemyEntity> boss, float seconds) { return Over(boss, seconds, nullptr); }
Routine Glide(Ref<EnemyEntity> boss, Vector to, float seconds, Curve curve);

// In the upper field, on the other side of its middle. From high up he comes down, as far as that.
Vector PlaceAcross(Vector from, int highestAfterHigh);
}
