#include "toolkit/UniqueKey.h"

void UniqueKey::Describe(Description& key) { key.Fields<&UniqueKey::_uniqueId>(); }
