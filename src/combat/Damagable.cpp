/*
 * Describes Health as a field, so that templates can set it.
 */
#include "combat/Damagable.h"

void Damagable::Describe(Description& damagable) { damagable.Fields<&Damagable::Health>(); }
