#pragma once
#include "scene/SceneObject.h"

// The badge that tells how much an offer saves. It hides while that is nothing.
class DiscountUI : public Component {
public:
    static void Describe(Description& badge);
    // Both show their answer, which is 0 when a price is.
    int Percentage(float discount, float original);  // what is saved
    int Value(float discount, float original);       // what it is worth
    void SetText(int value, const std::string& message);

private:
    Ref<class Label> _discountText;
};
