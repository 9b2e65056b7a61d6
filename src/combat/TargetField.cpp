#include "combat/TargetField.h"

void TargetField::Refresh(const std::vector<Ref<HittableTarget>>& targets) {
    _known.clear();
    _grid.Clear();
    for (HittableTarget& target : Living(targets)) {
        if (target.IsPaused() || !target.Collider || !target.Object().IsActiveInScene()) continue;
        _known.push_back({target, target.Registration()});
        _grid.Add(Outline::Of(*target.Collider));
    }
    _grid.Build();
}

HittableTarget* TargetField::Get(size_t number) const {
    const auto& [target, registration] = _known[number];
    return target && target->Registration() == registration ? target.Get() : nullptr;
}

int TargetField::Nearest(Vector place, size_t except) const {
    int nearest = -1;
    float least = 0;
    for (size_t number = 0; number < _known.size(); ++number) {
        if (number == except) continue;
        const float distance = (_grid.At(number).centre - place).SquaredLength();
        if (nearest < 0 || distance < least) {
            nearest = static_cast<int>(number);
            least = distance;
        }
    }
    return nearest;
}
