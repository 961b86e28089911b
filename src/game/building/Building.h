#pragma once

#include "game/building/BuildingType.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// A slot of a club's map, with what stands on it. Figures and times that it hasn't are NaN: those of a free slot, of
// level 0, of the level after the last one.
class Building : public Model {
public:
    explicit Building(Ref<BuildingType> what = nullptr, int level_ = 0, int position_ = 0);

    int buildingId = 0; // 0 for a slot that isn't open yet
    Ref<BuildingType> type; // null for a free slot
    int level = 0; // without the one under construction
    int position = 0; // on the map; the stadium's is 0
    double buildingTime = NAN; // the end of its construction
    double productionTime = NAN; // what it holds has come since then
    double moneyTickets = 0; // to be collected
    double collected = 0; // shows as money of the club, and the server has yet to hear of it
    bool locked = false;
    double activeTime = NAN; // until then something goes on in it

    Handle completion; // what ends its construction here

    Signal<> signalUpdated;
    Signal<unsigned> signalPickup; // how much was collected
    Signal<bool, bool> signalSelect; // whether it is selected, and whether it jumps

    const std::string& typeName() const; // empty for a free slot
    std::string title() const;
    std::string description() const;
    bool isStadium() const { return typeName() == "stadium"; }
    bool isEmpty() const { return !type; }
    bool isLocked() const { return locked || !buildingId; }
    bool isUpgradable() const { return type && level < type->levelMax; }
    bool isUnderConstruction() const { return isSet(buildingTime); }
    bool isActive() const { return activeRemainingTime() > 0; }

    double value() const;
    double valueNextLevel() const;
    double production() const; // an hour
    double productionNextLevel() const;
    double capacity() const; // the most that it holds
    double capacityNextLevel() const;
    double upgradeCost() const;
    double upgradeDuration() const;

    // Dates and durations are in milliseconds.
    double productionStartTime() const;
    double fillingDuration() const;
    double fillingTime() const;
    double fillingRemainingTime() const;
    double minPickupDelay() const;
    double minPickupTime() const;
    // From when a tap on the map collects.
    double autoPickupDelay() const;
    double autoPickupTime() const;
    double stock() const;
    double buildingRemainingTime() const;
    double activeRemainingTime() const;

    int acceleratePrice() const; // in premium currency
    unsigned skin() const; // which picture

    // A duration in its two largest units: 1d 5h.
    static std::string timeString(double milliseconds);

    const Fields& fields() const override;
    std::string toString() const;
};

}
