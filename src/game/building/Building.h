#pragma once

#include "game/building/BuildingType.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// A slot of a club's map, with the building on it. Unknown figures and times are NaN: those of a free slot, of level 0,
// and of the level after the last one.
class Building : public Model {
public:
    explicit Building(Ref<BuildingType> what = nullptr, int level_ = 0, int position_ = 0);

    int buildingId = 0; // 0 while the slot is locked
    Ref<BuildingType> type; // null for a free slot
    int level = 0; // the level under construction doesn't count yet
    int position = 0; // the number of the slot; the stadium's is 0
    double buildingTime = NAN; // when the construction ends
    double productionTime = NAN; // money has been collecting in the building since then
    double moneyTickets = 0; // ticket money in the stadium, to be collected; 0 in other buildings
    double collected = 0; // money that the club already shows, but the server doesn't know of yet
    bool locked = false; // until the club has a stadium, true for all slots but the stadium's; see isLocked()
    double activeTime = NAN; // when the building stops being shown at work; if it produces money, when it is full

    Handle completion; // the timer that ends the construction in the client

    Signal<> signalUpdated;
    Signal<unsigned> signalPickup; // the money that was collected
    Signal<bool, bool> signalSelect; // whether the building is selected, and whether it jumps

    const std::string& typeName() const; // empty for a free slot
    std::string title() const; // name and level; empty for a free slot
    std::string description() const;
    bool isStadium() const { return typeName() == "stadium"; }
    bool isEmpty() const { return !type; }
    bool isLocked() const { return locked || !buildingId; }
    bool isUpgradable() const { return type && level < type->levelMax; } // also true during a construction
    bool isUnderConstruction() const { return isSet(buildingTime); }
    bool isActive() const { return activeRemainingTime() > 0; }

    double value() const; // what the building holds, brings or saves; the meaning depends on the type
    double valueNextLevel() const;
    double production() const; // money an hour
    double productionNextLevel() const;
    double capacity() const; // the most produced money that can wait in the building; NaN if it produces none
    double stock() const; // produced money that waits now, without tickets; NaN if the building produces none
    double capacityNextLevel() const;
    double upgradeCost() const;
    double upgradeDuration() const;

    // Dates, since 1970, and durations in milliseconds. During a construction, production starts when that ends.
    double productionStartTime() const;
    // How long the building takes to be full, when it is full, and how long that is from now: negative once it is full.
    double fillingDuration() const;
    double fillingTime() const;
    double fillingRemainingTime() const;
    // How long the first unit of money takes, and when it is there.
    double minPickupDelay() const;
    double minPickupTime() const;
    // How long after the start of production a tap on the map collects the money instead of selecting the building, and
    // from when on. Ticket money can be collected at any time, for which autoPickupTime() returns 1.
    double autoPickupDelay() const;
    double autoPickupTime() const;
    // How long the construction, or the activity, still takes. NaN if there is none or its time is over.
    double buildingRemainingTime() const;
    double activeRemainingTime() const;

    int acceleratePrice() const; // for ending the construction now, in premium currency; 0 if there is none
    unsigned skin() const; // the number of its picture

    // Returns a duration in its largest unit and the next smaller one, which is left out if it is 0: 1d 5h.
    static std::string timeString(double milliseconds);

    const Fields& fields() const override;
    std::string toString() const;
};

}
