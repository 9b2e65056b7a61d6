#pragma once
#include "combat/ContactGrid.h"
#include "combat/HittableTarget.h"

// One side's targets as they stood when a fixed step or a frame began, without the paused ones. All passes of that time
// share it. What they find belongs to the targets themselves: whoever dies or leaves meanwhile is none any more, even
// if it is back for another life.
class TargetField {
public:
    void Refresh(const std::vector<Ref<HittableTarget>>& targets);
    size_t Count() const { return _known.size(); }
    HittableTarget* Get(size_t number) const;        // none when it is gone
    int Nearest(Vector place, size_t except) const;  // -1: nobody else is there
    ContactGrid::Numbers Touching(const Outline& tester) const { return _grid.Touching(tester); }
    int Closest(const Outline& tester) const { return _grid.Closest(tester); }

private:
    struct Known {
        Ref<HittableTarget> target;
        int registration;
    };
    std::vector<Known> _known;  // numbered like the outlines in the grid
    ContactGrid _grid;
};
