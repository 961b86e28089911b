/*
 * Keeps the club's slots in step with the server and answers questions about them. A loaded list
 * passes through mergeBuildings() to handleBuildings(), which matches slots by position and lets
 * handleBuilding() update one object at a time. That method also sets a timer that finishes a
 * construction locally when its time is up. The counter _changes ties loading to collections and
 * moves: a list requested before the latest of them is dropped and requested again. init() must
 * fill the building types before a list is read, because the provider looks up their shared
 * objects by key.
 */
#include "game/building/CBuilding.h"

#include "core/Log.h"
#include "core/TimeUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/building/BuildingKind.h"
#include "game/tutorial/CTutorial.h"
#include "runtime/Sort.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace game {

// A date in the past gives a delay of 0, so a construction that is already due ends on the next
// turn of the loop.
static Millis delayUntil(double date) { return Millis(std::max(date - TimeUtils::now(), 0.0)); }

void CBuilding::construct()
{
    CCache::construct();
    // Taps may still be waiting for their delay when the connection is left, so they are sent at
    // that moment.
    server().signalLeaving.listen(life(), [this] { pickupPendingBuildings(); });
}

void CBuilding::init()
{
    log<CBuilding>().info("init");
    BuildingType::reservedPositions.clear(); // positions from the previous start of the game
    BuildingTypes types;
    JSONUtils::fromJSONArray(types, C::BUILDING_TYPES());
    // The whole loop must run before isAvailablePosition() is asked, since a type without slots of
    // its own is refused those that other types reserve.
    for (const auto& type : types) {
        type->registerReservedPositions();
        buildingTypes[type->type] = type;
    }
}

Promise<CBuilding::Buildings> CBuilding::getBuildings()
{
    log<CBuilding>().info("getBuildings");
    return getData([this] { return loadBuildings(); }, true);
}

Promise<CBuilding::Buildings> CBuilding::loadBuildings()
{
    log<CBuilding>().info("loadBuildings");
    // Waiting taps were counted in _changes before the copy below is taken, so mergeBuildings()
    // couldn't tell that the list lacks them. They have to be sent before the list is requested.
    pickupPendingBuildings();
    resetUpdateTime();
    const auto changes = _changes;
    const Value json = co_await server().loadBuildings();
    co_return co_await mergeBuildings(json, changes);
}

// A list from before the last collection or move would undo that on the screen, so it is loaded again.
Promise<CBuilding::Buildings> CBuilding::mergeBuildings(Value json, unsigned changes)
{
    // If _changes was 3 at the request and a tap made it 4 meanwhile, the list is dropped. This
    // repeats until a list arrives without a change in between.
    return changes == _changes ? resolvedWith(handleBuildings(json)) : loadBuildings();
}

CBuilding::Buildings CBuilding::handleBuildings(const Value& json)
{
    positionPriceMoney = json["money"].toNumber();
    positionPricePremium = json["premium"].toNumber();
    // The loop below counts from zero, including buildings whose first construction is still
    // running, because these have a type too.
    for (const auto& [key, type] : buildingTypes)
        type->number = 0;

    Buildings former = buildings, merged;
    for (const Value& item : json["list"].items()) {
        const int position = toInt(item["position"].toNumber());
        const auto known = std::ranges::find(former, position, &Building::position);
        const auto building = known == former.end() ? make<Building>(nullptr, 0, position) : *known;
        // Taking matched slots out leaves in `former` those that the server no longer lists.
        if (known != former.end())
            former.erase(known);
        merged.push_back(handleBuilding(building, item));
        if (building->type)
            ++building->type->number;
    }
    // Their timers must not fire later and report the end of a construction on a slot that the
    // club no longer has.
    for (const auto& gone : former)
        gone->completion.end();
    buildings = std::move(merged);

    // Looks for the stadium in `buildings`, so the new list must be in place by now.
    unlockFreePositions();
    onBuildingUpdate();
    setCache(buildings);
    return buildings;
}

Ref<Building> CBuilding::handleBuilding(Ref<Building> building, Value json)
{
    // Has to compare before the JSON is read into the building, which overwrites the old level.
    // Both a server reply and the local timer can bring the higher level.
    if (building->isUnderConstruction() && json["level"].toNumber() > building->level)
        cmain.csounds->playAchievement();
    json.remove("position"); // the manager may have moved the building since
    JSONUtils::fromJSON(building, json, provider());

    // The new data may have ended the construction or changed its end, so the old timer goes in
    // any case and is set anew if needed.
    building->completion.end();
    if (building->isUnderConstruction()) {
        // The server finishes the building at that moment without being asked, and so does the client.
        const Value completed { { "level", building->level + 1 }, { "productionTime", building->buildingTime } };
        building->completion = delayedCall(
            life(), delayUntil(building->buildingTime), [=, this] { handleBuilding(building, completed); });
    }
    showProduction(*building);
    building->signalUpdated.dispatch();
    onBuildingUpdate();
    if (cmain.ctutorial)
        cmain.ctutorial->handleBuilding(*building);
    return building;
}

Promise<CBuilding::Buildings> CBuilding::loadFriendBuildings(int teamId)
{
    log<CBuilding>().info("loadFriendBuildings", teamId);
    const Value json = co_await server().loadBuildings(teamId);
    Buildings list;
    JSONUtils::fromJSONArray(list, json["list"], provider());
    // Entries that couldn't be read would break the loop below.
    std::erase(list, nullptr);
    for (const auto& building : list) {
        showProduction(*building);
        if (!building->isUnderConstruction())
            continue;
        // The call is bound to the building's own life, so a plain pointer is enough; a Ref would
        // let the waiting call keep the building alive. This shorter path leaves out the sound,
        // the tutorial and signalBuildingsUpdated, which concern the manager's own club.
        const auto complete = [each = building.get()] {
            ++each->level;
            // Production starts where the construction ended. The end date is emptied before
            // showProduction(), which skips buildings under construction.
            each->productionTime = std::exchange(each->buildingTime, NAN);
            showProduction(*each);
            each->signalUpdated.dispatch();
        };
        building->completion = delayedCall(building->life(), delayUntil(building->buildingTime), complete);
    }
    co_return list;
}

// Replaces the key of a building type by its shared object.
Ref<Model> CBuilding::buildingTypeProvider(const ModelType& type, const Value& value, Ref<Model> instance) const
{
    if (!type.is<BuildingType>())
        return JSONUtils::fromJSON(instance ? instance : type.create(), value, provider());
    const auto found = buildingTypes.find(value.text());
    // An unknown key gives null, so code that reads a building's type has to check it.
    return found == buildingTypes.end() ? nullptr : found->second;
}

ModelProvider CBuilding::provider() const
{
    return [this](const ModelType& type, const Value& value, Ref<Model> instance) {
        return buildingTypeProvider(type, value, std::move(instance));
    };
}

void CBuilding::onBuildingUpdate()
{
    // A zero delay gathers the updates of a whole list: each call replaces the waiting one, and
    // listeners hear once, after the current work is done.
    _onUpdate = delayedCall(life(), 0ms, [this] { signalBuildingsUpdated.dispatch(); });
}

void CBuilding::unlockFreePositions()
{
    const auto stadium = getBuildingAt(0);
    const bool locked = !stadium || stadium->isEmpty();
    for (const auto& building : buildings)
        if (building != stadium && std::exchange(building->locked, locked) != locked)
            building->signalUpdated.dispatch();
}

int CBuilding::stadiumLevel() const
{
    const auto stadiums = getBuildingsPerType("stadium");
    return stadiums.empty() ? 0 : stadiums.back()->level;
}

unsigned CBuilding::stadiumSkin() const
{
    const auto stadiums = getBuildingsPerType("stadium");
    return stadiums.empty() ? 1 : stadiums.back()->skin();
}

template <class F> CBuilding::BuildingTypes CBuilding::typesThat(F fit) const
{
    BuildingTypes types;
    for (const auto& [key, type] : buildingTypes)
        if (fit(*type))
            types.push_back(type);
    // The map yields the types by key. Comparing the addresses of their kinds brings them into the
    // order of the table that holds these kinds.
    std::ranges::sort(types, {}, [](const auto& type) { return &BuildingKind::of(type->type); });
    return types;
}

CBuilding::BuildingTypes CBuilding::getBuildingTypes(bool excludeStadium) const
{
    return typesThat([=](const BuildingType& type) { return !excludeStadium || type.type != "stadium"; });
}

CBuilding::BuildingTypes CBuilding::getAvailableBuildingTypes(int position) const
{
    return typesThat([=, level = stadiumLevel()](const BuildingType& type) {
        // The number includes buildings under construction, so a second one can't be started
        // beyond the limit while the first is being built.
        return type.number < type.maxInstances(level) && type.isAvailablePosition(position);
    });
}

std::vector<CBuilding::BuildingTypes> CBuilding::getUnlockedBuildingsList() const
{
    std::vector<BuildingTypes> list;
    const auto stadium = buildingTypes.find("stadium");
    // The index in the list is the stadium level, so a levelMax of 3 gives four lists. A level
    // that occurs twice in `max` still names the type once. Without a stadium type the list is
    // empty.
    for (int level = 0; stadium != buildingTypes.end() && level <= stadium->second->levelMax; ++level)
        list.push_back(typesThat([=](const BuildingType& type) { return std::ranges::count(type.max, level); }));
    return list;
}

CBuilding::Buildings CBuilding::sortBuildingsBy(Buildings list, std::string_view field, bool desc)
{
    // Buildings with equal values keep their order, in descending lists too, where reversing an
    // ascending list would turn them round.
    sortStable(list, [=](const Ref<Building>& one, const Ref<Building>& other) {
        const double difference = one->get(field).toNumber() - other->get(field).toNumber();
        return desc ? difference > 0 : difference < 0;
    });
    return list;
}

double CBuilding::getValuePerType(std::string_view typeName) const
{
    double sum = 0;
    for (const auto& building : getBuildingsPerType(typeName))
        if (const double value = building->value(); isSet(value))
            sum += value;
    return sum;
}

double CBuilding::getBankCapacity() const
{
    const double banks = getValuePerType("bank");
    // The base amount counts only below the threshold. With a threshold of 1000 and a base of 500,
    // banks of 800 give 1300, and banks of 2000 give 2000.
    return banks + (banks < C::MONEY_CAPACITY_BASE_THRESHOLD() ? C::MONEY_CAPACITY_BASE() : 0);
}

template <class F> CBuilding::Buildings CBuilding::buildingsThat(F fit) const
{
    Buildings found;
    std::ranges::copy_if(buildings, std::back_inserter(found), [&](const auto& building) { return fit(*building); });
    return found;
}

CBuilding::Buildings CBuilding::getWIPBuildings() const
{
    return buildingsThat([](const Building& building) { return building.isUnderConstruction(); });
}

CBuilding::Buildings CBuilding::getBuildingsPerType(std::string_view typeName) const
{
    return buildingsThat([=](const Building& building) { return building.type && building.type->type == typeName; });
}

static Ref<Building> firstOf(const CBuilding::Buildings& found) { return found.empty() ? nullptr : found.front(); }

Ref<Building> CBuilding::getFirstEmptySlot() const
{
    return firstOf(buildingsThat([](const Building& slot) { return slot.isEmpty() && !slot.isLocked(); }));
}

Ref<Building> CBuilding::getBuildingAt(int position) const
{
    // The position is no index into `buildings`: the list has the server's order, and a move
    // changes positions without reordering it.
    return firstOf(buildingsThat([=](const Building& building) { return building.position == position; }));
}

void CBuilding::activateBuildings(std::string_view typeName, double duration)
{
    for (const auto& building : getBuildingsPerType(typeName))
        activateBuilding(*building, duration);
}

void CBuilding::desactivateBuidings(std::string_view typeName)
{
    for (const auto& building : getBuildingsPerType(typeName))
        desactivateBuiding(*building);
}

void CBuilding::activateBuilding(Building& building, double duration)
{
    changeActivationTime(building, TimeUtils::now() + duration);
}

// Does not send signalBuildingsUpdated, whose listeners activate buildings.
void CBuilding::changeActivationTime(Building& building, double time)
{
    if (!isSet(time))
        building.activeTime = NAN;
    else if (!(building.activeTime >= time))
        building.activeTime = time;
    building.signalUpdated.dispatch();
}

void CBuilding::showProduction(Building& building)
{
    // While a construction runs, nothing is produced; handleBuilding() calls this again when it
    // ends.
    if (isSet(building.production()) && !building.isUnderConstruction())
        activateBuilding(building, building.fillingRemainingTime());
}

}
