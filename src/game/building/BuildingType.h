#pragma once

#include "core/Model.h"
#include "game/Forward.h"

#include <vector>

namespace game {

// A kind of building, as the configuration describes it.
class BuildingType : public Model {
public:
    std::string type; // its key
    std::vector<int> positions; // the slots kept for it; without any it may stand on those that no type keeps
    std::vector<int> max; // the stadium levels from which there may be one more, ascending
    int levelMax = 0;
    int number = 0; // how many the club has

    std::string name() const;
    std::string description() const;

    int maxInstances(int stadiumLevel) const;
    // The stadium level that allows one more, 0 for none.
    int nextStadiumLevel(int stadiumLevel) const;

    // Of the work that leads to a level.
    int time(int level) const; // in milliseconds
    int cost(int level) const;
    // What it holds, brings or saves at a level, by its type.
    double value(int level) const;
    double production(int level) const; // of money, an hour

    void registerReservedPositions() const;
    // Right once every type has registered its own.
    bool isAvailablePosition(int position) const;
    static inline std::vector<int> reservedPositions;

    // How the figures grow with the level.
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
