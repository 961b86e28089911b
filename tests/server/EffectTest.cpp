/*
 * Measures whether what a club owns, builds, learns or suffers makes a difference where it should.
 * Some tests go through the server's calls and read the replies, moving the clock in between. The
 * others take the club as an object from open(), change it directly and play fixtures with
 * Contest, so they see scores, payments and each phase of a match. Both ways rest on SetUp, which
 * connects the manager in a prepared world and keeps the member id that open() puts into the
 * session. Where a test waits for a rare event, it also checks that the event was seen.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "server/club/NewClub.h"
#include "server/competition/Contest.h"
#include "server/field/Duties.h"
#include "server/office/Office.h"

#include <algorithm>

// What a club buys or builds, and what its players learn, shows in its matches.
struct EffectTest : ClubTest {
    using Change = std::function<void(Club&)>;

    void SetUp() override
    {
        // The world has to be in place before the base class connects, because that first call
        // founds the club.
        host.world = played("village");
        ClubTest::SetUp();
        // An office is opened for a member and not for a club, and the stored club names its
        // member.
        memberId = host.store().load("club", team()["teamId"].toText())["memberId"].text();
    }

    // Opens the club with rested players.
    Office open()
    {
        session.memberId = memberId;
        // The session is shared by the whole test, so each opening brings its time up to the
        // server's present.
        session.now = host.now();
        Office office(session);
        office.advance();
        // Energy is filled up after the advance, so nothing that the advance does to the players
        // can leave them tired.
        for (const auto& player : office.club->players)
            player->energy = 100;
        return office;
    }

    // Returns by how many points the club leads after 1000 matches against clubs of its own level, always with the same
    // luck. With fewer matches, luck would decide more than a pair of gloves.
    int lead(const Change& change)
    {
        // Each measurement opens the club for itself and makes its change there, before the first
        // match.
        auto office = open();
        change(*office.club);
        int lead = 0;
        for (int number = 1; number <= 1000; ++number) {
            Fixture match;
            // The ids -1 to -1000 come back in each call, so two measurements play the same
            // matches and differ by the change alone.
            match.matchId = -number;
            match.type = Fixture::Friendly;
            match.startTime = office.now - Time::HOUR;
            match.dom = office.club->teamId;
            // The last argument runs through 0 to 299, so a thousand matches go through these
            // numbers three times and then on to 100.
            match.ext = clubOfLevel(office.club->level, number % 300);
            const Contest contest(office, match);
            // The club plays at home, so a match that ends 20 to 13 adds 7 and one that ends 13 to
            // 20 takes 7 away.
            lead += contest.score(true) - contest.score(false);
            // The next call uses the same ids again. What is stored under them has to go, or one
            // measurement could meet the matches of another.
            host.store().remove("contest", std::to_string(match.matchId));
        }
        return lead;
    }

    // As a member of the fixture, the session outlives the office that open() returns. The host is
    // a member of the base class and therefore exists before it.
    Session session { host, host.store() };
    std::string memberId;
};

// Compares the lead after each change with the lead of the unchanged club over the same matches.
// The least gains are sums over a thousand matches: 1500 for the playbook room means one and a
// half points a match, 100 for the gloves a tenth of a point.
TEST_F(EffectTest, BuildingsAndGearWinPoints)
{
    // Sets the level of a building that the club already has. Without a building of this type
    // nothing would change, and the gain that the test asks for would fail to appear.
    const auto build = [](const char* type, int level) -> Change {
        return [=](Club& club) {
            for (const auto& building : club.buildings)
                if (building->type == type)
                    building->level = level;
        };
    };
    // Gear levels count from 0, so 2 stands for the third one.
    const auto wear = [](const char* gear) -> Change { return [=](Club& club) { club.wear(gear, 2, 0); }; };
    const struct {
        const char* what;
        Change change;
        int more; // least gain in points over all matches
    } cases[] {
        { "playbook room", build("strategy", 25), 1500 },
        { "pads", wear("pads"), 500 },
        { "gloves", wear("gloves"), 100 },
        { "shoes", wear("shoes"), 200 },
    };
    // The club may lead or trail even without a change, so the gains count from this figure and
    // not from zero.
    const int before = lead([](Club&) { });
    for (const auto& [what, change, more] : cases)
        EXPECT_GT(lead(change), before + more) << what;
}

// Gives each type of building a figure that its level should raise, and checks that the figure
// grows strictly from level 1 to 2 and from 2 to 12. The types come from the rules, so a type that
// is added there without a measure here makes the test fail.
TEST_F(EffectTest, EachLevelOfABuildingHelps)
{
    using Measure = double (*)(Office& office, Building& building);
    // Takes the stock one day after production began, so each level gets the same time to produce.
    static constexpr auto stock = [](Office& office, Building& building) {
        return building.stock(office.rules, building.productionTime + Time::DAY);
    };
    // Returns what a match at home brings, with more fans than seats.
    static constexpr auto tickets = [](Office& office, Building&) {
        Fixture match;
        // The counter gives each measurement a match id of its own.
        match.matchId = -office.count("tickets");
        match.startTime = office.now - Time::HOUR;
        match.dom = office.club->teamId;
        match.ext = 1;
        // If the fans were fewer than the seats, more seats would bring no more money, and the
        // stadium's level wouldn't show.
        office.club->spectators = 1000000;
        return Contest(office, match).payOut()["dom"]["moneyEarned"].number();
    };
    // The measures are plain function pointers, so their lambdas capture nothing and work only
    // with the office and the building that they are given.
    const std::map<std::string, Measure> measures {
        { "stadium", tickets },
        { "ticket", tickets },
        { "snack", stock },
        { "shop", stock },
        { "strategy",
            [](Office& office, Building&) {
                return forceOf(office.rules, *office.club, Lineup(*office.club), office.now).running;
            } },
        { "training",
            [](Office& office, Building&) {
                auto& player = *office.club->players[0];
                // The player starts from zero, so the figure is the gain of this one training and
                // not the sum over the levels tried before.
                player.training = 0;
                office.club->train(office.rules, player, 0);
                return player.training;
            } },
        { "auctions",
            [](Office& office, Building&) {
                office.club->recruiterPoints = 0;
                // With no points and the time set back by a day, the advance credits one day's
                // worth, whatever the earlier levels have brought.
                office.club->recruiterTime = office.now - Time::DAY;
                office.club->advance(office.rules, office.now);
                return double(office.club->recruiterPoints);
            } },
        { "bank", [](Office& office, Building&) { return office.club->capacity(office.rules); } },
        { "finance",
            [](Office& office, Building&) {
                office.club->salaryTime = office.now;
                office.club->advance(office.rules, office.now);
                return office.club->salaries;
            } },
        { "infirmary",
            [](Office& office, Building&) {
                auto& player = *office.club->players[0];
                office.club->setEnergy(player, 0, office.now);
                // The player rests for five hours from zero. The span must be short enough that he
                // isn't full by then, since at 100 a higher level couldn't show any more.
                return office.club->energyOf(office.rules, player, office.now + 5 * Time::HOUR);
            } },
    };
    auto office = open();
    for (const Value& kind : office.rules["buildingTypes"].items()) {
        const std::string type(kind["type"].text());
        // The effect of these buildings shows in the shop and after a war.
        if (type == "gear" || type == "guild")
            continue;
        // Stops here with the name of the type, because at() below would throw for a type without
        // a measure.
        ASSERT_TRUE(measures.contains(type)) << type;
        // Relies on the club owning a building of each type that gets this far.
        const auto building
            = *std::ranges::find(office.club->buildings, type, [](const auto& each) { return each->type; });
        // Any finite figure beats this, so level 1 only sets the mark for level 2.
        double before = -INFINITY;
        // The levels must rise, as each figure is compared with the one before it.
        for (const int level : { 1, 2, 12 }) {
            building->level = level;
            const double now = measures.at(type)(office, *building);
            EXPECT_GT(now, before) << type << level;
            before = now;
        }
    }
}

// Makes each purchase once and checks two things in the club's data: that the goods have arrived
// and that exactly the price is gone. The rows run on one and the same club, so each starts from
// what the rows before it have left.
TEST_F(EffectTest, EveryPurchaseArrives)
{
    const auto own = team()["teamId"].toText();
    // Money is stored with the club and premium with the member, so both records are filled. The
    // reply of team() shows the two side by side.
    Value club = host.store().load("club", own), member = host.store().load("member", memberId);
    club.set("money", 1300000); // pays for a guild, and then there is room for more
    club.set("recruiterPoints", 1000);
    host.store().save("club", own, club);
    member.set("premium", 1000);
    host.store().save("member", memberId, member);

    const auto carac = [](const char* name) { return [=](const Value& now) { return now[name].number(); }; };
    const auto passers = [](const Value& now) {
        return double(std::ranges::count(
            now["players"].items(), Value("QB"), [](const Value& player) { return player["post"]; }));
    };
    // The player's own training speed is divided out. What remains is the points of the training
    // with the building's bonus, which the table can work out from the rules.
    const auto trained = [](const Value& now) {
        return now["players"][0]["training"].number() / now["players"][0]["trainingSpeed"].number();
    };
    // The club's data doesn't list the plots, so this figure makes a call of its own. It therefore
    // has to be taken before the purchase and again after it.
    const auto plots = [this](const Value&) { return double(call("GET", "/buildings")["list"].size()); };
    const auto gears = [](const Value& now) { return double(!now["gears"].text().empty()); };
    const auto isNamed = [](const Value& now) { return double(now["name"] == Value("Night Owls")); };
    const auto isFrench = [](const Value& now) { return double(now["country"] == Value("fr")); };
    call("POST", "/teams/edit", "name=Owls"); // a club's first name is free
    const auto players = [](const Value& now) { return double(now["players"].size()); };
    const auto offers = [this](const Value&) { return double(call("GET", "/gears")["shop"].size()); };
    // The first player must not be a passer yet, or his change of post wouldn't add one to the
    // count.
    const auto lineman = club["players"][0]["playerId"].toText();
    // The offer is read before any purchase, as the table needs its id, its price and its
    // currency.
    const Value offer = call("GET", "/gears")["shop"][0];
    const Value& data = host.rules()["data"];
    // The order of the rows matters. The refresh is expected to bring one more offer, for the
    // place of the piece that was bought in the row before it, and the second renaming keeps the
    // name and adds the country.
    const struct {
        std::string verb, path, fields;
        std::string currency;
        double price;
        std::function<double(const Value& team)> figure;
        double more;
    } cases[] {
        { "POST", "/teams/builders", "", "premium", 40, carac("builders"), 1 },
        { "POST", "/teams/heals", "heals=10", "premium", 5, carac("heals"), 10 },
        { "POST", "/teams/recruiterPoints", "recruiterPoints=50", "premium", 8, carac("recruiterPoints"), 50 },
        { "POST", "/teams/edit", "name=Night Owls", "premium", 20, isNamed, 1 },
        { "POST", "/teams/edit", "name=Night Owls&country=fr", "premium", 20, isFrench, 1 },
        { "PUT", "/guilds", "name=Night Owls", "money", data["guildPrice"].number(), carac("guildTitle"), 3 },
        { "POST", "/teams/money", "money=1000", "premium", double(host.rules().moneyPrice(1000)), carac("money"),
            1000 },
        { "POST", "/trainings/premium", "nb=2", "premium", 2 * data["premiumTraining"].number(), trained,
            2 * host.rules()["trainingTypes"][2]["points"].number() * (1 + host.rules().value("training", 4)) },
        { "POST", "/players/post", "post=QB&playerId=" + lineman, "premium", data["premiumPostChange"].number(),
            passers, 1 },
        { "POST", "/premium/pack", "", "premium", data["premiumPackCost"].number(), players, 3 },
        { "PUT", "/tournaments", "maxTeams=4&startTime=3600000", "premium", data["premiumCreateTournament"].number(),
            [](const Value& now) { return double(now["inTournament"].flag()); }, 1 },
        { "POST", "/gears/shop/buy", "gearId=" + offer["gearId"].toText(), std::string(offer["priceType"].text()),
            offer["price"].number(), gears, 1 },
        { "POST", "/gears/shop/refresh", "force=true", "premium", data["premiumGearRefresh"].number(), offers, 1 },
        { "POST", "/buildings/position", "position=30", "money", call("GET", "/buildings")["money"].number(), plots,
            1 },
    };
    for (const auto& [verb, path, fields, currency, price, figure, more] : cases) {
        SCOPED_TRACE(path);
        const Value before = team();
        const double former = figure(before);
        const Value answer = call(verb, path, fields);
        // A refusal comes back as the text of its code, while a purchase that succeeds answers
        // with a record or a list.
        EXPECT_FALSE(answer.isText()) << answer.toText();
        const Value after = team();
        // The training figure is a quotient, so it is compared with a little tolerance. The price
        // below has to be exact.
        EXPECT_NEAR(figure(after), former + more, 0.01);
        EXPECT_EQ(after[currency].number(), before[currency].number() - price);
    }
}

// Each skill helps in what the help texts say.
TEST_F(EffectTest, EachSkillHelpsWhereItIsNeeded)
{
    // Names for each skill the figure that it must raise. All but risk and effort are parts of the
    // force; these two are added by the measure below.
    const std::map<std::string, std::string> places { { "attackSpeed", "running" }, { "passPrecision", "passing" },
        { "passForce", "passing" }, { "passDistancePrecision", "passing" }, { "kickPrecision", "shooting" },
        { "kickForce", "kicking" }, { "fumble", "holding" }, { "dodge", "running" }, { "dribble", "running" },
        { "strength", "tackling" }, { "defenseSpeed", "covering" }, { "passReceptionRange", "covering" },
        { "passReception", "passing" }, { "kickReceptionRange", "returning" }, { "kickReception", "returning" },
        { "antiFumble", "stripping" }, { "antiDodge", "covering" }, { "tackle", "tackling" }, { "speed", "returning" },
        { "block", "running" }, { "toughness", "risk" }, { "endurance", "effort" } };
    const auto office = open();
    const auto& rules = office.rules;
    auto& club = *office.club;
    // Builds a new line-up each time, so that the changed skills count. Risk and effort are turned
    // into their reciprocals: an effort that falls from 0.5 to 0.4 shows as a rise from 2 to 2.5.
    const auto measure = [&] {
        Value figures = describe(forceOf(rules, club, Lineup(club), office.now));
        // Risk and effort are better when they are less.
        figures.set("risk", 1 / riskOf(rules, club, *club.players[0], office.now));
        figures.set("effort", 1 / effortOf(rules, club, *club.players[0]));
        return figures;
    };
    const Value before = measure();
    for (const auto& carac : rules.trainableCaracs()) {
        // Changes the skill of the whole squad, so it doesn't matter who stands in the line-up.
        const auto teach = [&](double points) {
            for (const auto& player : club.players)
                player->caracs[carac] += points;
        };
        teach(10);
        const Value after = measure();
        // The points are taken back before the next skill has its turn, because the figures from
        // before are measured only once.
        teach(-10);
        ASSERT_TRUE(places.contains(carac)) << carac;
        const auto& place = places.at(carac);
        // The player's higher quality alone raises the figure by one percent.
        EXPECT_GT(after[place].number(), 1.02 * before[place].number()) << carac;
    }
}

TEST_F(EffectTest, APlayerIsStoredWithAllHisSkillsAndNothingElse)
{
    const auto office = open();
    const auto& player = *office.club->players[0];
    Value stored = player.toJSON();
    // A stored field that no player has. If loading took it for a skill, the comparison below
    // would find one too many.
    stored.set("shoeSize", 12);
    const auto loaded = core::JSONUtils::fromJSON(make<Player>(), stored);
    EXPECT_EQ(loaded->caracs, player.caracs);
    // The comparison above would also hold if both players lacked the same skill, so each one is
    // looked up by name.
    for (const auto& carac : office.rules.trainableCaracs())
        EXPECT_TRUE(loaded->caracs.contains(carac)) << carac;
}

TEST_F(EffectTest, GearAddsWhatItSays)
{
    const auto office = open();
    auto& club = *office.club;
    const auto& player = *club.players[0];
    for (const Value& kind : office.rules["gears"].items())
        for (int level = 0; level < int(kind["levels"].size()); ++level) {
            // Takes off the piece from the round before, so its bonus can't add to that of the
            // piece under test.
            club.gears = Value::record();
            club.wear(std::string(kind["type"].text()), level, 0);
            const auto equipped = club.equipped(office.rules, player);
            for (const auto& [carac, bonus] : kind["levels"][level].entries())
                EXPECT_EQ(equipped.at(std::string(carac)), player.caracs.at(std::string(carac)) + bonus.number())
                    << carac << level;
        }
}

// A match tells which gear was worn in it, even when that gear has worn out.
TEST_F(EffectTest, GearLastsUntilTheSeasonEnds)
{
    set("gears", { { "pads", 2 } });
    // The gear must be on before the match begins, since the match is to remember what was worn in
    // it.
    const Value match = call("POST", "/matches", "teamId=7");
    const auto fields = "matchId=" + match["matchId"].toText();
    pass(20s);
    // The club stores gear as a record of type and level, here pads and 2, and replies tell it as
    // the text pads_2. An empty text means that nothing is worn.
    EXPECT_EQ(call("GET", "/matches/phase", fields)["match"]["dom"]["matchGears"], Value("pads_2"));
    EXPECT_EQ(team()["gears"], Value("pads_2"));
    // Thirteen days lead past the end of the season. The club's gear is gone by then, but the
    // replay still has to name it.
    pass(24h * 13);
    EXPECT_EQ(team()["gears"], Value(""));
    EXPECT_EQ(call("GET", "/matches/replay", fields)["dom"]["matchGears"], Value("pads_2"));
}

// Tells whether a player is on the field in a phase. It looks at the home side only, so the club
// under test has to play at home.
static bool plays(const Value& phase, const Value& playerId)
{
    return std::ranges::any_of(
        phase["dom"]["players"].items(), [&](const Value& player) { return player["playerId"] == playerId; });
}

// Even when two matches go on at once, whichever begins or ends first.
TEST_F(EffectTest, ASuspendedPlayerMissesOneMatch)
{
    const auto teamId = team()["teamId"].toText();
    const auto passer = team()["players"][5]["playerId"];
    // Writes the card straight into the stored club. Place 5 in the list is the same player whose
    // id was taken from the reply above.
    const auto showRedCard = [&] {
        Value club = host.store().load("club", teamId);
        club.at("players").at(5).set("card", 2);
        host.store().save("club", teamId, club);
    };
    // Starts a match against the first rival on offer and lets a minute pass. What falls due runs
    // only at the next call, hence the call whose result nobody uses.
    const auto begin = [&] {
        const Value rivals = call("GET", "/challenges")["list"];
        const Value match = call("POST", "/challenges/start", "teamId=" + rivals[0]["teamId"].toText());
        pass(1min);
        team();
        return match["matchId"].toText();
    };
    const auto hasPlayed = [&](const std::string& matchId) {
        const Value phases = call("GET", "/matches/replay", "matchId=" + matchId)["phases"];
        // An empty replay would look like a match without the player, so the number of phases is
        // checked first.
        EXPECT_GT(phases.size(), 30);
        return std::ranges::any_of(phases.items(), [&](const Value& phase) { return plays(phase, passer); });
    };
    showRedCard();
    // The second match begins a minute after the first, while that one is still going on. The
    // first card counts for the earlier match alone.
    const auto missed = begin(), played = begin();
    showRedCard(); // in a third match, say
    // Both matches end within this hour. Their end must not wipe out the second card, which was
    // shown after they had begun, or the player would take part in the next match.
    pass(1h);
    EXPECT_FALSE(hasPlayed(missed));
    EXPECT_TRUE(hasPlayed(played));
    const auto next = begin();
    pass(1h);
    EXPECT_FALSE(hasPlayed(next));
    EXPECT_EQ(team()["players"][5]["card"], Value(0));
}

TEST_F(EffectTest, AnInjuredOrExpelledPlayerLeavesTheField)
{
    auto office = open();
    std::set<std::string> seen;
    // Plays on until both an injury and a red card of the home side have been seen, but no more
    // than 299 matches.
    for (int number = 1; seen.size() < 2 && number < 300; ++number) {
        Fixture match;
        match.matchId = -number;
        match.startTime = office.now - Time::HOUR;
        match.dom = office.club->teamId;
        match.ext = 1;
        std::vector<Value> gone;
        Contest contest(office, match);
        const Value phases = contest.phases();
        // The replay shows the same.
        contest.savePlays();
        EXPECT_EQ(Contest(office, match).phases(), phases) << number;
        for (const Value& phase : phases.items()) {
            // Checks those who left in earlier phases before the comments of this phase are read,
            // since a player is still on the field in the phase in which he leaves.
            for (const Value& playerId : gone)
                EXPECT_FALSE(plays(phase, playerId)) << number;
            for (const Value& comment : phase["comments"].items())
                if (const std::string type(comment["type"].text());
                    comment["dom"].flag() && (type == "card_red" || type == "injury")) {
                    EXPECT_TRUE(plays(phase, comment["playerId"]));
                    gone.push_back(comment["playerId"]);
                    seen.insert(type);
                }
        }
    }
    // Without this, the test would pass even if nobody had ever left the field.
    EXPECT_EQ(seen.size(), 2);
}

TEST_F(EffectTest, AnInjuredReturnerKeepsTheEnergyThatHeHasRegained)
{
    auto office = open();
    const Player* hurt = nullptr;
    for (int number = 1; !hurt && number < 300; ++number) {
        for (const auto& player : office.club->players) {
            // Before each match all players get a stored energy of 20 and a rest of 100 hours,
            // which makes them full by now. An injury that started from the stored 20 would lose
            // this rest. The loop ends as soon as a returner is hurt, so his state isn't reset.
            player->energy = 20;
            player->updateTime = office.now - 100 * Time::HOUR;
            player->injuryTime = player->card = 0;
        }
        Fixture match;
        match.matchId = -number;
        match.type = Fixture::League;
        match.startTime = office.now - Time::HOUR;
        match.dom = office.club->teamId;
        match.ext = 1;
        Contest(office, match).payOut();
        for (const auto& player : office.club->players)
            if (player->injuryTime > 0 && player->post == "KR")
                hurt = player.get();
    }
    ASSERT_TRUE(hurt);
    EXPECT_EQ(office.club->energyOf(office.rules, *hurt, office.now), 100);
}

// After an absence, the matches of a cup and a tournament are played later than those of the league that followed.
TEST_F(EffectTest, AMatchOfLastWeekTiresNobodyToday)
{
    auto office = open();
    // The old match comes first, while everybody is still full from open(). The other order would
    // leave the players tired from today's match.
    for (const double days : { 7, 0 }) {
        Fixture match;
        match.matchId = -1 - int(days);
        match.type = Fixture::Cup;
        match.startTime = office.now - days * Time::DAY;
        match.dom = office.club->teamId;
        match.ext = 1;
        Contest(office, match).payOut();
        // Players who were hurt are left out, so that an injury in the old match isn't taken for
        // tiredness.
        const bool isFresh = std::ranges::all_of(office.club->players, [&](const auto& player) {
            return player->injuryTime || office.club->energyOf(office.rules, *player, office.now) == 100;
        });
        EXPECT_EQ(isFresh, days == 7);
    }
}

// The best one has joined last, and the manager hasn't given him a place yet.
TEST_F(EffectTest, TheBestSubstitutePlaysForAnAbsentPlayer)
{
    auto office = open();
    auto& first = **std::ranges::find(office.club->players, "QB", &Player::post);
    for (const double part : { 0.5, 1.0, 0.7 })
        for (auto& [carac, value] : office.hire("QB").caracs)
            value = part * office.rules.caracMax(office.club->level);
    // The three hires stand at the end of the list with 0.5, 1.0 and 0.7 of the highest skill, so
    // the best is the last but one.
    const auto& best = *office.club->players.end()[-2];
    first.injuryTime = office.now + Time::DAY;
    Fixture match;
    match.matchId = -1;
    match.type = Fixture::Friendly;
    match.startTime = office.now - Time::HOUR;
    match.dom = office.club->teamId;
    match.ext = 1;
    // Gathers the passers of all phases. The set must hold one id in the end, so neither the
    // injured player nor a weaker substitute may appear even once.
    std::set<int> passers;
    for (const Value phases = Contest(office, match).phases(); const Value& phase : phases.items())
        for (const Value& player : phase["dom"]["players"].items())
            if (const auto* const known = office.club->find(int(player["playerId"].number())); known->post == "QB")
                passers.insert(known->playerId);
    EXPECT_EQ(passers, std::set<int> { best.playerId });

    // The list holds pointers, so the reference to the best substitute stays good when the other
    // player leaves. He now has to inherit the place in the formation.
    office.release(Ref(&first));
    EXPECT_TRUE(best.positions.has("A1"));
}
