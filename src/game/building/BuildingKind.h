#pragma once

#include "core/Promise.h"
#include "game/building/Building.h"
#include "runtime/Color.h"

namespace game {

// What the manager is invited to do with a building of his map.
struct BuildingTip {
    // The team may still be unknown.
    static BuildingTip of(const Building& building, const Ref<Team>& team);

    std::string type {}; // of the tooltip; empty for none
    std::string text {};
    Color color = 0xffffff;
    double delay = 0; // milliseconds until it counts; NaN for none
};

// What the program does for a kind of building; what one costs and brings stands in the configuration.
struct BuildingKind {
    struct Figure {
        std::string name;
        std::string icon {};
        std::string prefix {};
        std::string unit {}; // "%", or the time that it counts for
        double (*rounded)(double) = nearest;
        double (Building::*current)() const = &Building::value;
        double (Building::*next)() const = &Building::valueNextLevel;
    };
    // The screen of its own, if it has one, and the button that leads there.
    struct Screen {
        Promise<> (*open)(CUI&) = nullptr;
        std::string icon {};
        std::string label {}; // empty for the building's name
    };

    std::string type {};
    std::string atlas {}; // of its pictures; empty where the edition chooses
    std::vector<Figure> figures {};
    Screen screen {};
    BuildingTip (*tip)(const Building&, const Team&) = nullptr; // without one its money is collected

    // As they are listed; an edition may put others here. The first one stands for all that aren't among them.
    static std::vector<BuildingKind> ALL;
    static const BuildingKind& of(std::string_view type);
};

}
