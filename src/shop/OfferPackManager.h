#pragma once
#include "toolkit/Singletons.h"

// Packs that are offered in the lobby. None are yet.
class OfferPackManager : public SingletonNonpersistent<OfferPackManager> {
public:
    void Init() {}
};
