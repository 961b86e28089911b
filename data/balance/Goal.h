#pragma once

namespace balance {

// What a figure should be.
struct Goal {
    double least;
    double most;
    // A few matches or seasons may miss it by chance, but not by so much.
    bool isMet(double figure, bool isShort) const
    {
        const double margin = isShort ? most - least : 0;
        return figure >= least - margin && figure <= most + margin;
    }
};

}
