#pragma once

#include "core/Deferred.h"
#include "game/CCache.h"
#include "game/building/Building.h"

namespace game {

// The club's grounds: what stands on each slot, what it is good for, and what the manager does with it.
class CBuilding : public CCache<std::vector<Ref<Building>>> {
public:
    using Buildings = std::vector<Ref<Building>>;
    using BuildingTypes = std::vector<Ref<BuildingType>>;

    using CCache::CCache;

    // In the server's order. A slot keeps its object when it is loaded anew.
    Buildings buildings;
    std::map<std::string, Ref<BuildingType>, std::less<>> buildingTypes;
    Signal<> signalBuildingsUpdated; // once, after all that changed in a turn
    // Of the next slot.
    double positionPriceMoney = NAN;
    double positionPricePremium = NAN;

    // Makes the types from the configuration.
    void init();
    // What is known, at once. What a newer list brings, each of them tells.
    Promise<Buildings> getBuildings();
    Promise<Buildings> loadBuildings();
    // Of another club. They stay up to date by themselves.
    Promise<Buildings> loadFriendBuildings(int teamId);

    int stadiumLevel() const; // 0 without one
    unsigned stadiumSkin() const;

    // Types always come in the same order.
    BuildingTypes getBuildingTypes(bool excludeStadium = true) const;
    // Those that may be built on a slot now.
    BuildingTypes getAvailableBuildingTypes(int position) const;
    // By stadium level: the types of which it allows one more.
    std::vector<BuildingTypes> getUnlockedBuildingsList() const;
    // By the number that stands in a field of that name.
    static Buildings sortBuildingsBy(Buildings list, std::string_view field, bool desc = false);

    double getStadiumCapacity() const { return getValuePerType("stadium"); }
    double getTrainingBonus() const { return getValuePerType("training"); }
    double getQualityBonus() const { return getValuePerType("strategy"); }
    double getInfirmaryBonus() const { return getValuePerType("infirmary"); }
    double getFinanceBonus() const { return getValuePerType("finance"); }
    double getAuctionsProduction() const { return getValuePerType("auctions"); }
    double getWarReward() const { return getValuePerType("guild"); }
    double getGearDiscount() const { return getValuePerType("gear"); }
    double getBankCapacity() const;

    Buildings getWIPBuildings() const; // under construction
    Buildings getBuildingsPerType(std::string_view typeName) const;
    // Null when there is none.
    Ref<Building> getFirstEmptySlot() const;
    Ref<Building> getBuildingAt(int position) const;

    // These change the grounds with the server's reply. Each first asks for what is missing: money, a free builder.
    Promise<Buildings> unlockPosition(int position, bool premium = false);
    Promise<Ref<Building>> addBuilding(Ref<Building> building, Ref<BuildingType> buildingType);
    Promise<Ref<Building>> upgradeBuilding(Ref<Building> building);
    Promise<Ref<Building>> cancelBuilding(Ref<Building> building);
    Promise<Ref<Building>> accelerateBuilding(Ref<Building> building, bool confirm = true);
    Promise<> deleteBuilding(Ref<Building> building);
    // When all builders are busy, finishes the work that costs least.
    Promise<> freeBuilder();

    // These show at once. A tap on the map waits for more before the server hears of it.
    Promise<> pickupBuilding(Ref<Building> building);
    Promise<> delayedPickupBuilding(Ref<Building> building);
    Promise<> pickupBuildings(Buildings picked);
    Promise<> swapBuildings(Ref<Building> building1, Ref<Building> building2);

    // Something goes on in a building for so many milliseconds, unless it already does for longer.
    void activateBuildings(std::string_view typeName, double duration);
    static void activateBuilding(Building& building, double duration);
    void desactivateBuidings(std::string_view typeName);

protected:
    void construct() override;

    Buildings handleBuildings(const Value& json);
    Ref<Building> handleBuilding(Ref<Building> building, Value json);
    Ref<Model> buildingTypeProvider(const ModelType& type, const Value& value, Ref<Model> instance) const;
    void onBuildingUpdate();
    void unlockFreePositions();
    double getValuePerType(std::string_view typeName) const;

    // Tells the server at once.
    void pickupPendingBuildings();
    static void swapPositions(Building& building1, Building& building2);

private:
    // Collected by taps, and not sent yet.
    struct Batch {
        Deferred<> sent;
        Buildings buildings;
    };

    ModelProvider provider() const;
    template <class F> BuildingTypes typesThat(F fit) const;
    template <class F> Buildings buildingsThat(F fit) const;
    static void followProduction(Building& building);

    Promise<Buildings> mergeBuildings(Value json, unsigned changes);
    Promise<> prepareWork(int cost);
    static void clear(Building& building);
    bool collect(Building& building, bool keepsRest);

    Team& team() const;

    Handle _onUpdate;
    Handle _onBatch;
    std::optional<Batch> _batch;
    // Collections and moves so far: they show before the server knows of them.
    unsigned _changes = 0;
};

}
