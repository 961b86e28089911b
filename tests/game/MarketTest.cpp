/*
 * Follows auctions and gear from the list through bids to the prize. Each test starts the game,
 * gives the club enough to spend with change(), and loads a list to get the objects that it can
 * bid on. Those objects stay the same across loads, so a test holds on to one and watches how
 * bids, passing time and new lists change its state. Balances on the client are compared with
 * those on the server, since the client must not drift from it.
 */
#include "GroundsTest.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/sortOffers.h"

namespace {

struct MarketTest : GroundsTest {
    // The listeners on the auctions' signals are bound to this scope.
    Scope life;
    // Returns the club's balance on the server.
    double held(const char* currency) { return settled(main().cserver->loadTeam())[currency].number(); }
};

}

TEST_F(MarketTest, BidsForAPlayerUntilHeIsWon)
{
    start();
    change([](Value& club) { club.set("recruiterPoints", 10000); });
    const auto market = make<CAuction>(main());
    const auto list = settled(market->loadAuctions());
    ASSERT_GT(list.size(), 10);
    const auto auction = list.front();
    std::vector<bool> leads;
    auction->signalBid.listen(life, [&](bool leading) { leads.push_back(leading); });
    // Each number is the highest that the club would pay. The 1 is skipped if the auction already
    // stands at 1 or more, but the balances are compared in that turn too.
    for (const int most : { 1, 5000, 5200 }) {
        if (most > 1 || auction->value < 1)
            settled(market->bid(auction, most));
        EXPECT_EQ(team().recruiterPoints(), held("recruiterPoints")) << most;
    }
    // Raising the limit from 5000 to 5200 costs the difference of 200, not another 5200, which
    // leaves 4800.
    EXPECT_EQ(team().recruiterPoints(), 10000 - 5200);
    EXPECT_EQ(auction->state(), "winning");
    EXPECT_TRUE(leads.back());
    EXPECT_TRUE(first("auctions")->isActive());

    const auto player = auction->player;
    // One second past the end the client knows that the auction is over, but not yet who has won.
    // It stays "pending" until the next list brings the result.
    program.loop.advance(Millis(auction->relativeTime()) + 1s);
    EXPECT_EQ(auction->state(), "pending");
    EXPECT_EQ(settled(market->loadAuctions()).front(), auction);
    EXPECT_EQ(auction->state(), "won");
    // The club is loaded again before its squad is checked for the player.
    settled(main().cteam->loadTeam());
    EXPECT_TRUE(std::ranges::count(team().players, player));
}

TEST_F(MarketTest, APlayerEarnsWhatTheListShowedBeforeTheBid)
{
    start();
    change([](Value& club) { club.set("recruiterPoints", 10000); });
    settled(main().cteam->loadTeam());
    const auto market = make<CAuction>(main());
    const auto auction = settled(market->loadAuctions()).back();
    const auto player = auction->player;
    // Noted before the bid, as this is the salary that must hold through the bid, the new list and
    // the transfer.
    const int shown = player->salary;
    settled(market->bid(auction, 5000));
    ASSERT_EQ(auction->state(), "winning");
    EXPECT_EQ(player->salary, shown);
    // Changes the salaries in the club while the bid is leading. The player on offer must not be
    // affected.
    settled(main().cteam->setSalaries(20));
    settled(market->loadAuctions());
    EXPECT_EQ(player->salary, shown);
    program.loop.advance(Millis(auction->relativeTime()) + 1s);
    // Here the club is loaded before the list, so the player has already joined when the auction
    // turns to "won". The salary must survive this order as well.
    settled(main().cteam->loadTeam());
    settled(market->loadAuctions());
    EXPECT_EQ(auction->state(), "won");
    EXPECT_EQ(player->salary, shown);
    EXPECT_EQ(player->team(), main().team);
}

TEST_F(MarketTest, TellsWhoWasOverbidSinceTheLastListAndBidsTooLittle)
{
    start();
    change([](Value& club) { club.set("recruiterPoints", 10000); });
    const auto market = make<CAuction>(main());
    const auto listed = settled(market->loadAuctions());
    const auto auction = listed.back();
    bool leads = false;
    auction->signalBid.listen(life, [&](bool leading) { leads = leading; });
    settled(market->bid(auction, 300));
    ASSERT_TRUE(leads);
    // The auction is now the first in the list, and the arrows of its dialog follow that.
    EXPECT_EQ(stillOffered(listed, auction), market->auctions);
    // Writes a rival's bid straight into the store. The client isn't told, and still believes that
    // it leads.
    for (const Value all = host.store().list("auction"); Value offer : all.items())
        if (offer["player"]["playerId"] == Value(auction->player->playerId)) {
            offer.set("team", Value::record({ { "teamId", 77 } }));
            offer.set("most", 1000);
            host.store().save("auction", offer["id"].toText(), offer);
        }
    // With a limit of 400 against the rival's 1000 the bid can't lead. It isn't an error, though:
    // the promise resolves, and the auction brings the new state and the leading club.
    settled(market->bid(auction, 400));
    EXPECT_FALSE(leads);
    EXPECT_EQ(auction->state(), "losing");
    EXPECT_EQ(auction->team->teamId, 77);
}

TEST_F(MarketTest, AnAuctionThatLeavesTheListKeepsItsLastState)
{
    start();
    change([](Value& club) { club.set("recruiterPoints", 10000); });
    const auto market = make<CAuction>(main());
    const auto auction = settled(market->loadAuctions()).back();
    const auto player = auction->player;
    const double value = auction->value;
    bool told = false;
    // Copies the flag at the moment of the signal, so it must be set before the signal is sent.
    const auto listening = auction->signalUpdated.listen(life, [&] { told = auction->gone; });
    // Asks for a post that the player doesn't have, so his auction can't be in the new list.
    settled(market->loadAuctions(std::vector<std::string> { player->post == "QB" ? "K" : "QB" }));
    EXPECT_TRUE(told);
    EXPECT_EQ(auction->player, player);
    EXPECT_EQ(auction->value, value);

    // The manager may still bid for the player. If the auction comes back, it is the same object.
    settled(market->bid(auction, 5000));
    EXPECT_EQ(auction->state(), "winning");
    EXPECT_TRUE(std::ranges::count(settled(market->loadAuctions()), auction));
    EXPECT_FALSE(auction->gone);
}

TEST_F(MarketTest, BuysGearAndBidsForIt)
{
    start();
    change([](Value& club) {
        club.set("recruiterPoints", 3000);
        club.set("money", 1000000);
    });
    const auto market = make<CGears>(main());
    market->init();
    settled(market->loadGears());
    // Both currencies are compared after each purchase and after the bid, so a wrong reckoning
    // shows at the step that caused it.
    const auto check = [&] {
        EXPECT_EQ(team().money(), held("money"));
        EXPECT_EQ(team().premium(), held("premium"));
    };
    // Goes through a copy, because buying takes the offer out of the shop while the loop runs.
    for (const auto& offer : std::vector(market->shop)) {
        settled(market->buyGear(offer));
        check();
    }
    EXPECT_FALSE(team().gears.empty());
    EXPECT_TRUE(market->shop.empty());
    settled(market->refresh());
    EXPECT_EQ(market->shop.size(), 3);
    EXPECT_EQ(main().asked.back(), " 30");

    // The cheapest piece is chosen because the bid adds 100000 to its value and has to fit into
    // the money that the purchases have left.
    const auto gear = *std::ranges::min_element(market->gears, {}, &Gear::value);
    settled(market->bid(gear, gear->value + 100000));
    EXPECT_EQ(gear->state(), "winning");
    check();
}
