/*
 * Plays a club through the server's own calls and checks the replies against amounts that mostly
 * come from host.rules(). A test that needs a grown club sets host.world before its first call,
 * then lets time go by with pass(), and the next visit settles what happened meanwhile. Where play
 * alone would take too long, the stored club is loaded, changed and saved back, as the loaded
 * value is only a copy. A refused call answers with a plain text such as "team.notFound", so it is
 * compared like any other value.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "server/office/Inbox.h"
#include "server/office/Specials.h"

#include <algorithm>
#include <cmath>

TEST_F(ClubTest, StartsWithASquadForEveryFormation)
{
    const Value club = team();
    EXPECT_EQ(club["money"], host.rules()["newClub"]["money"]);
    EXPECT_EQ(club["premium"], host.rules()["newClub"]["premium"]);
    EXPECT_FALSE(club.has("country") || club.has("buildings"));
    // Each formation gives a player his own place, kept in positions under its name. The set
    // counts different places, so a place held twice can't hide one that is empty.
    for (const auto& [type, places] : host.rules()["usStrategies"].entries()) {
        std::set<int> taken;
        for (const Value& player : club["players"].items())
            if (const Value& place = player["positions"][type]; place.isNumber()) {
                taken.insert(int(place.number()));
                EXPECT_EQ(player["post"], places[int(place.number())]["post"]) << type << writeJson(player);
            }
        EXPECT_EQ(taken.size(), 11) << type;
    }
    // A second visit must find the same squad and not add to it.
    EXPECT_EQ(team()["players"].size(), club["players"].size());
    const Value other = call("GET", "/teams", "teamId=7");
    EXPECT_NE(other["teamId"], club["teamId"]);
    EXPECT_GT(other["ranking"].number(), 0);
    EXPECT_GT(call("GET", "/buildings", "teamId=7")["list"].size(), 5);
    EXPECT_EQ(call("GET", "/teams", "teamId=99999"), "team.notFound");
}

// Returns the player at that place of a formation, or null.
static Value at(const Value& club, const std::string& type, int place)
{
    // A player without a place in this formation has undefined there, which equals no number. The
    // result is his playerId, not his record.
    for (const Value& player : club["players"].items())
        if (player["positions"][type] == Value(place))
            return player["playerId"];
    return nullptr;
}

TEST_F(ClubTest, FieldsThePlayersThatTheManagerHasChosen)
{
    const Value passer = at(team(), "A1", 5), runner = at(team(), "A1", 7);
    const auto both = "playerId1=" + passer.toText() + "&playerId2=" + runner.toText();
    // An unknown formation is refused, and the swap below still starts from the original places.
    EXPECT_EQ(call("POST", "/players/swap", both + "&strategy=X1"), Value("unknownError"));
    call("POST", "/players/swap", both + "&strategy=A1");
    EXPECT_EQ(at(team(), "A1", 5), runner);
    // The swap holds for A1 alone; in A2 the passer keeps place 5.
    EXPECT_EQ(at(team(), "A2", 5), passer);
    const Value play { { "type", "A1" }, { "me", host.rules()["usRealStrategies"]["A1"] } };
    const Value shown = call("GET", "/matches/test", "strategy=" + writeJson(play));
    // The test match lists the players by their place in the formation, so the runner now stands
    // at index 5.
    EXPECT_EQ(shown["dom"]["players"][5]["playerId"], runner);

    // Other players take the places of those who leave, and enough of them stay.
    const Value all = team()["players"];
    // Runs over the squad as it was before the first dismissal, since every call may change the
    // stored one.
    for (const Value& player : all.items())
        call("DELETE", "/players", "playerId=" + player["playerId"].toText());
    std::set<double> positions;
    // The list is kept in a variable because items() only refers to its content; a temporary would
    // be gone before the first round.
    for (const Value left = team()["players"]; const Value& player : left.items())
        positions.insert(player["position"].number());
    // 22 different positions with 21 as the greatest mean that 0 to 21 are filled without a gap.
    EXPECT_EQ(positions.size(), 22);
    EXPECT_EQ(*positions.rbegin(), 21);
    for (const auto& [type, places] : host.rules()["usStrategies"].entries())
        for (int place = 0; place < int(places.size()); ++place)
            EXPECT_TRUE(at(team(), type, place)) << type << place;
}

TEST_F(ClubTest, SellsASpecialOfferOnceAWeek)
{
    constexpr Millis WEEK = 24h * 7;
    host.world = played("city");
    const auto offer = [&] { return team()["premiumPack"]; };
    // Moves the clock to one hour after the start of a week. At 30 hours into a week, this passes
    // 168 - 30 + 1 = 139 hours.
    pass(WEEK - Millis(std::fmod(clock.now(), WEEK.count())) + 1h);
    // The offer stands for the first 48 hours of the week, and one of them is over.
    EXPECT_EQ(team()["premiumPackTime"], Value(Millis(47h).count()));
    const std::string memberId(host.store().load("club", team()["teamId"].toText())["memberId"].text());
    std::set<std::string> names, goods;
    // Each round takes a week and the two hours passed inside it, so the visits begin 1, 3, 5, 7,
    // 9 and 11 hours into their weeks, well within the 48.
    for (int week = 0; week < 6; ++week, pass(WEEK)) {
        const Value special = offer();
        ASSERT_TRUE(special.isRecord());
        SCOPED_TRACE(writeJson(special));
        // The offer opens by itself at first, and never again.
        EXPECT_TRUE(special["popup"].flag());
        pass(2h);
        EXPECT_FALSE(offer()["popup"].flag());
        names.emplace(special["name"].text());

        const Value before = team();
        // Stores the purchase without a call; the visit that follows credits it. That is why the
        // club is read once before and once after.
        saveSpecial(host.store(), memberId, special["name"].text(), host.now());
        const Value after = team();
        for (const auto* good : { "premium", "money", "heals", "recruiterPoints" })
            EXPECT_EQ(after[good].number() - before[good].number(), special[good].number()) << good;
        // Only an offer that names a post brings a player, and he joins at the end of the list.
        EXPECT_EQ(after["players"].size(), before["players"].size() + (special["playerPost"].text().empty() ? 0 : 1));
        if (!special["playerPost"].text().empty())
            EXPECT_EQ(after["players"].items().back()["salary"], special["playerSalary"]);
        EXPECT_EQ(after["players"][0]["training"].number() - before["players"][0]["training"].number(),
            special["attributes"].number());
        // Once bought, the offer is gone for the rest of the week.
        EXPECT_FALSE(offer().isRecord());
        // Texts and the popup flag aren't numbers and fall back to 0, so only the amounts that an
        // offer really contains are gathered.
        for (const auto& [good, amount] : special.entries())
            if (amount.number(0) > 0)
                goods.emplace(good);
    }
    EXPECT_EQ(names.size(), 6);
    // Over six weeks the offers together have to cover each kind of good, or the checks above
    // would have compared zeros with zeros.
    EXPECT_EQ(goods,
        (std::set<std::string> {
            "attributes", "heals", "leagueLevel", "money", "playerSalary", "premium", "recruiterPoints" }));
    // The loop ended 13 hours into a week, so this leads to hour 61, when the offer is over even
    // though nobody bought it.
    pass(48h);
    EXPECT_FALSE(offer().isRecord());
}

// Near the best league, the first club rises by two levels without the offer.
TEST_F(ClubTest, SellsNoLevelsAboveTheBestLeague)
{
    constexpr Millis WEEK = 24h * 7;
    host.world = played("city");
    const int best = int(host.rules()["leagueRewards"].size());
    pass(WEEK - Millis(std::fmod(clock.now(), WEEK.count())) + 1h);
    // Whole weeks keep the clock one hour into the week, where an offer is open. The loop ends
    // only because the promotion comes round in turn.
    while (team()["premiumPack"]["name"] != "promotion")
        pass(WEEK);
    // From best - 2 the two free levels already lead to the top, so nothing is left to sell. From
    // best - 3 they lead to best - 1, and the offer can add just one.
    for (const int level : { best, best - 1, best - 2 }) {
        set("level", level);
        EXPECT_FALSE(team()["premiumPack"].isRecord()) << level;
    }
    set("level", best - 3);
    EXPECT_EQ(team()["premiumPack"]["leagueLevel"], 1);
}

// He may neither ask for more than he was worth at first, nor be sold for what the store was paid.
TEST_F(ClubTest, AStarFromTheStoreCostsTheSameInTheNextSeason)
{
    host.world = played("city");
    const std::string memberId(host.store().load("club", team()["teamId"].toText())["memberId"].text());
    // A payment whose reply got lost is credited at the next visit, before any other call.
    pass(24h * 20);
    saveSpecial(host.store(), memberId, "passer", host.now());
    // A new player is the last in the list, and nobody joins after him in this test.
    const auto star = [&] { return Value(team()["players"].items().back()); };
    const Value bought = star();
    EXPECT_EQ(bought["age"], 18);
    const Value letter = call("GET", "/messages")["list"].items().back();
    EXPECT_EQ(letter["type"], "player.joined");
    EXPECT_EQ(letter["data"]["playerId"], bought["playerId"]);
    // These 14 days contain the turn of a season, which makes him a year older. His salary must
    // not follow.
    pass(24h * 14);
    const Value older = star();
    EXPECT_EQ(older["playerId"], bought["playerId"]);
    EXPECT_EQ(older["age"], 19);
    EXPECT_EQ(older["salary"], bought["salary"]);
    EXPECT_EQ(call("PUT", "/auctions", "playerId=" + older["playerId"].toText()), "auctions.qualityTooLow");
}

// The manager buys money for the salaries, and closes the game at once.
TEST_F(ClubTest, BoughtMoneyPaysTheSalariesAfterIt)
{
    host.world = played("city");
    const auto id = team()["teamId"].toText();
    // The stored club is changed because it holds the buildings and the memberId, which the test
    // needs.
    Value club = host.store().load("club", id);
    club.set("money", 0);
    // Payday comes at hour 3 and the next visit at hour 11. The purchase, made at hour 0, has to
    // be credited before that payday is settled, or it would find no money at all.
    club.set("salaryTime", host.now() + 3 * Time::HOUR);
    club.set("buildings", Value::list({ club["buildings"][0] })); // without a sponsor
    host.store().save("club", id, club);
    saveSpecial(host.store(), club["memberId"].text(), "savings", host.now());
    pass(11h);
    // An unchanged salary is the sign that the bill was met.
    EXPECT_EQ(team()["players"][0]["salary"], club["players"][0]["salary"]);
}

TEST_F(ClubTest, NobodyPaysMoreThanHeWasShown)
{
    host.world = played("champion");
    // The list starts with the price that holds for one builder, hence the - 1: with two builders,
    // entry 1 applies.
    const Value shown = host.rules()["builderPremiumCosts"][int(team()["builders"].number()) - 1];
    const auto hire = "price=" + shown.toText();
    EXPECT_TRUE(call("POST", "/teams/builders", hire).isRecord());
    const Value gems = team()["premium"];
    // The first hire has raised the price for the next one, so the same call now names an outdated
    // price. It is refused and takes no gems.
    EXPECT_EQ(call("POST", "/teams/builders", hire), "team.priceRisen");
    EXPECT_EQ(team()["premium"], gems);
}

// A manager does the same on two devices.
TEST_F(ClubTest, WhatIsDoneAlreadyCostsNothingAndStays)
{
    const Value players = team()["players"];
    const auto first = players[0]["playerId"].toText(), second = players[1]["playerId"].toText();
    // Both rounds send the same calls. The swap names the position that the first player shall
    // have, so repeating it doesn't put him back, and the change of post is paid once.
    for (int device = 0; device < 2; ++device) {
        call("POST", "/players/post", "post=K&playerId=" + first);
        call("POST", "/players/swap", "position=1&playerId1=" + first + "&playerId2=" + second);
        const Value club = team();
        EXPECT_EQ(club["premium"].number(),
            host.rules()["newClub"]["premium"].number() - host.rules().data("premiumPostChange"));
        EXPECT_EQ(club["players"][0]["position"], 1);
    }
}

TEST_F(ClubTest, BuildsForMoneyAndTime)
{
    const double start = money(), price = host.rules().cost("stadium", 1), next = host.rules().cost("stadium", 2);
    // None of these calls may cost anything, which the money after the loop shows.
    const struct {
        std::string verb, path, fields, refusal;
    } refused[] {
        { "PUT", "/buildings", "type=stadium&position=1", "building.reservedPosition" },
        { "PUT", "/buildings", "type=snack&position=0", "building.reservedPosition" },
        { "PUT", "/buildings", "type=snack&position=1", "building.upgradeStadium" },
        { "PUT", "/buildings", "type=castle&position=1", "building.notFound" },
        { "PUT", "/buildings", "type=stadium&position=9", "building.notFound" },
        { "POST", "/buildings", "buildingId=1", "building.notFound" },
        { "POST", "/buildings/position", "position=1", "building.plotTaken" },
    };
    for (const auto& [verb, path, fields, refusal] : refused)
        EXPECT_EQ(call(verb, path, fields), Value(refusal)) << fields;
    EXPECT_EQ(money(), start);

    call("PUT", "/buildings", "type=stadium&position=0");
    // Cancelling a first construction removes the building altogether, so the plot is free for the
    // next call and id 1 is given out again.
    EXPECT_TRUE(call("POST", "/buildings/cancel", "buildingId=1")["type"].isNull());
    const Value site = call("PUT", "/buildings", "type=stadium&position=0");
    EXPECT_EQ(site["buildingTime"], Value(host.rules().time("stadium", 1)));
    // One price is missing, not two, so the cancelled construction was paid back in full.
    EXPECT_EQ(money(), start - price);
    EXPECT_EQ(call("POST", "/buildings", "buildingId=1"), "building.underConstruction");
    // Passing exactly the building time is enough: the end itself counts as finished.
    pass(Millis(host.rules().time("stadium", 1)));
    EXPECT_EQ(plot(0)["level"], 1);
    EXPECT_EQ(call("PUT", "/buildings", "type=stadium&position=0"), "building.plotTaken");

    call("POST", "/buildings", "buildingId=1");
    // The only builder is busy with the stadium, and the refused construction costs nothing.
    EXPECT_EQ(call("PUT", "/buildings", "type=strategy&position=1"), "building.noBuilder");
    EXPECT_EQ(money(), start - price - next);
    // Unlike a cancelled first construction, a cancelled upgrade leaves the building and its level
    // in place.
    EXPECT_TRUE(call("POST", "/buildings/cancel", "buildingId=1")["buildingTime"].isNothing());
    EXPECT_EQ(money(), start - price);
    EXPECT_EQ(call("POST", "/buildings/cancel", "buildingId=1"), "building.finished");

    call("POST", "/buildings", "buildingId=1");
    // No time has passed since the upgrade began, so the gems are due for its whole duration.
    const int gems = host.rules().timePrice(host.rules().time("stadium", 2));
    EXPECT_EQ(call("POST", "/buildings/accelerate", "buildingId=1")["premium"],
        Value(host.rules()["newClub"]["premium"].number() - gems));
    EXPECT_EQ(plot(0)["level"], 2);
    // The construction had ended by itself, so nothing is paid.
    EXPECT_EQ(call("POST", "/buildings/accelerate", "buildingId=1")["premium"], team()["premium"]);
    EXPECT_EQ(plot(0)["level"], 2);
}

TEST_F(ClubTest, CollectsWhatWasProducedUpToWhatFits)
{
    // Every construction gets time to end before the next begins, and the stadium then needs its
    // upgrade before a snack bar is allowed.
    for (const std::string fields : { "type=stadium&position=0", "type=strategy&position=1" }) {
        call("PUT", "/buildings", fields);
        pass(1h);
    }
    call("POST", "/buildings", "buildingId=1");
    pass(1h);
    call("PUT", "/buildings", "type=snack&position=2");
    pass(Millis(host.rules().time("snack", 1)) + 30min);
    const double hourly = host.rules().production("snack", 1), before = money();
    // The id is sent twice but counts once. Half an hour at 25 an hour brings 12.5, and 100 in
    // hand become 112, as the total is rounded down.
    EXPECT_EQ(call("POST", "/buildings/pickup", "buildingId=3,3")["money"], Value(std::floor(before + hourly / 2)));
    pass(24h);
    const double held = money();
    // A day produces more than the building can hold, so its capacity limits what is collected.
    EXPECT_EQ(call("POST", "/buildings/pickup", "buildingId=3")["money"], Value(held + host.rules().value("snack", 1)));
    // An upgrade collects, too, and brings nothing more when it is cancelled and begun again.
    pass(24h);
    for (int times = 0; times < 2; ++times) {
        call("POST", "/buildings", "buildingId=3");
        call("POST", "/buildings/cancel", "buildingId=3");
        // Two capacities in all: one from the pickup above, one from the first upgrade. The price
        // of each upgrade comes back with its cancellation.
        EXPECT_EQ(money(), held + 2 * host.rules().value("snack", 1));
    }

    EXPECT_EQ(call("POST", "/buildings/swap", "position1=2&position2=0"), "building.reservedPosition");
    EXPECT_TRUE(call("POST", "/buildings/swap", "position1=2&position2=4").isNull());
    // plot() takes the index in the list, not the position. The third building stays third and has
    // moved to the empty position 4.
    EXPECT_EQ(plot(2)["position"], 4);
}

TEST_F(ClubTest, LeavesMoneyThatFindsNoRoomInItsBuildings)
{
    host.world = played("village");
    const auto id = team()["teamId"].toText();
    Value club = host.store().load("club", id);
    // Matches the village only as long as its bank stands at level 4.
    const double most = host.rules().data("moneyCapacityBase") + host.rules().value("bank", 4);
    // Gives the index in the list of buildings, which is the same in the stored club and in the
    // reply to GET /buildings.
    const auto place = [&](const char* type) {
        const auto plots = club["buildings"].items();
        return std::ranges::find(plots, Value(type), [](const Value& plot) { return plot["type"]; }) - plots.begin();
    };
    const auto stadium = place("stadium"), snack = place("snack");
    // Leaves room for 20000. Of the 50000 from tickets, 30000 have to stay in the stadium.
    club.set("money", most - 20000);
    club.at("buildings").at(stadium).set("moneyTickets", 50000);
    host.store().save("club", id, club);

    // The stadium comes first and takes all the room, so the snack bar must keep its whole hour of
    // production.
    const auto both = "buildingId=" + club["buildings"][stadium]["buildingId"].toText() + ","
        + club["buildings"][snack]["buildingId"].toText();
    EXPECT_EQ(call("POST", "/buildings/pickup", both)["money"], Value(most));
    const Value plots = call("GET", "/buildings")["list"];
    EXPECT_EQ(plots[stadium]["moneyTickets"], 30000);
    // A negative time tells how long the building has been producing: one hour is still waiting.
    EXPECT_EQ(plots[snack]["productionTime"], Value(-Time::HOUR));
    // What was produced can be collected in two parts.
    const auto collect = [&](double money) {
        set("money", money);
        return call("POST", "/buildings/pickup", "buildingId=" + plots[snack]["buildingId"].toText())["money"].number();
    };
    // There is room for 100, so 100 leave the building. If the hour is worth 2000, the second call
    // then finds 1900.
    EXPECT_EQ(collect(most - 100), most);
    EXPECT_EQ(collect(0), host.rules().production("snack", int(plots[snack]["level"].number())) - 100);

    // Prizes bring more than the banks hold, and that stays, too.
    set("money", 2 * most);
    call("POST", "/buildings", "buildingId=" + plots[snack]["buildingId"].toText());
    // Only the price goes off. Cutting the money down to the capacity would cost the manager half
    // his prizes.
    EXPECT_EQ(money(), 2 * most - host.rules().cost("snack", int(plots[snack]["level"].number()) + 1));
}

TEST_F(ClubTest, AFinishedUpgradeCountsFromItsEndOn)
{
    host.world = played("village");
    const auto id = team()["teamId"].toText();
    Value club = host.store().load("club", id);
    const auto plots = club["buildings"].items();
    const auto scouts
        = std::ranges::find(plots, Value("auctions"), [](const Value& plot) { return plot["type"]; }) - plots.begin();
    const double before = club["recruiterPoints"].number(), level = plots[scouts]["level"].number();
    // The stored buildingTime is the moment when the work ends, while the reply to a new
    // construction gives its duration.
    club.at("buildings").at(scouts).set("buildingTime", clock.now() + 5 * Time::HOUR);
    host.store().save("club", id, club);
    pass(10h);
    const auto hourly = [&](double at) { return host.rules().value("auctions", int(at)); };
    // Five hours count at the old level and five at the new one. With 2 and 3 points an hour that
    // makes 10 + 15 = 25, although nobody visited at the moment of the change.
    EXPECT_NEAR(team()["recruiterPoints"].number(), before + 5 * hourly(level) + 5 * hourly(level + 1), 1);
}

TEST_F(ClubTest, ACityHasABuildingOnEveryPlot)
{
    host.world = played("city");
    const Value plots = call("GET", "/buildings")["list"];
    std::set<int> positions;
    for (const Value& plot : plots.items()) {
        positions.insert(int(plot["position"].number()));
        EXPECT_TRUE(host.rules().fits(plot["type"].text(), int(plot["position"].number())));
    }
    // 35 different positions up to 34 leave no plot empty.
    EXPECT_EQ(positions.size(), 35);
    EXPECT_EQ(*positions.rbegin(), 34);
}

TEST_F(ClubTest, TrainsPlayersForTheirEnergy)
{
    const Value player = team()["players"][3];
    const auto id = player["playerId"].toText(), one = "playerIds=" + id;
    const Value training = host.rules()["trainingTypes"][0];
    const Value trained = call("POST", "/trainings", "type=0&" + one);
    EXPECT_EQ(trained["trainingTime"], training["time"]);
    EXPECT_EQ(trained["players"][3]["energy"], Value(100 - training["energy"].number()));
    EXPECT_EQ(call("POST", "/trainings", "type=0&" + one), "training.running");
    // The training is over as soon as its full time has passed, and the next visit credits the
    // points.
    pass(Millis(training["time"].number()));
    const double points = team()["players"][3]["training"].number();
    EXPECT_NEAR(points, training["points"].number() * player["trainingSpeed"].number(), 1e-9);
    // A single training brings too little for a step in speed, so points have to be bought first.
    EXPECT_EQ(call("POST", "/trainings/allocate", "carac=speed&playerId=" + id), "training.noPoint");

    call("POST", "/trainings/premium", "nb=4");
    EXPECT_TRUE(call("POST", "/trainings/allocate", "carac=speed&playerId=" + id).isNull());
    EXPECT_EQ(team()["players"][3]["speed"], Value(player["speed"].number() + 1));
}

// The game sends all points together that the manager spends on a player without a pause.
TEST_F(ClubTest, SpendsHundredsOfPointsTogether)
{
    Value players = host.store().load("club", team()["teamId"].toText())["players"];
    // Enough for 120 pairs at one point a step, 240 in all, which leaves exactly 0.
    players.at(3).set("training", 240);
    set("players", players);
    set("level", 27);
    std::string caracs;
    for (int pair = 0; pair < 120; ++pair)
        caracs += "passDistancePrecision,passReceptionRange,";
    const auto id = players[3]["playerId"].toText();
    // The list ends with a comma, so the empty name behind it must not make the call fail.
    EXPECT_TRUE(call("POST", "/trainings/allocate", "carac=" + caracs + "&playerId=" + id).isNull());
    EXPECT_EQ(team()["players"][3]["training"], Value(0));
}

TEST_F(ClubTest, ARestedPlayerTakesNoHeals)
{
    const Value player = team()["players"][3];
    const auto id = player["playerId"].toText();
    // Asks for a number of heals; the server takes no more than the player can use.
    const auto heal = [&](int heals) {
        return call("POST", "/players/heal", "quantity=" + std::to_string(heals) + "&playerId=" + id);
    };
    const double heals = team()["heals"].number();
    EXPECT_EQ(heal(12)["heals"], Value(heals));
    call("POST", "/trainings", "type=0&playerIds=" + id); // takes 10 % of his energy
    // 10 points of energy are missing, and 2 of the 12 heals restore them.
    EXPECT_EQ(heal(12)["heals"], Value(heals - 2));
    EXPECT_EQ(team()["players"][3]["energy"], Value(100));
}

TEST_F(ClubTest, PaysSalariesOnceADayAndReportsThem)
{
    host.world = played("village");
    play("village");
    double bill = 0, sponsor = 0;
    const Value before = team();
    for (const Value& player : before["players"].items())
        bill += player["salary"].number();
    const auto id = before["teamId"].toText();
    Value stored = host.store().load("club", id);
    for (std::size_t place = 0; place < stored["buildings"].size(); ++place)
        if (Value& building = stored.at("buildings").at(place); building["type"] == "finance") {
            sponsor += std::floor(host.rules().value("finance", int(building["level"].number())));
            // Both paydays fall before hour 49, so they have to use the old level, though the
            // visit at hour 50 already sees the new one.
            building.set("buildingTime", clock.now() + Millis(49h).count()); // pays more after the two paydays
        }
    stored.set("auctionsVideo", 0);
    host.store().save("club", id, stored);
    // What a single payday changes: with 500 from the sponsor and a bill of 300, it is 200.
    const double start = before["money"].number(), left = sponsor - bill;
    pass(50h);
    // The game is told so until it has loaded the club. The first call also tells of matches.
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(call("GET", "/polling")["clearTeam"], Value(true));
    const Value club = team();
    EXPECT_EQ(call("GET", "/polling")["clearTeam"], Value(false));
    // The report gives the amount for one day and the number of days apart; the money has changed
    // by their product.
    EXPECT_EQ(club["salaries"], Value(left));
    EXPECT_EQ(club["salariesCount"], 2);
    EXPECT_EQ(club["sponsor"], Value(sponsor));
    EXPECT_EQ(club["money"], Value(start + 2 * left));
    EXPECT_EQ(club["auctionsVideo"], host.rules().data("auctionVideoMax"));
    // The report is handed out once, with the first visit after the paydays.
    EXPECT_FALSE(team().has("salaries"));

    // An earlier version didn't store what the sponsor paid, and the game then shows what he pays now.
    stored = host.store().load("club", id);
    stored.set("salaries", left);
    stored.set("salariesCount", 1);
    stored.remove("sponsorMoney");
    host.store().save("club", id, stored);
    // Adds one payday to the stored one, so the report covers two days, and for one of them the
    // sponsor's share isn't known.
    pass(24h);
    const Value later = team();
    EXPECT_EQ(later["salariesCount"], 2);
    // A missing value reads as NaN, so this shows that no sum is sent.
    EXPECT_TRUE(std::isnan(later["sponsor"].number())) << writeJson(later["sponsor"]);
}

// The books tell by how much the money has changed, whatever it was enough for.
TEST_F(ClubTest, TheBooksAddUp)
{
    host.world = played("village");
    for (const int days : { 1, 7 })
        for (const double money : { 0, 10000, 1000000 })
            for (const bool hasSponsor : { true, false }) {
                // Every case plays under a name of its own, such as "(7, 10000, true)".
                const auto name = testing::PrintToString(std::tuple(days, money, hasSponsor));
                SCOPED_TRACE(name);
                play(name);
                const auto id = team()["teamId"].toText();
                Value club = host.store().load("club", id);
                club.set("money", money);
                // Blanking the type takes the sponsor away without moving the other buildings.
                for (std::size_t place = 0; !hasSponsor && place < club["buildings"].size(); ++place)
                    if (Value& building = club.at("buildings").at(place); building["type"] == "finance")
                        building.set("type", "");
                host.store().save("club", id, club);
                pass(24h * days + 1h);
                const Value later = team();
                EXPECT_GE(later["money"].number(), 0);
                // Seven bills of 3000 can't all be met from 10000, and still the reported day
                // times the number of days has to equal what was really taken. The tolerance
                // covers the division.
                EXPECT_NEAR(later["salaries"].number(0) * later["salariesCount"].number(),
                    later["money"].number() - money, 1e-6);
            }
}

// Whoever leaves in his first minutes finds his money again.
TEST_F(ClubTest, SalariesBeginWithTheStadiumThatAllowsASponsor)
{
    call("PUT", "/buildings", "type=stadium&position=0");
    pass(1h);
    const auto id = team()["teamId"].toText();
    Value club = host.store().load("club", id);
    Value& stadium = club.at("buildings").at(0);
    // One level short of what a sponsor needs, with an upgrade that ends in seven days.
    stadium.set("level", host.rules().nextStadiumLevel("finance", 0) - 1);
    stadium.set("buildingTime", clock.now() + Millis(24h * 7).count());
    host.store().save("club", id, club);
    double bill = 0;
    for (const Value& player : club["players"].items())
        bill += player["salary"].number();

    pass(24h * 9);
    const Value grown = team();
    // Of the nine days, the seven before the upgrade ends are free, and two paydays follow. No
    // sponsor has been built, so each costs the full bill.
    EXPECT_EQ(grown["money"], Value(club["money"].number() - 2 * bill));
    EXPECT_EQ(grown["salaries"], Value(-bill));
    EXPECT_EQ(grown["salariesCount"], 2);
}

TEST_F(ClubTest, NewLettersTakeThePlaceOfReadOnes)
{
    Inbox inbox(host.store(), 5);
    for (const auto* type : { "first", "second" })
        inbox.send(type, {}, 0);
    inbox.send("prize", {}, 10);
    // Reads at time 5, so the first two letters are read and the prize, sent at 10, is not.
    inbox.read(5);
    for (int letter = 0; letter < 49; ++letter)
        inbox.send("other", {}, 20);
    // 52 letters were sent and 50 are kept: the two read ones go, and the prize and the 49 others
    // stay.
    const Value left = inbox.read(20);
    EXPECT_EQ(left.size(), 50);
    EXPECT_EQ(left[0]["type"], "prize");
}

// Nobody wins by staying away.
TEST_F(ClubTest, AYearsAbsenceBringsNoMoreThanAMonths)
{
    host.world = played("city");
    std::vector<std::string> sessions;
    for (const auto* device : { "early", "late" })
        sessions.emplace_back(call("POST", "/connect", std::string("deviceId=") + device)["sid"].text());
    // Switches the session for all later calls, too, and the visit itself settles the club.
    const auto points = [&](const std::string& session) {
        sid = session;
        return team()["recruiterPoints"].number();
    };
    const double before = points(sessions[0]);
    // Both clubs must start alike, or comparing them later would mean nothing.
    EXPECT_EQ(points(sessions[1]), before);
    pass(24h * 30);
    const double month = points(sessions[0]);
    EXPECT_GT(month, before);
    pass(24h * 335);
    // The points and the salaries are read from a single reply, because a second visit would no
    // longer carry the report.
    sid = sessions[1];
    const Value late = team();
    // After 365 days without a visit the club has just what the other had after 30.
    EXPECT_EQ(late["recruiterPoints"], month);
    EXPECT_LE(late["salariesCount"].number(), 31);
}
