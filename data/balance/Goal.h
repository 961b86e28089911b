#pragma once

namespace balance {

// The range in which a figure should lie.
struct Goal {
    double least;
    double most;
    // Returns whether the figure lies in the range. In a short run, a few matches or seasons may miss it by as much as
    // its width.
    bool isMet(double figure, bool isShort) const
    {
        const double margin = isShort ? most - least : 0;
        return figure >= least - margin && figure <= most + margin;
    }
};

}
