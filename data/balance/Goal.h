#pragma once

namespace balance {

// The range in which a figure should lie.
struct Goal {
    double least;
    double most;
    // Returns whether the figure lies in the range. A short run has few matches or seasons, so its figures may miss the
    // range by as much as the range is wide.
    bool isMet(double figure, bool isShort) const
    {
        const double margin = isShort ? most - least : 0;
        return figure >= least - margin && figure <= most + margin;
    }
};

}
