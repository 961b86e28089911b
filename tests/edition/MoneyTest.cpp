/*
 * Checks that the balances which the game shows agree with the server's records after purchases,
 * late answers and changes made elsewhere. The fixture founds a club that can make all the listed
 * deals, and its helpers write balances straight into the server's store or load the club again. A
 * deal is a function that returns a promise: a test starts it, runs the loop until the game asks
 * its question, accepts, and runs the loop again for the answer. The waiting times between these
 * steps decide what the game knows at each moment.
 */
#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "framework/view/VMiniGameLoading.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/finance/VSalariesPayed.h"
#include "game/guild/CGuild.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/CPayments.h"
#include "game/team/CTeam.h"
#include "game/tournament/CTournament.h"
#include "game/tutorial/CTutorial.h"
#include "services/videos/VideosAPI.h"
#include "ui/Button.h"

namespace {

// The function gets the game only when the deal is made, so a table can hold deals that depend on
// what earlier ones have changed.
struct Deal {
    const char* name;
    std::function<Promise<>(CMain& game)> make;
};

struct MoneyTest : ShownStartTest {
    MoneyTest() { host.world = found; }
    // Starts from a played village and changes only what the deals need.
    static void found(server::Office& office)
    {
        played("village")(office);
        auto& club = *office.club;
        office.earnGems(2000);
        club.recruiterPoints = 20000;
        club.feats.set("wins", 5);
        // Leaves each player something to heal for the healing deals.
        for (const auto& player : club.players)
            player->energy = 50;
        for (const auto& building : club.buildings)
            if (building->type == "auctions") // would bring points while the test looks
                building->type.clear();
        club.gearShopTime = office.now + C::DAY;
        // There is one offer for each currency, because buyGear() looks its gear up by priceType.
        // The offer for money has to be the first: MoneyThatWasJustCollectedCanBeSpent takes the
        // front of the shop.
        for (const auto& [type, currency, price] :
            { std::tuple("pads", "money", 50000), { "gloves", "recruiterPoints", 250 }, { "shoes", "premium", 60 } })
            club.gearShop.push_back({ { "gearId", price }, { "type", type }, { "level", 1 }, { "fullPrice", price },
                { "priceType", currency } });
    }
    void SetUp() override
    {
        start();
        program.loop.advance(2s);
    }
    // Writes to the server's record and then loads the club, so that both sides agree. A change of
    // main().team alone would leave the server with the old amount, and the next load would undo
    // it.
    void set(const char* balance, double amount)
    {
        const auto id = toText(main().team->teamId);
        Value club = host.store().load("club", id);
        club.set(balance, amount);
        host.store().save("club", id, club);
        load();
    }
    // Runs the loop for a second, so that the answer has arrived when the caller goes on.
    void load()
    {
        main().cteam->loadTeam();
        program.loop.advance(1s);
    }
    // All amounts become doubles, so that one comparison of two vectors covers every balance here.
    std::vector<double> balances()
    {
        const auto& club = *main().team;
        return { club.money(), double(club.premium()), double(club.heals()), double(club.recruiterPoints()),
            double(club.builders()) };
    }
    // Agrees to the question that the game asks first, if any.
    void accept()
    {
        // Without a dialog, or without a button of this name in it, nothing happens. Tables can
        // therefore mix deals that ask with deals that don't.
        const auto dialog = main().display->root()->layerDialogs.current;
        const auto isYes = [](const Button& button) { return button.name() == "accept"; };
        if (const auto* const yes = dialog ? first<Button>(*dialog, isYes) : nullptr)
            yes->click();
    }
    // Bids without a scout point, two seconds before the auction ends.
    Promise<> bidAtTheEnd(const Ref<Auction>& auction, Millis late = 0s)
    {
        // The clock goes to 3 s before the end, because set() runs the loop for 1 s while it loads
        // the club. That leaves the 2 s promised above.
        program.clock.moveTo(program.clock.elapsed() + Millis(auction->relativeTime()) - 3s);
        set("recruiterPoints", 0);
        // The delay begins only after set(), whose own load would otherwise be late too.
        if (late > 0s)
            host.cause({ .late = late });
        return main().cauction->bid(auction, auction->value + 1);
    }
    // Expects that the game shows at once what each deal has cost or brought.
    void expectBalances(std::initializer_list<Deal> deals)
    {
        // Each deal gets one second to open its question and another one for the answer.
        for (const auto& [name, make] : deals) {
            SCOPED_TRACE(name);
            const auto before = balances();
            const auto made = make(main());
            program.loop.advance(1s);
            accept();
            program.loop.advance(1s);
            EXPECT_TRUE(made.completed());
            // These balances are read before the club is loaded again. If the game forgot to show
            // a cost, they would equal the former ones; if it showed a wrong one, they would
            // differ from those after load().
            const auto after = balances();
            EXPECT_NE(after, before);
            load();
            EXPECT_EQ(after, balances());
            // A dialog left open would be the one that accept() finds during the next deal.
            main().cui->hideAllDialogs();
        }
    }
};

std::vector<Ref<Player>>& squad(CMain& game) { return game.team->players; }
// Takes the first building of the type, so the club must own at least one.
Ref<Building> first(CMain& game, const char* type) { return game.cbuilding->getBuildingsPerType(type).front(); }
Ref<Building> site(CMain& game) { return game.cbuilding->getWIPBuildings().front(); }
// Takes the number of plots as the next position: with 20 plots at 0 to 19, the next one is 20.
int nextPlot(CMain& game) { return int(game.cbuilding->buildings.size()); }
Promise<> buyGear(CMain& game, const char* currency)
{
    // The result of the search is used without a look at the end of the list, so the shop must
    // hold an offer in this currency.
    const auto& shop = game.cgears->shop;
    return game.cgears->buyGear(*std::ranges::find(shop, currency, [](const auto& gear) { return gear->priceType; }));
}
template <class Market> Promise<> bid(Market& market, const auto& offers, double more)
{
    return market.bid(offers.back(), offers.back()->value + more);
}

// A provider whose videos earn their reward at once.
struct Cinema : VideosService {
    using VideosService::VideosService;
    Promise<bool> getVideos(const std::string&, const std::string&) override { return resolvedWith(true); }
    Promise<> showVideo(const std::string&) override { return resolvedWith(); }
};

}

TEST_F(MoneyTest, ShowsWhatEachDealHasCost)
{
    // These two deals bring money. Those of the second table mostly spend, and need the 20 million
    // set in between: the bid for gear alone goes 5 million above the present value.
    expectBalances({
        { "collecting", [](CMain& game) { return game.cbuilding->pickupBuilding(first(game, "snack")); } },
        { "money", [](CMain& game) { return game.cteam->buyMoney(10000); } },
    });
    set("money", 2e7);
    // The deal named "achievement" reads feats.value(), so this promise must be resolved before
    // the table runs.
    const auto feats = main().cachievements->loadAchievements();
    program.loop.advance(1s);
    // The order matters, since deals use what earlier ones leave behind. Gear is bought before
    // "other gear" replaces the offers, "upgrade" starts the work that "acceleration" ends, and
    // "cancelling" needs a building that is still under way, such as the one that "building" has
    // begun.
    expectBalances({
        { "builder", [](CMain& game) { return game.cteam->buyBuilder(); } },
        { "scout points", [](CMain& game) { return game.cteam->buyRecruiterPoints(1000); } },
        { "med kits", [](CMain& game) { return game.cteam->buyHeals(60); } },
        { "players", [](CMain& game) { return game.cteam->buyPremiumPack(); } },
        { "instant training", [](CMain& game) { return game.cteam->premiumTraining(3); } },
        { "post", [](CMain& game) { return game.cteam->changePlayerPost(squad(game)[3], "QB"); } },
        { "healing", [](CMain& game) { return game.cteam->healPlayer(squad(game)[0], 1); } },
        { "healing of all", [](CMain& game) { return game.cteam->healPlayers(squad(game)); } },
        { "sale", [](CMain& game) { return game.cauction->createAuction(squad(game)[20], 0); } },
        { "bid for a player", [](CMain& game) { return bid(*game.cauction, game.cauction->auctions, 300); } },
        { "bid for gear", [](CMain& game) { return bid(*game.cgears, game.cgears->gears, 5e6); } },
        { "gear for money", [](CMain& game) { return buyGear(game, "money"); } },
        { "gear for scout points", [](CMain& game) { return buyGear(game, "recruiterPoints"); } },
        { "gear for gems", [](CMain& game) { return buyGear(game, "premium"); } },
        { "other gear", [](CMain& game) { return game.cgears->refresh(); } },
        { "guild", [](CMain& game) { return game.cguild->createGuild("Night Owls"); } },
        { "plot", [](CMain& game) { return game.cbuilding->unlockPosition(nextPlot(game)); } },
        { "plot for gems", [](CMain& game) { return game.cbuilding->unlockPosition(nextPlot(game), true); } },
        { "building",
            [](CMain& game) {
                // The slot is looked up when the deal is made, after the two deals above have
                // unlocked plots.
                const auto slot = game.cbuilding->getFirstEmptySlot();
                return game.cbuilding->addBuilding(slot, game.cbuilding->buildingTypes.at("auctions"));
            } },
        { "upgrade", [](CMain& game) { return game.cbuilding->upgradeBuilding(first(game, "stadium")); } },
        { "acceleration", [](CMain& game) { return game.cbuilding->accelerateBuilding(first(game, "stadium")); } },
        { "cancelling", [](CMain& game) { return game.cbuilding->cancelBuilding(site(game)); } },
        { "private tournament", [](CMain& game) { return game.ctournament->createTournament(8, 600000); } },
        { "achievement", [&](CMain& game) { return game.cachievements->completeAchievement(feats.value().front()); } },
    });
}

// On a slow line, a manager who sees nothing happen would pay again.
TEST_F(MoneyTest, NothingCanBeBoughtAgainWhileItsAnswerIsLate)
{
    const Deal deals[] {
        { "money", [](CMain& game) { return game.cteam->buyMoney(10000); } },
        { "builder", [](CMain& game) { return game.cteam->buyBuilder(); } },
        { "scout points", [](CMain& game) { return game.cteam->buyRecruiterPoints(1000); } },
        { "med kits", [](CMain& game) { return game.cteam->buyHeals(60); } },
        { "players", [](CMain& game) { return game.cteam->buyPremiumPack(); } },
        { "instant training", [](CMain& game) { return game.cteam->premiumTraining(3); } },
        { "other gear", [](CMain& game) { return game.cgears->refresh(); } },
    };
    for (const auto& [name, make] : deals) {
        make(main());
        program.loop.advance(1s);
        // The delay starts once the question is open, so it affects only what the agreement sets
        // off.
        host.cause({ .late = 4s });
        accept();
        program.loop.advance(2s);
        // Two of the four seconds have passed, so the answer is still under way and the cover has
        // to be there.
        const auto* const cover = ::first<VMiniGameLoading>(main().display->root()->layerModal);
        EXPECT_TRUE(cover && cover->visible()) << name;
        // The next deal has just one second to open its question, so the delay must not last into
        // it. The 5 s that follow also let the late answer arrive.
        host.endTroubles();
        program.loop.advance(5s);
    }
}

// Paydays, prizes and beaten bids bring something without him.
TEST_F(MoneyTest, NobodyBuysWhatHisClubHasEarned)
{
    // Sets the amount in the club's and in the member's record, but only where a record already
    // has that balance. Gems, for example, are read from the member's record in
    // NobodyPaysMoreThanHeWasShown.
    const auto keep = [&](int amount) {
        const std::pair<const char*, std::string> records[] { { "club", toText(main().team->teamId) },
            { "member", main().memberId() } };
        for (const auto& [kind, id] : records) {
            Value record = host.store().load(kind, id);
            for (const auto* balance : { "money", "premium", "heals", "recruiterPoints" })
                if (record.has(balance))
                    record.set(balance, amount);
            host.store().save(kind, id, record);
        }
    };
    // The game loads balances of 0, and then the server's records rise to 500 without the game
    // being told.
    const auto earn = [&] {
        keep(0);
        load();
        keep(500);
    };
    const Deal checks[] {
        { "money", [](CMain& game) { return game.cteam->hasMoney(500); } },
        { "gems", [](CMain& game) { return game.cteam->hasPremium(500, {}, {}, false); } },
        { "med kits", [](CMain& game) { return game.cteam->hasHeals(500); } },
        { "scout points", [](CMain& game) { return game.cteam->hasRecruiterPoints(500); } },
    };
    for (const auto& [name, check] : checks) {
        earn();
        const auto checked = check(main());
        program.loop.advance(1s);
        // The game still believes that it has nothing, so the check can resolve only if the game
        // asks the server before it gives up or offers a purchase.
        EXPECT_TRUE(checked.resolved()) << name;
        main().cui->hideAllDialogs();
    }
    // He also sees it before he wants to buy anything.
    earn();
    // The test requests nothing here; within 31 s the game has to load the new balance by itself.
    program.loop.advance(31s);
    EXPECT_EQ(main().team->money(), 500);
}

// The manager empties his buildings, and goes straight to the shop.
TEST_F(MoneyTest, MoneyThatWasJustCollectedCanBeSpent)
{
    // Only the clock moves, by ten hours, so that the buildings have something to collect.
    program.clock.moveTo(program.clock.elapsed() + 10h);
    set("money", 0);
    main().cgears->loadGears();
    main().cbuilding->loadBuildings();
    program.loop.advance(1s);
    // The loop doesn't run between these pickups and the purchase. The server's record still began
    // with no money, so the purchase can succeed only if the pickups count there first.
    for (const auto& building : main().cbuilding->buildings)
        main().cbuilding->delayedPickupBuilding(building);
    const auto gear = main().cgears->shop.front();
    ASSERT_EQ(gear->priceType, "money");
    ASSERT_GE(main().team->money(), gear->price);
    const auto bought = main().cgears->buyGear(gear);
    program.loop.advance(1s);
    EXPECT_TRUE(bought.resolved());
}

TEST_F(MoneyTest, NobodyBuysPointsForAnAuctionThatHasEnded)
{
    const auto& auctions = main().cauction->auctions;
    // Unchanged gems prove that no scout points were bought for the bid.
    const int gems = main().team->premium();
    // With late replies, he is asked only after the end.
    for (const auto& [auction, late] : { std::pair(auctions.front(), 0s), { auctions.back(), 3s } }) {
        const auto made = bidAtTheEnd(auction, late);
        // The bid is made 2 s before the end. In the first case, the question opens in time but is
        // accepted 2 s after the end. In the second, replies take 3 s, so the question can't come
        // before the auction has been over for a second.
        program.loop.advance(4s);
        accept();
        host.endTroubles();
        program.loop.advance(4s);
        EXPECT_TRUE(made.rejected());
        load();
        EXPECT_EQ(main().team->premium(), gems);
    }
}

TEST_F(MoneyTest, TheEndOfAnAuctionClosesNoOtherQuestion)
{
    bidAtTheEnd(main().cauction->auctions.front());
    program.loop.advance(1s);
    // One second is left now, so the auction ends while the answer to the agreement is still
    // awaited.
    host.cause({ .late = 3s });
    accept();
    program.loop.advance(500ms);
    // This question opens half a second before the end and is checked 1.5 s after it. What the end
    // closes must be the bid's own dialog, not whatever lies in front.
    const auto other = main().cui->showPremiumConfirm(7);
    program.loop.advance(2s);
    EXPECT_FALSE(other.completed());
}

// A refund or a prize may have come since the offers were loaded.
TEST_F(MoneyTest, ABidTellsWhatTheClubHasLeft)
{
    set("money", 2e7);
    const auto id = toText(main().team->teamId);
    Value club = host.store().load("club", id);
    club.set("money", 3e7);
    host.store().save("club", id, club);
    bid(*main().cgears, main().cgears->gears, 5e6);
    program.loop.advance(1s);
    // The game last loaded 20 million, while the server has 30. Subtracting the bid from its own
    // number would give the game 10 million less than the server has left, so it must take the
    // amount from the answer.
    const double left = host.store().load("club", id)["money"].number();
    EXPECT_LT(left, 3e7);
    EXPECT_EQ(main().team->money(), left);
}

TEST_F(MoneyTest, AVideoCountsOnceAlsoIfTheClubIsLoadedBehindItsMessage)
{
    main().external().videos->addService(make<Cinema>("Cinema"));
    const int before = main().team->auctionsVideo;
    main().cpayments->showAuctionsVideo();
    program.loop.advance(2s);
    // The loaded club already counts the video. If closing the message counted it once more, the
    // result would be before - 2.
    load();
    tap(window.stage(), "Ok");
    program.loop.advance(1s);
    EXPECT_EQ(main().team->auctionsVideo, before - 1);
}

// Without a point for the fee, he would buy some first.
TEST_F(MoneyTest, NobodyPaysForASaleThatIsRefused)
{
    // The sale below offers the last player of the squad, who has to be one that the auction
    // refuses for his quality.
    const auto recruits = main().cteam->buyPremiumPack();
    program.loop.advance(1s);
    accept();
    program.loop.advance(1s);
    ASSERT_TRUE(recruits.resolved());
    main().cui->hideAllDialogs();
    set("recruiterPoints", 0);
    const auto before = balances();
    const auto sale = main().cauction->createAuction(squad(main()).back(), 0);
    program.loop.advance(1s);
    // The refusal has to show at once, in place of a question about buying a point for the fee.
    EXPECT_TRUE(find(window.stage(), game().lang.t("error.auctions.qualityTooLow")));
    // Had the game asked such a question after all, this would agree to it, and the balances would
    // change.
    accept();
    program.loop.advance(1s);
    EXPECT_TRUE(sale.rejected());
    EXPECT_EQ(balances(), before);
}

// It would cover what the manager does on a page, such as the choice of a play in a match.
TEST_F(MoneyTest, TheBillOfAPaydayWaitsForTheMap)
{
    const auto id = toText(main().team->teamId);
    Value club = host.store().load("club", id);
    // The payday comes 10 s from now, within the first minute that the line-up is open.
    club.set("salaryTime", host.now() + 10000);
    host.store().save("club", id, club);
    main().cui->showStrategies();
    program.loop.advance(1min);
    main().cbuilding->signalBuildingsUpdated.dispatch(); // a building is finished
    program.loop.advance(1min);
    EXPECT_FALSE(main().cui->peekDialog<VSalariesPayed>());
    // With the tutorial and the pages gone, the map is in front, and the bill that was held back
    // has 2 s to open.
    main().ctutorial->hide();
    main().cui->closeViews();
    program.loop.advance(2s);
    EXPECT_TRUE(main().cui->peekDialog<VSalariesPayed>());
}

// Another device of his may do the same just before him.
TEST_F(MoneyTest, NobodyPaysMoreThanHeWasShown)
{
    set("money", 2e7);
    // Calls the server as the same member but tells the game nothing, so the game goes on with the
    // price it knew.
    const auto elsewhere = [&](const char* call, const Value& fields) { host.callAs(main().memberId(), call, fields); };
    // Each case leaves its result to the next one. The other device therefore unlocks plot 20 in
    // the first case for plots and 21 in the second, each time the one that nextPlot() gives after
    // the load.
    const struct {
        Deal deal;
        std::function<void()> earlier;
    } cases[] {
        { { "name", [](CMain& game) { return game.cserver->saveTeam("Owls", "us", game.team->renamePrice); } },
            [&] { elsewhere("POST /teams/edit", { { "name", "Bears" } }); } },
        { { "builder", [](CMain& game) { return game.cteam->buyBuilder(); } },
            [&] { elsewhere("POST /teams/builders", Value::record()); } },
        { { "plot", [](CMain& game) { return game.cbuilding->unlockPosition(nextPlot(game)); } },
            [&] { elsewhere("POST /buildings/position", { { "position", 20 } }); } },
        { { "plot for gems", [](CMain& game) { return game.cbuilding->unlockPosition(nextPlot(game), true); } },
            [&] { elsewhere("POST /buildings/position", { { "position", 21 } }); } },
        { { "upgrade", [](CMain& game) { return game.cbuilding->upgradeBuilding(first(game, "bank")); } },
            [&] {
                // Upgrading and accelerating completes the bank, so that it can be upgraded again,
                // but at the price of a higher level.
                const Value bank { { "buildingId", first(main(), "bank")->buildingId } };
                elsewhere("POST /buildings", bank);
                elsewhere("POST /buildings/accelerate", bank);
            } },
        { { "healing", [](CMain& game) { return game.cteam->healPlayers({ squad(game).front() }); } },
            [&] {
                elsewhere(
                    "POST /trainings", { { "type", 2 }, { "playerIds", toText(squad(main()).front()->playerId) } });
            } },
    };
    // Reads the server's records, not the game's own numbers, because the point is what was really
    // paid.
    const auto kept = [&] {
        const Value club = host.store().load("club", toText(main().team->teamId));
        return std::vector { club["money"], club["heals"], host.store().load("member", main().memberId())["premium"] };
    };
    for (const auto& [deal, earlier] : cases) {
        SCOPED_TRACE(deal.name);
        load();
        main().cbuilding->loadBuildings();
        program.loop.advance(1s);
        // The deal starts with the price that the game knows. The other device acts before the
        // loop runs again, and so comes first at the server.
        deal.make(main());
        earlier();
        // Taken after the other device has paid, so that only a payment by this deal would make a
        // difference.
        const auto before = kept();
        program.loop.advance(1s);
        accept();
        program.loop.advance(2s);
        EXPECT_EQ(kept(), before);
        EXPECT_TRUE(find(window.stage(), game().lang.t("error.team.priceRisen")));
        main().cui->hideAllDialogs();
    }
}

TEST_F(MoneyTest, CollectedTicketMoneyDoesNotComeBackWithANewPlot)
{
    const auto id = toText(main().team->teamId);
    Value club = host.store().load("club", id);
    club.set("money", 0);
    // The tickets are in the server's record, so a late answer with older data could bring them
    // back.
    club.at("buildings").at(0).set("moneyTickets", 300);
    host.store().save("club", id, club);
    load();
    auto& grounds = *main().cbuilding;
    grounds.loadBuildings();
    program.loop.advance(1s);
    grounds.unlockPosition(nextPlot(main()));
    program.loop.advance(1s);
    // Only one call to this path is late. If it starts with the agreement, its answer comes after
    // 2 s: later than the pickup, which follows after 1 s, and earlier than the check after 2.5 s.
    host.cause({ .path = "/teams/money", .times = 1, .late = 2s });
    accept();
    program.loop.advance(1s);
    grounds.delayedPickupBuilding(grounds.getBuildingAt(0));
    program.loop.advance(1500ms);
    EXPECT_EQ(grounds.getBuildingAt(0)->moneyTickets, 0);
}
