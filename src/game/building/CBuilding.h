#pragma once

#include "core/Deferred.h"
#include "game/CCache.h"
#include "game/building/Building.h"

namespace game {

// The buildings of the manager's club: what stands on each slot, what it brings, and the actions of the manager.
class CBuilding : public CCache<std::vector<Ref<Building>>> {
public:
    using Buildings = std::vector<Ref<Building>>;
    using BuildingTypes = std::vector<Ref<BuildingType>>;

    using CCache::CCache;

    // The slots that the club owns, free ones too, in the server's order. Those still to be bought are missing. A slot
    // stays the same object when it is loaded anew.
    Buildings buildings;
    std::map<std::string, Ref<BuildingType>, std::less<>> buildingTypes;
    // Sent after buildings were loaded or removed, or a construction has begun or ended; at most once per turn of the
    // loop.
    Signal<> signalBuildingsUpdated;
    // Prices of the next slot; NaN until the buildings are loaded.
    double positionPriceMoney = NAN;
    double positionPricePremium = NAN;

    // Reads the building types from the configuration.
    void init();
    // Returns the cached buildings, if there are any. When a newer list arrives later, the buildings send
    // signalUpdated.
    Promise<Buildings> getBuildings();
    Promise<Buildings> loadBuildings();
    // Loads the buildings of another club. Their constructions end on time without loading them again.
    Promise<Buildings> loadFriendBuildings(int teamId);

    int stadiumLevel() const; // 0 until the first stadium is finished
    unsigned stadiumSkin() const; // the number of the stadium's picture; 1 without a stadium

    // All lists of types are in the order of BuildingKind::ALL.
    BuildingTypes getBuildingTypes(bool excludeStadium = true) const;
    // Returns the types that fit the slot and of which the club may have one more. Doesn't check the money, or whether
    // the slot is free.
    BuildingTypes getAvailableBuildingTypes(int position) const;
    // Returns for each stadium level, from 0 on, the types of which it allows one more building.
    std::vector<BuildingTypes> getUnlockedBuildingsList() const;
    // Sorts by a field with numbers, such as "level".
    static Buildings sortBuildingsBy(Buildings list, std::string_view field, bool desc = false);

    // These return the sum of Building::value() of the club's buildings of one type; 0 without such a building.
    double getStadiumCapacity() const { return getValuePerType("stadium"); } // seats
    double getTrainingBonus() const { return getValuePerType("training"); } // 0.1 for 10%
    double getQualityBonus() const { return getValuePerType("strategy"); } // 0.1 for 10%
    double getInfirmaryBonus() const { return getValuePerType("infirmary"); } // 0.1 to regain energy in 10% less time
    double getFinanceBonus() const { return std::floor(getValuePerType("finance")); } // money a day
    double getAuctionsProduction() const { return getValuePerType("auctions"); } // recruiter points an hour
    double getWarReward() const { return getValuePerType("guild"); } // scout points for a won war
    double getGearDiscount() const { return getValuePerType("gear"); } // 0.1 for 10%

    double getBankCapacity() const; // the most money that the club can have

    Buildings getWIPBuildings() const; // under construction
    Buildings getBuildingsPerType(std::string_view typeName) const;
    // These return null if no slot fits.
    Ref<Building> getFirstEmptySlot() const; // leaves out locked slots
    Ref<Building> getBuildingAt(int position) const;

    // These change the buildings when the server has replied. If money or a free builder is missing, they first offer
    // to buy that.
    Promise<Buildings> unlockPosition(int position, bool premium = false);
    Promise<Ref<Building>> addBuilding(Ref<Building> building, Ref<BuildingType> buildingType);
    Promise<Ref<Building>> upgradeBuilding(Ref<Building> building);
    Promise<Ref<Building>> cancelBuilding(Ref<Building> building); // ends a construction and refunds its cost
    Promise<> deleteBuilding(Ref<Building> building); // without a refund
    // Finishes a construction at once for premium currency. Without `confirm`, the manager isn't asked first.
    Promise<Ref<Building>> accelerateBuilding(Ref<Building> building, bool confirm = true);
    // If all builders are busy, finishes the construction for which that costs the least premium currency. Asks the
    // manager first, unless it costs nothing.
    Promise<> freeBuilder();

    // These show their result before the server replies. delayedPickupBuilding() collects several taps for one call.
    Promise<> pickupBuilding(Ref<Building> building);
    Promise<> delayedPickupBuilding(Ref<Building> building);
    Promise<> swapBuildings(Ref<Building> building1, Ref<Building> building2);
    // Sends the taps that delayedPickupBuilding() has collected.
    void pickupPendingBuildings();
    // Tells the server that the money of these buildings was collected, which the club already shows.
    Promise<> pickupBuildings(Buildings picked);

    // Shows an activity in the buildings for `duration` milliseconds, unless their present activity lasts longer.
    void activateBuildings(std::string_view typeName, double duration);
    static void activateBuilding(Building& building, double duration);
    void desactivateBuidings(std::string_view typeName);
    static void desactivateBuiding(Building& building) { changeActivationTime(building, NAN); }

protected:
    void construct() override;

    Buildings handleBuildings(const Value& json);
    Ref<Building> handleBuilding(Ref<Building> building, Value json);
    Ref<Model> buildingTypeProvider(const ModelType& type, const Value& value, Ref<Model> instance) const;
    void onBuildingUpdate();
    // Until the stadium's construction begins, locks all other slots. Afterwards only those are locked that were never
    // bought.
    void unlockFreePositions();
    double getValuePerType(std::string_view typeName) const;

    static void swapPositions(Building& building1, Building& building2);
    // Sets the end of the activity, unless the present one is later. NaN or 0 ends the activity at once.
    static void changeActivationTime(Building& building, double time);

private:
    // Buildings tapped by the manager whose collection is not sent yet.
    struct Batch {
        Deferred<> sent;
        Buildings buildings;
    };

    ModelProvider provider() const;
    template <class F> BuildingTypes typesThat(F fit) const;
    template <class F> Buildings buildingsThat(F fit) const;
    // Shows a building as active until its storage is full.
    static void showProduction(Building& building);

    // Takes over a list from the server. `changes` is what _changes was when the list was requested: if it has grown
    // since, the list is out of date and loaded again.
    Promise<Buildings> mergeBuildings(Value json, unsigned changes);
    Promise<> prepareConstruction(int cost);
    // Finishes a construction for no more than that price, unless it has ended by itself.
    Promise<Ref<Building>> finishBuilding(Ref<Building> building, int price);
    static void clear(Building& building);
    // Shows the building's money as the club's. Returns false if there is nothing to collect, or no room. Ticket
    // money that doesn't fit stays visible in the stadium with `keepsRest`; otherwise it is hidden until the next
    // reload.
    bool collect(Building& building, bool keepsRest);

    Team& team() const;

    Handle _onUpdate;
    Handle _onBatch;
    std::optional<Batch> _batch;
    // Counts collections and moves, which show before the server knows of them.
    unsigned _changes = 0;
};

}
