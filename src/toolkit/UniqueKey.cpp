#include "toolkit/UniqueKey.h"
#include "render/Sprite.h"

void UniqueKey::Describe(Description& key) { key.Fields<&UniqueKey::_uniqueId, &UniqueKey::_sprite>(); }
