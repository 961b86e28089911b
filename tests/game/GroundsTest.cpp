/*
 * Checks that the buildings and the money shown by the game agree with the server while the player
 * collects, builds, moves and cancels. The game shows many effects before the server has confirmed
 * them, so the tests look at the state at once, again after the reply, and finally call compare,
 * which loads the server's view anew. Time passes in chosen steps, because collections by tap are
 * held back and sent together. The last test mixes random actions with random faults and expects
 * both sides to agree in the end.
 */
#include "GroundsTest.h"
#include "AnyTrouble.h"
#include "Seed.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <string>
#include <vector>

TEST_F(GroundsTest, CollectsByTapsInOneCall)
{
    start();
    Scope scope;
    int told = 0;
    grounds().signalBuildingsUpdated.listen(scope, [&] { ++told; });
    grounds().loadBuildings();
    program.loop.advance(1s);
    // Loading the list is announced once, however many buildings it holds.
    EXPECT_EQ(told, 1);

    const double money = team().money();
    std::vector<Promise<>> collected;
    for (const auto* type : { "snack", "shop" }) {
        collected.push_back(grounds().delayedPickupBuilding(first(type)));
        program.loop.advance(1s);
    }
    const double shown = team().money();
    EXPECT_GT(shown, money);
    // The money is shown at once, but two seconds after the first tap there is still no call. The
    // next 1.1 seconds bring a single call for both buildings, which resolves both promises.
    EXPECT_EQ(pickups(), 0);
    program.loop.advance(1100ms);
    EXPECT_EQ(pickups(), 1);
    EXPECT_TRUE(collected[0].resolved() && collected[1].resolved());
    EXPECT_GE(team().money(), shown);
    compare();
    // This tap needs no call: its promise is resolved on return, and the count of calls stays at
    // 1.
    EXPECT_TRUE(grounds().delayedPickupBuilding(first("stadium")).resolved());
    program.loop.advance(3s);
    EXPECT_EQ(pickups(), 1);
}

// The club may be loaded at any moment, even before the server hears of what was collected.
TEST_F(GroundsTest, AnOlderBalanceDoesNotRemoveCollectedMoney)
{
    start();
    const double money = team().money();
    // The first pass lets the server accept the collection, and the second lets it refuse. After a
    // refusal, compare expects the shown money to be taken back.
    for (const bool refused : { false, true }) {
        if (refused)
            host.cause({ .path = "/buildings/pickup", .times = 1, .code = "building.notFound" });
        grounds().delayedPickupBuilding(first(refused ? "shop" : "snack"));
        const double shown = team().money();
        EXPECT_GT(shown, money);
        // The reply holds a balance without the collected money, because the call for the
        // collection is still held back. The game has to add the waiting amount to it.
        main().cteam->loadTeam();
        program.loop.advance(1s);
        EXPECT_GE(team().money(), shown);
        program.loop.advance(2s);
        compare();
    }
}

// The server hears of one building at once, and of the other building a little later.
TEST_F(GroundsTest, ACollectionDoesNotRemoveTheMoneyOfTheOneBefore)
{
    start();
    grounds().delayedPickupBuilding(first("snack"));
    // Unlike the tap, this call isn't held back. Its reply comes while the snack is still unsent,
    // so the balance in it is too low by that amount and must not replace what is shown.
    grounds().pickupBuilding(first("shop"));
    const double shown = team().money();
    program.loop.advance(1s);
    EXPECT_EQ(pickups(), 1);
    EXPECT_GE(team().money(), shown);
    program.loop.advance(2s);
    EXPECT_EQ(pickups(), 2);
    compare();
}

TEST_F(GroundsTest, CreditsTicketsAsFarAsTheyFit)
{
    for (const bool byTap : { true, false }) {
        if (byTap)
            start();
        change([this](Value& club) {
            // The bank has room for 20000 of the 50000 in tickets, so 30000 must stay in the
            // stadium.
            club.set("money", grounds().getBankCapacity() - 20000);
            for (std::size_t place = 0; place < club["buildings"].size(); ++place)
                if (club["buildings"][place]["type"] == Value("stadium"))
                    club.at("buildings").at(place).set("moneyTickets", 50000);
        });
        const auto stadium = first("stadium");
        byTap ? grounds().delayedPickupBuilding(stadium) : grounds().pickupBuilding(stadium);
        EXPECT_EQ(team().money(), team().moneyMax());
        // A tap works out at once what remains. The direct call first shows the stadium as empty,
        // and the reply then brings back the 30000 that didn't fit.
        EXPECT_EQ(stadium->moneyTickets, byTap ? 30000 : 0);
        program.loop.advance(3s);
        EXPECT_EQ(stadium->moneyTickets, 30000);
        // With a full bank there is nothing to gain, so the promise is resolved without waiting
        // for a reply.
        EXPECT_TRUE(grounds().pickupBuilding(first("snack")).resolved());
        compare();
    }
}

TEST_F(GroundsTest, ConstructionWaitsForMoneyABuilderAndTheServer)
{
    start();
    change([](Value& club) { club.set("money", 500000); });
    const auto stadium = first("stadium"), shop = first("shop");
    const double money = team().money(), cost = stadium->upgradeCost();
    const int level = stadium->level;
    // The tap is still unsent when the upgrade begins, so the upgrade has to send it first.
    // Otherwise the server would work out the cost from a balance without this money.
    grounds().delayedPickupBuilding(first("snack"));
    const double collected = team().money() - money;
    const auto upgraded = grounds().upgradeBuilding(stadium);
    // Construction isn't shown in advance; it appears with the server's answer.
    EXPECT_FALSE(stadium->isUnderConstruction());
    program.loop.advance(500ms);
    ASSERT_TRUE(upgraded.resolved());
    EXPECT_TRUE(stadium->isUnderConstruction());
    EXPECT_NEAR(team().money(), money + collected - cost, 2);
    // The brace at the end of the second text keeps it from matching the longer path of the pickup
    // call.
    EXPECT_LT(Log::traces().find("request: POST /buildings/pickup"), Log::traces().find("request: POST /buildings {"));

    // The only builder is busy, so gems pay for the end of his work.
    const int price = stadium->acceleratePrice(), gems = team().premium();
    grounds().upgradeBuilding(shop);
    program.loop.advance(500ms);
    EXPECT_EQ(main().asked, std::vector<std::string> { "freeBuilder " + std::to_string(price) });
    EXPECT_EQ(team().premium(), gems - price);
    EXPECT_EQ(stadium->level, level + 1);
    EXPECT_TRUE(shop->isUnderConstruction());

    // The construction ends by itself, and the shop produces from then on.
    const double end = shop->buildingTime;
    program.loop.advance(Millis(shop->buildingRemainingTime()) + 100ms);
    EXPECT_FALSE(shop->isUnderConstruction());
    // Production counts from the planned end, not from the moment 100 ms later at which the game
    // has noticed it.
    EXPECT_EQ(shop->productionTime, end);
    compare();

    // No builder is paid for a building that the club can never afford.
    change([](Value& club) { club.set("money", 10); });
    const auto refused = grounds().addBuilding(make<Building>(nullptr, 0, 40), grounds().buildingTypes["stadium"]);
    program.loop.advance(100ms);
    EXPECT_TRUE(refused.rejected());
    EXPECT_EQ(main().errors, std::vector<std::string> { "building.upgradeStadium" });
}

TEST_F(GroundsTest, AnUpgradeKeepsTheMoneyThatTheBankHadNoRoomFor)
{
    start();
    for (const double room : { 0, 100 }) {
        change([&](Value& club) {
            club.set("money", team().moneyMax() - room);
            // A production time of 0 lies so far back that each producing building is full.
            for (std::size_t plot = 0; plot < club["buildings"].size(); ++plot)
                club.at("buildings").at(plot).set("productionTime", 0);
        });
        const auto shop = first(room ? "shop" : "snack");
        // The whole stock counts towards the cost, even if the bank has room for 0 or 100.
        // Limiting the balance before the cost is taken off would lose the rest.
        const double money = team().money() + shop->capacity() - shop->upgradeCost();
        grounds().upgradeBuilding(shop);
        program.loop.advance(2s);
        EXPECT_EQ(team().money(), std::floor(money));
        compare();
        // Cancelling frees the builder, whom the next pass needs for the other building.
        grounds().cancelBuilding(shop);
        program.loop.advance(1s);
    }
}

// On a slow line, the cancelled work still shows for a moment.
TEST_F(GroundsTest, ACancelledUpgradeIsNotFinished)
{
    start();
    const auto shop = first("shop");
    grounds().upgradeBuilding(shop);
    program.loop.advance(1s);
    grounds().cancelBuilding(shop);
    // No time passes between the two calls, so the building still looks as if it were under
    // construction. The game must then end up with what the server has.
    grounds().accelerateBuilding(shop);
    program.loop.advance(1s);
    compare();
}

TEST_F(GroundsTest, RevertsWhatTheServerRefuses)
{
    start();
    const auto snack = first("snack"), shop = first("shop");
    const int place = snack->position;
    host.cause({ .path = "/buildings/swap", .times = 1, .code = "building.notFound" });
    const auto moved = grounds().swapBuildings(snack, shop);
    // The swap shows at once and is undone on both buildings when the server refuses it.
    EXPECT_EQ(shop->position, place);
    program.loop.advance(1s);
    EXPECT_TRUE(moved.rejected());
    EXPECT_EQ(snack->position, place);

    // A list of buildings that was already on its way shows the old places.
    grounds().loadBuildings();
    // The list was requested first, so its reply describes the state before the swap. The newer
    // move must win over it.
    grounds().swapBuildings(snack, shop);
    program.loop.advance(1s);
    EXPECT_EQ(shop->position, place);
    compare();

    main().errors.clear();
    // A swap with itself is refused without an alert, whereas the stadium and a closed plot each
    // show one.
    EXPECT_TRUE(grounds().swapBuildings(snack, snack).rejected());
    EXPECT_TRUE(main().errors.empty());
    const auto closed = make<Building>(nullptr, 0, 30);
    for (const auto& target : { first("stadium"), closed })
        EXPECT_TRUE(grounds().swapBuildings(snack, target).rejected());
    const auto refusal = main().lang.t("error.building.reservedPosition");
    EXPECT_EQ(main().errors, std::vector(2, refusal));

    host.cause({ .path = "/buildings/pickup", .times = 1, .code = "building.notFound" });
    grounds().pickupBuilding(snack);
    program.loop.advance(1s);
    // The collection emptied the snack in advance, so the refusal has to give its stock back.
    EXPECT_GT(snack->stock(), 100);
    compare();
}

TEST_F(GroundsTest, ShowsTheOwnClubWithoutTheServer)
{
    start();
    program.loop.advance(6min);
    host.goDown();
    main().errors.clear();
    // Both requests are made while the server is down. They must be answered from the objects that
    // the game already holds, without an error being shown.
    const auto known = grounds().getBuildings();
    const auto club = main().cteam->getMyTeam();
    program.loop.advance(1min);
    EXPECT_EQ(known.value(), grounds().buildings);
    EXPECT_EQ(club.value(), main().team);
    EXPECT_TRUE(main().errors.empty());
}

TEST_F(GroundsTest, SendsWhatWasCollectedBeforeTheGameSleeps)
{
    start();
    grounds().delayedPickupBuilding(first("snack"));
    // The test doesn't wait for the delay of the tap: falling asleep has to send the collection at
    // once.
    main().external().device->signalDeactivated.dispatch();
    program.loop.runUntilIdle();
    EXPECT_EQ(pickups(), 1);
    compare();
}

TEST_F(GroundsTest, LooksAtOtherClubs)
{
    start();
    const auto loaded = grounds().loadFriendBuildings(7);
    program.loop.advance(1s);
    ASSERT_TRUE(loaded.resolved());
    EXPECT_GT(loaded.value().size(), 5);
    EXPECT_TRUE(std::ranges::any_of(loaded.value(), [](const auto& each) { return each->isActive(); }));
    // The buildings of the other club must not get into the list of the own club.
    compare();
}

namespace {

// A manager who does everything, and a server that fails in every way.
struct GroundsFaultsTest : GroundsTest {
    // Gives a number from 0 to count - 1, so count must be above 0. The unsigned modulo keeps the
    // result from being negative.
    int pick(int count) { return int(random() % unsigned(count)); }
    template <class T> T pickOf(const std::vector<T>& items)
    {
        // An empty list gives a default value, which is a null reference for buildings and types,
        // so callers have to test for it.
        return items.empty() ? T() : items[std::size_t(pick(int(items.size())))];
    }
    // A fault may restart the game at any step. The order matters: the state of the game is read
    // only once a running root is known, and the club last.
    bool isPlaying() { return Roots::current().running() && !main().disposed() && main().cbuilding && main().team; }

    // Does one random action. Collecting by tap is the most frequent, as it takes three of the
    // twelve numbers.
    void play()
    {
        if (!isPlaying() || grounds().buildings.empty())
            return;
        const auto building = pickOf(grounds().buildings);
        const auto work = pickOf(grounds().getWIPBuildings());
        switch (pick(12)) {
        case 0:
            if (const auto slot = grounds().getFirstEmptySlot())
                if (const auto type = pickOf(grounds().getAvailableBuildingTypes(slot->position)))
                    grounds().addBuilding(slot, type);
            break;
        case 1:
            if (building->isUpgradable())
                grounds().upgradeBuilding(building);
            break;
        case 2:
            if (work)
                grounds().cancelBuilding(work);
            break;
        case 3:
            if (work)
                grounds().accelerateBuilding(work);
            break;
        case 4:
            // Both may be the same building or a plot that can't be moved, so refused swaps are
            // part of the test.
            grounds().swapBuildings(building, pickOf(grounds().buildings));
            break;
        case 5:
            grounds().unlockPosition(int(grounds().buildings.size()), pick(2));
            break;
        case 6:
            grounds().pickupBuilding(building);
            break;
        case 7:
            grounds().loadBuildings();
            break;
        case 8:
            main().external().device->signalDeactivated.dispatch();
            // The game sleeps for up to a minute between the two signals.
            program.loop.advance(Millis(pick(60000)));
            main().external().device->signalActivated.dispatch();
            break;
        default:
            grounds().delayedPickupBuilding(building);
        }
    }
    // Causes one random fault: ended sessions, a server that is down, a restart of the game, or
    // trouble with one of the paths.
    void disturb()
    {
        static constexpr const char* PATHS[] { "/buildings", "/buildings/pickup", "/buildings/swap", "/connect", "" };
        server::Trouble trouble;
        switch (pick(9)) {
        case 0:
            return host.endSessions();
        case 1:
            return host.goDown();
        case 2:
            return void(main().booter->reboot());
        case 3:
            trouble = { .times = 1 + pick(3), .code = pick(2) ? "serverIsLoading" : "building.notFound" };
            break;
        default:
            trouble = anyTrouble(random);
        }
        // Set after the switch, since the branches above assign the whole trouble and would
        // overwrite the path.
        trouble.path = PATHS[pick(5)];
        host.cause(trouble);
    }

    std::mt19937 random;
};

}

TEST_F(GroundsFaultsTest, TheGameAgreesWithTheServerAfterAnyFaults)
{
    // The same seed repeats the same choices, so a failure can be reproduced.
    random.seed(seedOr(11));

    start();
    Value member = host.store().load("member", main().memberId());
    member.set("premium", 100000); // never has to visit the store
    host.store().save("member", main().memberId(), member);
    // The empty edit changes nothing in the club, but it makes the game load again and thereby
    // learn of the new gems.
    change([](Value&) { });
    const auto levels = [this] {
        int sum = 0;
        for (const auto& building : grounds().buildings)
            sum += building->level;
        return sum;
    };
    const int before = levels();
    for (int round = 0; round < 4 && !HasFailure(); ++round) {
        // Half of the rounds are without faults: nothing may have to be reloaded in these.
        const bool disturbed = round % 2;
        for (int step = 0; step < 50; ++step) {
            play();
            if (disturbed && !pick(6))
                disturb();
            // Seven steps in eight last under 3 seconds, so actions overlap with open calls. The
            // others last up to two and a half minutes, which lets constructions end.
            program.loop.advance(Millis(pick(8) ? pick(3000) : pick(150000)));
        }
        host.goUp();
        host.endTroubles();
        // With the faults gone, a minute is left for repeated calls to get through before anything
        // is compared.
        program.loop.advance(60s);
        if (!main().loadCompleted) { // the game waits for the manager to try again
            Roots::current().reboot();
            program.loop.advance(5s);
        }
        // Loading after an undisturbed round would hide a difference that the game itself had
        // caused.
        if (disturbed)
            load();
        compare();
    }
    // Shows that the random actions really got something built; a game that did nothing would
    // agree with the server too.
    EXPECT_GT(levels(), before);
}
