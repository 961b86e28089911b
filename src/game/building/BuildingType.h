#pragma once

#include "core/Model.h"
#include "game/Forward.h"

#include <vector>

namespace game {

// A kind of building, as the configuration describes it.
class BuildingType : public Model {
public:
    std::string type; // the type's key, such as "bank"
    // Slots that are reserved for this type. If empty, it may stand on any slot that isn't reserved.
    std::vector<int> positions;
    std::vector<int> max; // ascending stadium levels, each of which allows one more building
    int levelMax = 0;
    int number = 0; // how many the club has

    std::string name() const;
    std::string description() const;

    // Returns how many of these buildings a club may have.
    int maxInstances(int stadiumLevel) const;
    // Returns the stadium level that allows one more building; 0 for none.
    int nextStadiumLevel(int stadiumLevel) const;

    // Duration and cost of the construction that leads to a level.
    int time(int level) const; // in milliseconds
    int cost(int level) const;
    // What a building of this level holds, brings or saves; the meaning depends on the type.
    double value(int level) const;
    // Money an hour; 0 for types that bring none. The auction house's scout points an hour are its value().
    double production(int level) const;

    // Adds `positions` to reservedPositions.
    void registerReservedPositions() const;
    // Returns whether this type may stand on a slot. Call registerReservedPositions() of all types first.
    bool isAvailablePosition(int position) const;
    static inline std::vector<int> reservedPositions; // all slots that are reserved for certain types

    // Coefficients of the figures by level.
    double costBase = 0;
    double costRate = 0;
    double timeBase = 0;
    double timeRate = 0;
    double valueBase = 0;
    double valueRate = 0;
    double valuePow = 0;
    double productionBase = 0;
    double productionRate = 0;
    double productionPow = 0;

    const Fields& fields() const override;
};

}
