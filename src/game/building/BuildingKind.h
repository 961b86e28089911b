#pragma once

#include "core/Promise.h"
#include "game/building/Building.h"
#include "runtime/Color.h"

namespace game {

// The hint above a building that tells the manager what he can do there.
struct BuildingTip {
    // `team` may be null.
    static BuildingTip of(const Building& building, const Ref<Team>& team);

    std::string type {}; // type of the tooltip; empty for no hint
    std::string text {};
    Color color = 0xffffff;
    double delay = 0; // milliseconds until the hint shows; NaN for no hint
};

// How the program treats a type of buildings. Costs and production are in the configuration.
struct BuildingKind {
    struct Figure {
        std::string name;
        std::string icon {};
        std::string prefix {};
        std::string unit {}; // "%", or the unit of time, as in money per hour
        double (*rounded)(double) = nearest;
        double (Building::*current)() const = &Building::value;
        double (Building::*next)() const = &Building::valueNextLevel;
    };
    // The building's own screen, and the button that opens it.
    struct Screen {
        Promise<> (*open)(CUI&) = nullptr;
        std::string icon {};
        std::string label {}; // empty for the building's name
    };

    std::string type {};
    std::string atlas {}; // atlas of its pictures; empty if the edition chooses one
    std::vector<Figure> figures {};
    Screen screen {};
    BuildingTip (*tip)(const Building&, const Team&) = nullptr; // null for buildings whose money is collected

    // All kinds in the order of lists. An edition may change them. The first entry stands for unknown types.
    static std::vector<BuildingKind> ALL;
    static const BuildingKind& of(std::string_view type);
};

}
