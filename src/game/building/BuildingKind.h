#pragma once

#include "core/Promise.h"
#include "game/building/Building.h"
#include "runtime/Color.h"

namespace game {

// The hint above a building that tells the manager what he can do there.
struct BuildingTip {
    // `team` is the manager's club. If it is null, only free slots have a hint.
    static BuildingTip of(const Building& building, const Ref<Team>& team);

    std::string type {}; // VBuildingTooltip::Data::type; empty for no hint
    std::string text {};
    Color color = 0xffffff;
    double delay = 0; // milliseconds until the hint shows; at once if not positive
};

// How the program treats a type of buildings. Costs and production are in the configuration.
struct BuildingKind {
    // A line in the building's dialog, with a figure for the building's level and for the next one.
    struct Figure {
        std::string name; // key of its title, without "building.carac."
        std::string icon {}; // picture, without "icon_"
        std::string prefix {}; // sign before the number, as in "+5"
        std::string unit {}; // "%", or the unit of time, as in money per hour
        double (*rounded)(double) = nearest; // turns the value into the number shown, for example into percent
        double (Building::*current)() const = &Building::value;
        double (Building::*next)() const = &Building::valueNextLevel;
    };
    // The building's own screen, and the button that opens it.
    struct Screen {
        Promise<> (*open)(CUI&) = nullptr; // null if the building has no screen
        std::string icon {}; // full name of the button's picture
        std::string label {}; // key of the button's text; empty for the building's name
    };

    std::string type {};
    std::string atlas {}; // atlas of its pictures; empty if the edition chooses one
    std::vector<Figure> figures {};
    Screen screen {};
    // If null, the hint shows when there is money to collect.
    BuildingTip (*tip)(const Building&, const Team&) = nullptr;

    // All kinds in the order of lists. An edition may change them. The first entry stands for unknown types.
    static std::vector<BuildingKind> ALL;
    static const BuildingKind& of(std::string_view type);
};

}
