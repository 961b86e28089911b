/*
 * Carries out the manager's actions on his buildings. Paid actions check the balance, wait for the
 * server and then change the team and the building, so a failed call leaves both as they were.
 * Collections and moves show at once and raise _changes, which makes lists requested earlier out
 * of date. Collected money passes from collect() through a batch, or directly, to
 * pickupBuildings(). Until the server replies it is counted in the team's unsentEarnings.
 */
#include "core/Log.h"
#include "core/TimeUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/team/CTeam.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace game {

// Time from the last tap until the server hears of what was collected.
constexpr Millis PICKUP_DELAY = 2s;

Promise<CBuilding::Buildings> CBuilding::unlockPosition(int position, bool premium)
{
    log<CBuilding>().info("unlockPosition", position, premium);
    // Read once, so the amount that is checked, sent and paid stays the same even if a list with
    // new prices arrives during the waits.
    const double price = premium ? positionPricePremium : positionPriceMoney;
    if (premium)
        co_await cmain.cteam->hasPremium(toInt(price), "unlockSlot");
    else
        co_await cmain.cteam->hasMoney(toInt(price));

    pickupPendingBuildings(); // else the list would bring their money back
    const auto changes = _changes;
    const Value json = co_await server().unlockBuildingPosition(position, premium, price);
    team().pay(premium ? Price { .premium = toInt(price) } : Price { .money = price });
    co_return co_await mergeBuildings(json, changes);
}

// Checks the money before a builder is paid for, too: he is of no use if the construction can't be paid.
Promise<> CBuilding::prepareConstruction(int cost)
{
    // A cost that reaches the bank's limit is checked before freeBuilder() can spend premium
    // currency. With a limit of 1000, a cost of 1000 is checked here, while 999 goes straight to
    // the builder.
    if (cost >= team().moneyMax())
        co_await cmain.cteam->hasMoney(cost);
    co_await freeBuilder();
    // Checked after the builder, because the balance may have changed while the manager was asked.
    co_await cmain.cteam->hasMoney(cost);
}

Promise<Ref<Building>> CBuilding::addBuilding(Ref<Building> building, Ref<BuildingType> buildingType)
{
    log<CBuilding>().info("addBuilding", building->toString(), buildingType->type);
    if (buildingType->number >= buildingType->maxInstances(stadiumLevel())) {
        // With max 1, 5 and one building at stadium level 3, the message names level 5. It gets 0
        // if no further level allows another.
        const int level = buildingType->nextStadiumLevel(stadiumLevel());
        const Failure refusal(
            Failure::Kind::Refused, "building.upgradeStadium", Value::record({ { "stadiumLevel", level } }));
        cmain.ui->showError(refusal).silent();
        // The message is already on the screen; the throw tells the caller that nothing was built.
        throw refusal;
    }
    const int cost = buildingType->cost(1);
    co_await prepareConstruction(cost);
    const Value json
        = co_await cmain.ui->withLoadingModal(server().addBuilding(buildingType->type, building->position, cost));
    team().pay({ .money = double(cost) });
    // handleBuilding() doesn't count buildings; only a full list counts them anew. Without this
    // the type would seem to have room for one more.
    ++buildingType->number;
    handleBuilding(building, json);
    // Comes after the slot is filled: if this was the stadium, the other slots open now.
    unlockFreePositions();
    co_return building;
}

Promise<Ref<Building>> CBuilding::upgradeBuilding(Ref<Building> building)
{
    log<CBuilding>().info("upgradeBuilding", building->toString());
    const int cost = toInt(building->upgradeCost());
    co_await prepareConstruction(cost);
    // What the bank has no room for is collected by the server as soon as the upgrade is paid.
    const bool isTooMuch = team().money() + building->stock() > team().moneyMax();
    if (!isTooMuch)
        co_await pickupBuilding(building);
    const Value json = co_await cmain.ui->withLoadingModal(server().upgradeBuilding(building->buildingId, cost));
    team().pay({ .money = double(cost) });
    // How much the server credited isn't known here, so the team is loaded again.
    if (isTooMuch)
        reload(Area::Team);
    co_return handleBuilding(building, json);
}

Promise<Ref<Building>> CBuilding::cancelBuilding(Ref<Building> building)
{
    log<CBuilding>().info("cancelBuilding", building->toString());
    // Both values must be read before the reply is applied, since they describe the building as it
    // was during the construction.
    const double refund = building->upgradeCost();
    const bool isNew = !building->level;
    Value json = co_await server().cancelBuilding(building->buildingId);
    json.remove("moneyTickets"); // the manager may have collected it since
    // If the bank has no room for the refund, the server may still have credited it.
    if (team().earn(refund) < refund)
        reload(Area::Team);
    // A building of level 0 was never finished, so its slot becomes empty. One that was being
    // upgraded keeps its type and its place in the count.
    if (isNew)
        clear(*building);
    handleBuilding(building, json);
    // If the cancelled building was the first stadium, the other slots are locked again.
    unlockFreePositions();
    co_return building;
}

Promise<> CBuilding::deleteBuilding(Ref<Building> building)
{
    log<CBuilding>().info("deleteBuilding", building->toString());
    const Value json = co_await server().deleteBuilding(building->buildingId);
    clear(*building);
    handleBuilding(building, json);
    unlockFreePositions();
}

void CBuilding::clear(Building& building)
{
    // The count has to go down while the type is still known. A slot without a type was not
    // counted.
    if (building.type)
        --building.type->number;
    building.type = nullptr;
}

Promise<Ref<Building>> CBuilding::accelerateBuilding(Ref<Building> building, bool confirm)
{
    log<CBuilding>().info("accelerateBuilding", building->toString(), confirm);
    // Taken before the question, so the manager pays no more than he was shown, however long he
    // hesitates.
    const int price = building->acceleratePrice();
    co_await cmain.cteam->hasPremium(price, "accelerateBuilding", {}, confirm);
    co_return co_await finishBuilding(building, price);
}

Promise<Ref<Building>> CBuilding::finishBuilding(Ref<Building> building, int price)
{
    if (!building->isUnderConstruction()) // it may have ended while the manager was asked
        co_return building;
    // The level is fixed before the call, because the local timer may raise it during the wait.
    const int level = building->level + 1;
    const Value json = co_await cmain.ui->withLoadingModal(server().accelerateBuilding(building->buildingId, price));
    // Applied before the next check, because the server's balances count even if the construction
    // has ended meanwhile.
    team().updateBalances(json);
    if (!building->isUnderConstruction()) // it may have ended or been cancelled while the server was asked
        co_return building;
    co_return handleBuilding(building, { { "level", level }, { "productionTime", TimeUtils::now() } });
}

Promise<> CBuilding::freeBuilder()
{
    const auto works = getWIPBuildings();
    // The team is tested first because team() dereferences it. The test for an empty list protects
    // the dereference of the minimum below.
    if (!cmain.team || team().busyBuilders() < team().builders() || works.empty())
        co_return;
    const auto cheapest = *std::ranges::min_element(works, {}, &Building::acceleratePrice);
    const int price = cheapest->acceleratePrice();
    co_await cmain.cteam->hasPremium(price, "freeBuilder", { { "building", cheapest->title() } });
    // If the construction ended during the question, this returns without a payment, and its
    // builder is free anyway.
    co_await finishBuilding(cheapest, price);
}

Promise<> CBuilding::pickupBuilding(Ref<Building> building)
{
    log<CBuilding>().info("pickupBuilding", building->toString());
    if (!collect(*building, false))
        co_return;
    co_await pickupBuildings({ building });
}

Promise<> CBuilding::delayedPickupBuilding(Ref<Building> building)
{
    log<CBuilding>().info("delayedPickupBuilding", building->toString());
    // With nothing collected there is nothing to send, so the caller gets a finished promise and
    // the running delay isn't extended.
    if (!collect(*building, true))
        return resolvedWith();
    if (!_batch)
        _batch.emplace();
    _batch->buildings.push_back(building);
    // Each successful tap starts the delay again: taps at 0 and 1.5 seconds lead to one call at
    // 3.5 seconds. Their callers share one promise.
    _onBatch = delayedCall(life(), PICKUP_DELAY, [this] { pickupPendingBuildings(); });
    return _batch->sent.promise();
}

void CBuilding::pickupPendingBuildings()
{
    _onBatch.end();
    // The batch is taken out before it is sent, so a tap during the call starts a new one. Without
    // a batch this does nothing.
    if (const auto batch = std::exchange(_batch, std::nullopt))
        batch->sent.resolve(pickupBuildings(batch->buildings));
}

Promise<> CBuilding::pickupBuildings(Buildings picked)
{
    log<CBuilding>().info("pickupBuildings", picked.size());
    std::vector<int> ids;
    double sent = 0;
    for (const auto& building : picked) {
        ids.push_back(building->buildingId);
        // Emptying `collected` hands the sum over to this call. A building that is in the batch
        // twice adds its money once, and later taps count for the next call.
        sent += std::exchange(building->collected, 0);
    }
    const auto call = server().pickupBuildings(ids);
    // The sum leaves unsentEarnings whether the call succeeds or fails, and before the server's
    // balances are applied. A failure then skips the rest of the method.
    team().updateBalances(co_await call.always(life(), [this, sent] { team().unsentEarnings -= sent; }));
    for (const auto& building : picked) {
        // Production is counted anew from the reply, not from the tap.
        building->productionTime = TimeUtils::now();
        building->signalUpdated.dispatch();
        showProduction(*building);
    }
    // Money without room in the bank is still in the buildings on the server.
    if (team().money() >= team().moneyMax())
        reload(Area::Buildings);
}

bool CBuilding::collect(Building& building, bool keepsRest)
{
    const bool hasTickets = isSet(building.moneyTickets);
    const double stock = hasTickets ? building.moneyTickets : building.stock();
    // Fractions are dropped. The comparison also turns an unset stock into 0, where rounding alone
    // would pass NaN through the check below.
    const double amount = stock >= 1 ? std::floor(stock) : 0, room = team().moneyMax() - team().money();
    if (!amount || !(room > 0))
        return false;
    // Raised before anything is shown, so a list that is still on its way can't bring the money
    // back.
    ++_changes;
    if (hasTickets)
        building.moneyTickets = keepsRest ? std::max(amount - room, 0.0) : 0;
    else
        building.productionTime = TimeUtils::now();
    const double credited = team().earn(amount);
    // Counts what the bank took, not the whole amount. Both sums must grow alike, because
    // pickupBuildings() later subtracts one from the other.
    building.collected += credited;
    team().unsentEarnings += credited;
    building.signalPickup.dispatch(unsigned(credited));
    building.signalUpdated.dispatch();
    // At most five coins fly, however large the amount.
    cmain.cui->playMoneyFly(&building, unsigned(std::min(amount, 5.0)));
    cmain.csounds->playMoney();
    return true;
}

Promise<> CBuilding::swapBuildings(Ref<Building> building1, Ref<Building> building2)
{
    log<CBuilding>().info(
        "swapBuildings", building1 ? building1->toString() : "", building2 ? building2->toString() : "");
    if (!building1 || !building2 || building1 == building2)
        throw Failure(Failure::Kind::Refused);
    const auto fits = [](const Building& building, const Building& place) {
        return !place.isLocked() && (!building.type || building.type->isAvailablePosition(place.position));
    };
    // Both directions are tested, since each building takes the other's place. An empty slot has
    // no type and fits wherever the place isn't locked.
    if (!fits(*building1, *building2) || !fits(*building2, *building1)) {
        cmain.ui->showAlert(cmain.lang.t("error.building.reservedPosition")).silent();
        throw Failure(Failure::Kind::Refused);
    }
    ++_changes;
    swapPositions(*building1, *building2);
    try {
        // The positions are already swapped here. If building1 moved from 3 to 5, building2 now
        // has 3, so the call names 3 first and 5 second.
        co_await server().swapBuildings(building1->buildingId, building2->position, building1->position);
    } catch (const Failure&) {
        // Swapping a second time restores both positions, and the signals redraw them.
        swapPositions(*building1, *building2);
        throw;
    }
}

void CBuilding::swapPositions(Building& building1, Building& building2)
{
    std::swap(building1.position, building2.position);
    building1.signalUpdated.dispatch();
    building2.signalUpdated.dispatch();
}

Team& CBuilding::team() const { return *cmain.team; }

}
