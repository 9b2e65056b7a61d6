#pragma once
#include "base/Area.h"
#include "toolkit/Singletons.h"

// The edges of the field, for what bounces off them or breaks there. Anything may come in from outside.
class Boundary : public SingletonNonpersistent<Boundary> {
public:
    static void Describe(Description& boundary);
    // The way back in, for something that has crossed an edge and still heads outward.
    static std::optional<Vector> Met(Vector place, Vector velocity);

private:
    Area _field;
};
