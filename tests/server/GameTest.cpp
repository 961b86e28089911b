/*
 * Plays whole matches between sides of even strength, without clubs or calls, and checks how
 * plans, kicks, fouls and drawn ways work out. Game gives one Play after another, with next()
 * showing the situation that follows. Scene turns a Play into the movements and comments that are
 * shown, so the same play can be checked for its result and for its picture. Matches differ by
 * their number, and most rules of chance are checked as counts over many of them. The sides often
 * swap home and away, because the guests' plays are mirrored.
 */
#include "server/field/Game.h"
#include "ClubTest.h"
#include "core/ObjectUtils.h"
#include "server/club/Dice.h"
#include "server/club/Rules.h"
#include "server/field/Lineup.h"
#include "server/field/Scene.h"
#include "server/office/Rivals.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <set>

struct GameTest : ClubTest {
    // Returns a game plan whose only attack and only defence bear its name.
    Value plan(const char* name, const Value& settings) const
    {
        const auto& rules = host.rules();
        const auto play = [&](const char* type) {
            return Value::list(
                { Value::record({ { "name", name }, { "type", type }, { "me", rules["usRealStrategies"][type] } }) });
        };
        // The settings are laid over the default ones, so a test names only those that matter to
        // it.
        return { { "data", core::ObjectUtils::extend(rules["defaultStrategy"]["data"], settings) },
            { "attacks", play("A1") }, { "defences", play("D1") } };
    }
    // Plays matches at home and away with these plans. `see` gets each play that isn't the last whistle, what comes
    // next, and whether the side with the plans has the ball.
    void playWith(const Value& plans, int matches, const std::function<void(const Play&, const Play&, bool)>& see)
    {
        const auto side = Force::even(20, plans), other = Force::even(20, Rivals::plans(host.rules(), Rivals::Mixed));
        for (int match = 0; match < matches; ++match) {
            // The side with the plans is the guest in even matches, beginning with match 0, and at
            // home in odd ones. Two matches are enough to see both directions.
            const bool dom = match % 2;
            for (Game game(host.rules(), match, dom ? side : other, dom ? other : side); !game.isOver();)
                if (const auto play = game.play(); !game.isOver())
                    see(play, game.next(), play.dom == dom);
        }
    }
};

// A defence gets used to a play, even if several plays of the other side only copy it.
TEST_F(GameTest, DifferentPlaysBeatCopiesOfOnePlay)
{
    const auto& rules = host.rules();
    // Builds five passes from the same drawing. The given function tells which player gets the
    // ball in each of them.
    const auto planWith = [&](auto receiverOf) {
        Value attacks = Value::list();
        for (int drawn = 0; drawn < 5; ++drawn) {
            Value ways = rules["usRealStrategies"]["A2"];
            const int receiver = receiverOf(drawn);
            // The goals differ by a hundredth of a yard, from 62 to 62.04, so the copies aren't
            // equal to the letter and still are the same play.
            ways.at(receiver).set("xf", 62 + drawn / 100.0);
            // A ball that is drawn to where a player starts makes him the receiver.
            ways.at(5).set("ball", { { "xf", ways[receiver]["x0"] }, { "yf", ways[receiver]["y0"] } });
            attacks.push({ { "type", "A2" }, { "me", ways } });
        }
        return Value::list({ Value::record({ { "data", rules["defaultStrategy"]["data"] }, { "attacks", attacks } }) });
    };
    // The copies all go to player 9, the others to players 6 to 10 in turn.
    const auto copies = Force::even(20, planWith([](int) { return 9; })),
               different = Force::even(20, planWith([](int drawn) { return 6 + drawn; }));
    int won = 0;
    constexpr int MATCHES = 800;
    for (int match = 0; match < MATCHES; ++match) {
        const bool dom = match % 2;
        Game game(rules, match, dom ? different : copies, dom ? copies : different);
        Play last;
        // The last play is the final whistle, so its score is that of the match.
        while (!game.isOver())
            last = game.play();
        won += (last.scoreDom > last.scoreExt) == dom;
    }
    // More than 432 of the 800 matches, which is clearly above the half that equal sides would
    // share.
    EXPECT_GT(won, 0.54 * MATCHES);
}

// Clubs that nobody plays answer what another club always does.
TEST_F(GameTest, RivalsAnswerWhatTheyHaveSeen)
{
    const auto& rules = host.rules();
    const auto play = [&](const char* type) {
        return Value::record({ { "type", type }, { "me", rules["usRealStrategies"][type] } });
    };
    const auto count = [](const Value& plays, std::string_view type) {
        return std::ranges::count(plays.items(), type, [](const Value& each) { return each["type"].text(); });
    };
    // Each row is a side that plays one attack and one defence at one pace, and what the rival
    // should pick against it: the defence that matches its attack, and the other attack against
    // its defence.
    const struct {
        const char *attack, *defence;
        double pace;
        const char *answeredByDefence, *answeredByAttack;
    } cases[] { { "A2", "D2", 1, "D2", "A3" }, { "A3", "D3", 0, "D3", "A2" } };
    for (const auto& [attack, defence, pace, answeredByDefence, answeredByAttack] : cases) {
        Value data = rules["defaultStrategy"]["data"];
        data.set("rythme", pace);
        const Value plan { { "data", data }, { "attacks", Value::list({ play(attack) }) },
            { "defences", Value::list({ play(defence) }) } };
        Tendencies seen;
        for (int match = 0; match < 8; ++match) {
            // The side that is watched is at home in all eight matches, so whether the home side
            // has the ball also tells whether the watched one attacks.
            Game game(rules, match, Force::even(20, Value::list({ plan })),
                Force::even(20, Rivals::plans(rules, Rivals::Mixed)));
            while (!game.isOver()) {
                const auto last = game.play();
                seen.add(last, last.dom);
            }
            // What has been seen goes through its written form after each match, so nothing that
            // the answer needs may get lost there.
            seen = Tendencies(seen.describe());
        }
        const Value answer = Rivals::answer(rules, Rivals::Mixed, seen)[2]; // first down, many yards to go
        EXPECT_GT(count(answer["defences"], answeredByDefence), 3) << attack;
        EXPECT_EQ(count(answer["attacks"], answeredByAttack), 2) << defence;
        // A rival answers the pace of 1 with about 0.1 and the pace of 0 with about 0.5.
        EXPECT_NEAR(answer["data"]["rythme"].number(), pace > 0.5 ? 0.1 : 0.5, 0.1) << pace;
    }
}

TEST_F(GameTest, APlanThatChoosesRunOrPassByDistanceOnlyIsSeenThrough)
{
    const auto& rules = host.rules();
    const auto planWith = [&](double toGo, const char* type) {
        Value data = rules["defaultStrategy"]["data"];
        data.set("objectiveDistance", toGo);
        const Value attack { { "type", type }, { "me", rules["usRealStrategies"][type] } };
        return Value::record({ { "data", data }, { "attacks", Value::list({ attack }) } });
    };
    // The known side passes when about ten yards are missing and runs when about two are, so the
    // distance alone gives its play away.
    const auto known = Force::even(20, Value::list({ planWith(10, "A2"), planWith(2, "A3") })),
               mixed = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    int won = 0;
    constexpr int MATCHES = 800;
    for (int match = 0; match < MATCHES; ++match) {
        const bool dom = match % 2;
        Game game(rules, match, dom ? known : mixed, dom ? mixed : known);
        Play last;
        while (!game.isOver())
            last = game.play();
        won += (last.scoreDom > last.scoreExt) == dom;
    }
    // Fewer than 432 of 800 wins: such a plan may not bring the advantage that different plays
    // bring.
    EXPECT_LT(won, 0.54 * MATCHES);
}

TEST_F(GameTest, AShortKickOffMayBeWonBack)
{
    const auto& rules = host.rules();
    Value data = rules["defaultStrategy"]["data"];
    data.set("kickoffDistance", 0);
    const Value attacks
        = Value::list({ Value::record({ { "type", "A1" }, { "me", rules["usRealStrategies"]["A1"] } }) });
    const auto side = Force::even(20, Value::list({ Value::record({ { "data", data }, { "attacks", attacks } }) }));
    // The line-up has no players. Scene still draws all movements, which is enough where no names
    // are checked.
    const Lineup players(1, Value::list());
    int won = 0;
    for (int match = 0; match < 500; ++match) {
        Game game(rules, match, side, side);
        const Play kick = game.play();
        // As a rule the other side has the ball after a kick-off, and such matches don't count.
        if (game.next().dom != kick.dom)
            continue;
        ++won;
        EXPECT_EQ(game.next().start, kick.end);
        const Value carriers = Scene(kick, players, players).phase()["ball"]["actions"];
        // The last movement of the ball must show the kicking side with it, as the next play says.
        EXPECT_EQ(carriers.items().back()["dom"], Value(kick.dom));
    }
    // Between 6 and 49 of 500 kicks, so it happens, but in fewer than one of ten.
    EXPECT_TRUE(won > 5 && won < 50) << won;
}

TEST_F(GameTest, AKickOffGoesToTheChosenSide)
{
    const Lineup players(1, Value::list());
    for (const int side : { 0, 2 })
        playWith(Value::list({ plan("", { { "kickoffDirection", side } }) }), 4,
            [&](const Play& play, const Play&, bool attacks) {
                if (!attacks || play.kind != Play::KickOff)
                    return;
                const Value ball = Scene(play, players, players).phase()["ball"];
                EXPECT_EQ(ball["player"], 5); // the kicker, though the ball lies on its tee first
                // The home side attacks towards higher x, so its right is at higher y.
                EXPECT_EQ(ball["actions"][2]["y"].number() > 26.5, play.dom == (side == 2)) << play.dom << side;
            });
}

// The drawn way leads aside to (53, 35), and from there to (58, 32). The guests' plays are turned by 180 degrees.
TEST_F(GameTest, ARunnerFollowsHisDrawnWay)
{
    constexpr int RUNNER = 7;
    const auto& rules = host.rules();
    Value called { { "type", "A3" }, { "me", rules["usRealStrategies"]["A3"] } };
    // The drawing has its line at 50, so these places lie 3 and 8 yards ahead of it.
    for (const auto& [key, place] : { std::pair("xf", 53), { "yf", 35 }, { "xf2", 58 }, { "yf2", 32 } })
        called.at("me").at(RUNNER).set(key, place);
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    const Lineup players(1, Value::list());
    std::map<bool, int> far, stopped; // by side
    for (int match = 0; match < 30; ++match)
        for (Game game(rules, match, side, side); !game.isOver();) {
            // The drawn run is called only where there is a down. An empty value leaves kicks and
            // tries to the side itself.
            const auto play = game.play(game.next().down ? called : Value());
            if (play.kind != Play::Run || !play.down)
                continue;
            const Value phase = Scene(play, players, players).phase();
            const Value& moves = phase[play.dom ? "dom" : "ext"]["players"][RUNNER]["actions"];
            // Turns the guests' places back, so 18 across the field counts as 35 and both sides
            // can be compared with one drawing.
            const auto across
                = [&](const Value& move) { return play.dom ? move["y"].number() : 53 - move["y"].number(); };
            const double yards = (play.end - play.start) * play.direction(), end = across(moves.items().back());
            // Looks for a movement that ends at this place, counted in yards ahead of the line in
            // the direction of play.
            const auto passes = [&](double ahead, double y) {
                return std::ranges::any_of(moves.items(), [&](const Value& move) {
                    return std::abs(move["x"].number() - play.start - ahead * play.direction()) < 0.1
                        && std::abs(across(move) - y) < 0.1;
                });
            };
            // A run of more than 14 yards has passed both drawn places and goes straight on from
            // the second, still at 32 across. Runs between 3 and 14 yards may end anywhere on the
            // way and aren't checked.
            if (yards > 14) {
                ++far[play.dom];
                EXPECT_TRUE(passes(3, 35) && passes(8, 32) && std::abs(end - 32) < 0.1) << writeJson(moves);
            } else if (std::abs(yards) < 3) {
                ++stopped[play.dom];
                // A runner who is stopped near the line is still on the way towards 35 and may not
                // have gone beyond it.
                EXPECT_TRUE(end > 30 && end <= 35) << writeJson(moves);
            }
        }
    // Both kinds of run must have been seen often for both sides, or the checks above would prove
    // little.
    for (const bool dom : { true, false })
        EXPECT_TRUE(far[dom] > 10 && stopped[dom] > 10) << far[dom] << " " << stopped[dom];
}

// A receiver runs forward and turns, or comes back a little. A ball that is drawn to his place makes him the receiver.
TEST_F(GameTest, AReceiverGetsTheBallAtTheEndOfHisDrawnWay)
{
    constexpr int PASSER = 5, RECEIVER = 10;
    const Lineup players(1, Value::list());
    const struct {
        double turn[2], end[2]; // yards ahead of the line, and across the field
    } cases[] { { { 10, 50 }, { 14, 40 } }, { { 14, 47 }, { 9, 45 } } };
    for (const auto& [turn, end] : cases) {
        Value drawn = plan("", {});
        Value& ways = drawn.at("attacks").at(0).at("me");
        // The yards ahead are added to 50, the line of the drawing, so a turn after 10 yards is
        // drawn at 60.
        for (const auto& [key, place] :
            { std::pair("xf", 50 + turn[0]), { "yf", turn[1] }, { "xf2", 50 + end[0] }, { "yf2", end[1] } })
            ways.at(RECEIVER).set(key, place);
        ways.at(PASSER).set("ball", { { "xf", ways[RECEIVER]["x0"] }, { "yf", ways[RECEIVER]["y0"] } });
        std::map<bool, int> seen; // by side
        playWith(Value::list({ drawn }), 10, [&](const Play& play, const Play&, bool attacks) {
            // The deepest place lies 14 yards ahead, so with more than 20 yards to the goal line
            // the whole way fits on the field.
            const bool hasRoom = (play.dom ? 100 - play.start : play.start) > 20;
            if (!attacks || !play.down || play.kind != Play::Pass || play.outcome == Play::Sacked || !hasRoom)
                return;
            ++seen[play.dom];
            const Value phase = Scene(play, players, players).phase();
            const Value& attackers = phase[play.dom ? "dom" : "ext"]["players"];
            for (std::size_t slot = PASSER + 1; slot < attackers.size(); ++slot)
                EXPECT_FALSE(attackers[slot]["actions"][0].has("delay")) << "nobody shows yet who gets the ball";
            const Value& moves = attackers[RECEIVER]["actions"];
            // Compares a movement with a drawn place relative to the line of this play, with the
            // guests turned round.
            const auto isAt = [&](const Value& move, const double(&place)[2]) {
                const double x = move["x"].number(), y = move["y"].number();
                return std::abs((x - play.start) * play.direction() - place[0]) < 0.2
                    && std::abs((play.dom ? y : 53 - y) - place[1]) < 0.2;
            };
            // The first movement ends at the turn and the second at the goal of the way.
            EXPECT_TRUE(isAt(moves[0], turn) && isAt(moves[1], end)) << writeJson(moves);
            const Value& pass = phase["ball"]["actions"][3];
            EXPECT_EQ(pass["type"], "pass");
            // A pass that is dropped or intercepted may come down elsewhere.
            if (play.outcome != Play::Incomplete && play.outcome != Play::Intercepted)
                EXPECT_TRUE(isAt(pass, end)) << writeJson(pass);
        });
        EXPECT_TRUE(seen[true] > 10 && seen[false] > 10);
    }
}

TEST_F(GameTest, APasserWhoIsDrawnForwardThrowsNotToHimself)
{
    constexpr int PASSER = 5;
    Value drawn = plan("", {});
    // Ten yards ahead of the line, the passer moves like somebody who could catch. The receiver
    // must still be one of the players after him.
    drawn.at("attacks").at(0).at("me").at(PASSER).set("xf", 60);
    playWith(Value::list({ drawn }), 5, [&](const Play& play, const Play&, bool attacks) {
        if (attacks && play.kind == Play::Pass)
            EXPECT_GT(play.receiver, PASSER);
    });
}

// Drawn ways may lead across the whole field, also the passer's and a runner's, and a defence may stand far from them.
// Short kick-offs come down far from the returners.
TEST_F(GameTest, NobodyCrossesTheFieldInNoTime)
{
    constexpr double FASTEST = 15; // in yards per second; time runs faster than in a real match
    const Lineup players(1, Value::list());
    // Follows each player from his starting place through his movements and divides each way by
    // its time. Times are in milliseconds, so 3 yards in 500 make 6 yards per second. A way that
    // takes no time at all would fail too.
    const auto watch = [&](const Play& play, const Play&, bool) {
        const Value phase = Scene(play, players, players).phase();
        for (const auto* const team : { "dom", "ext" })
            for (const Value& player : phase[team]["players"].items()) {
                double x = player["x"].number(), y = player["y"].number();
                for (const Value& move : player["actions"].items()) {
                    const double way = std::hypot(move["x"].number() - x, move["y"].number() - y);
                    ASSERT_LT(way / move["time"].number() * 1000, FASTEST) << play.kind << writeJson(player);
                    x = move["x"].number();
                    y = move["y"].number();
                }
            }
    };
    for (const char* const attack : { "A1", "A3" })
        for (const int side : { 0, 2 }) {
            Value crossing = plan("", { { "kickoffDistance", 0 }, { "kickoffDirection", side } });
            Value& drawn = crossing.at("attacks").at(0);
            // The attack is replaced before its ways are taken by reference, since the reference
            // has to lead into the new drawing.
            drawn = Value::record({ { "type", attack }, { "me", host.rules()["usRealStrategies"][attack] } });
            Value& ways = drawn.at("me");
            // Each player behind the passer in the list crosses to the other side, so one who
            // starts at 10 across runs to 43.
            for (std::size_t slot = 6; slot < ways.size(); ++slot)
                ways.at(slot).set("yf", 53 - ways[slot]["y0"].number());
            // This is 40 yards ahead of the line at 50.
            for (const int slot : { 5, 7 }) // the passer and the runner
                ways.at(slot).set("xf", 90);
            // The whole defence starts 25 yards behind the line and has a long way to whoever gets
            // the ball.
            Value& defence = crossing.at("defences").at(0).at("me");
            for (std::size_t slot = 0; slot < defence.size(); ++slot)
                defence.at(slot).set("x0", 75);
            playWith(Value::list({ crossing }), 30, watch);
        }
}

// Without a second quarterback, a receiver throws the passes rather than a defender.
TEST_F(GameTest, AnInjuredPlayerIsReplacedByTheOneWhoPlaysMostAlike)
{
    const struct {
        const char *formation, *injured, *bench[3]; // from worst to best
    } cases[] { { "A1", "QB", { "DL", "WR", "QB" } }, { "A1", "OL", { "DL", "RB", "TE" } },
        { "D1", "LB", { "OL", "CB", "LB" } } };
    for (const auto& [formation, injured, bench] : cases) {
        Value players = Value::list({ Value::record(
            { { "playerId", 1 }, { "post", injured }, { "positions", Value::record({ { formation, 5 } }) } }) });
        for (const auto* const post : bench) {
            // The bench grows by a better man each time and keeps the former ones, so each
            // newcomer has to be preferred to all before him.
            players.push({ { "playerId", 2 }, { "post", post }, { "positions", Value::record() } });
            Lineup lineup(1, players);
            // Player 1 is the injured one. The substitute is then looked up in the place that he
            // held.
            lineup.replace(1);
            EXPECT_EQ(lineup.at(formation, 5)["post"], post);
        }
    }
}

// Nobody has the ball after an incomplete pass, and who has recovered a fumble keeps it.
TEST_F(GameTest, TheBallStaysWhereThePlayHasEnded)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    const Lineup players(1, Value::list());
    std::map<Play::Outcome, int> seen;
    for (int match = 0; match < 30; ++match)
        for (Game game(rules, match, side, side); !game.isOver();) {
            const auto play = game.play();
            // Kicks are left out, as the check concerns the ball after runs and passes.
            if (play.kind != Play::Run && play.kind != Play::Pass)
                continue;
            ++seen[play.outcome];
            const Value phase = Scene(play, players, players).phase();
            const Value& last = phase["ball"]["actions"].items().back();
            // The last movement of the ball names its holder, except after an incomplete pass,
            // when there is none.
            EXPECT_EQ(last.has("player"), play.outcome != Play::Incomplete);
            if (play.outcome == Play::Fumbled)
                EXPECT_NEAR(last["x"].number(), play.end, 1);
        }
    // The rare outcomes must have come up, or their rules would have gone unchecked.
    EXPECT_TRUE(seen[Play::Incomplete] > 10 && seen[Play::Fumbled] > 3 && seen[Play::Intercepted] > 3);
}

// Defences may be drawn with their linemen far from the ball.
TEST_F(GameTest, WhoHasRushedThePasserStopsHim)
{
    const auto& rules = host.rules();
    Value players = Value::list();
    // Each player holds the same place in attack and defence, so the ids in the comments tell
    // which place is meant.
    for (int slot = 0; slot < 11; ++slot)
        players.push({ { "playerId", slot + 1 }, { "positions", Value::record({ { "A1", slot }, { "D1", slot } }) } });
    const Lineup lineup(1, players);
    // The four linemen stand 1 yard behind the line at first and 25 yards in the second round.
    for (const double x : { 51, 75 }) {
        Value plans = plan("", {});
        for (int slot = 0; slot < 4; ++slot)
            plans.at("defences").at(0).at("me").at(slot).set("x0", x);
        const auto side = Force::even(20, Value::list({ plans }));
        int sacks = 0;
        for (int match = 0; match < 20; ++match)
            for (Game game(rules, match, side, side); !game.isOver();) {
                const auto play = game.play();
                // Sacks that also end in something else, such as a safety, are skipped, as their
                // comments may come in another order.
                if (play.outcome != Play::Sacked || !play.ending.empty())
                    continue;
                const Value told = Scene(play, lineup, lineup).phase()["comments"];
                // The first comment names as its second player the one who gets through to the
                // passer, and the next comment must name the same man as the tackler.
                EXPECT_EQ(told[0]["playerId2"], told[1]["playerId"]) << writeJson(told);
                ++sacks;
            }
        EXPECT_GT(sacks, 10);
    }
}

// Also when the defence is drawn far behind the line.
TEST_F(GameTest, TheTacklerIsNearestToTheRunner)
{
    Value players = Value::list();
    // Here the ids equal the places, so an id from a comment can be used directly to find the
    // player in the phase. The third formation is needed for kick-offs.
    for (int slot = 0; slot < 11; ++slot)
        players.push({ { "playerId", slot },
            { "positions", Value::record({ { "A1", slot }, { "D1", slot }, { "S1", slot } }) } });
    const Lineup lineup(1, players);
    Value far = plan("", {}), &defence = far.at("defences").at(0).at("me");
    for (std::size_t slot = 0; slot < defence.size(); ++slot)
        defence.at(slot).set("x0", 70);
    // Both sides of a match use the same plan, the usual one in even matches and the one with the
    // far defence in odd ones.
    const Force sides[] { Force::even(20, Value::list({ plan("", {}) })), Force::even(20, Value::list({ far })) };
    std::map<std::string, int> seen;
    std::set<int> chasers; // those who tackle after kick-offs
    for (int match = 0; match < 20; ++match)
        for (Game game(host.rules(), match, sides[match % 2], sides[match % 2]); !game.isOver();) {
            const auto play = game.play();
            const Value phase = Scene(play, lineup, lineup).phase();
            for (const Value& told : phase["comments"].items()) {
                // Types of tackles may have longer names, so only the first six letters are
                // compared.
                const std::string type(told["type"].text().substr(0, 6));
                if (type != "tackle" && type != "sack")
                    continue;
                // Measures how far a player of the tackler's side ends from the one who is brought
                // down, who belongs to the other side.
                const auto away = [&, home = told["dom"].flag()](const Value& tackler) {
                    const auto placeOf = [&](bool dom, const Value& slot) {
                        const Value& player = phase[dom ? "dom" : "ext"]["players"][std::size_t(slot.number())];
                        const Value& moves = player["actions"];
                        // A player without movements has stayed at his starting place.
                        const Value& last = moves.size() ? moves[moves.size() - 1] : player;
                        return std::pair(last["x"].number(), last["y"].number());
                    };
                    const auto one = placeOf(home, tackler), other = placeOf(!home, told["playerId2"]);
                    return std::hypot(one.first - other.first, one.second - other.second);
                };
                // Nobody on the tackler's side may end nearer to the runner than he does, though
                // another may be just as near.
                for (int slot = 0; slot < 11; ++slot)
                    EXPECT_GE(away(slot), away(told["playerId"])) << match << " " << play.number << " " << slot;
                EXPECT_LT(away(told["playerId"]), 1);
                ++seen[type];
                if (play.kind == Play::KickOff)
                    chasers.insert(int(told["playerId"].number()));
            }
        }
    EXPECT_TRUE(seen["tackle"] > 100 && seen["sack"] > 10);
    // More than one player tackles after kick-offs, so it isn't the same man each time.
    EXPECT_GT(chasers.size(), 1);
}

// If nobody runs ahead, the ball goes to a man who stands far aside.
TEST_F(GameTest, APassWithoutAReceiverIsNoFaster)
{
    const Lineup players(1, Value::list());
    Value standing = plan("", {});
    Value& attack = standing.at("attacks").at(0);
    attack = { { "type", "A2" }, { "me", host.rules()["usRealStrategies"]["A2"] } };
    // Without a goal of their own, the possible receivers stay where they start.
    for (std::size_t slot = 6; slot < attack["me"].size(); ++slot)
        for (const auto* key : { "xf", "yf", "xf2", "yf2" })
            attack.at("me").at(slot).remove(key);
    int passes = 0;
    playWith(Value::list({ standing }), 5, [&](const Play& play, const Play&, bool attacks) {
        if (!attacks || play.kind != Play::Pass || play.outcome == Play::Sacked)
            return;
        // The pass is the fourth movement of the ball and starts where the third one ended.
        const Value ball = Scene(play, players, players).phase()["ball"]["actions"];
        const Value &from = ball[2], &to = ball[3];
        const double way = std::hypot(to["x"].number() - from["x"].number(), to["y"].number() - from["y"].number());
        // In yards per second: a pass over 27 yards has to take longer than 750 milliseconds.
        EXPECT_LT(way / to["time"].number() * 1000, 36);
        ++passes;
    });
    EXPECT_GT(passes, 10);
}

// A foul of the attack brings the ball back, and the same down again. One of the defence brings yards and new downs.
TEST_F(GameTest, AFoulNeverCostsADown)
{
    int back = 0, ahead = 0;
    playWith(Rivals::plans(host.rules(), Rivals::Mixed), 60, [&](const Play& play, const Play& next, bool) {
        // After a foul, a kick as the next play has no down to compare.
        if (!play.foul.yards || next.isKick())
            return;
        // Negative yards are a penalty for the attack, positive ones for the defence. A foul of
        // the attack on second down must therefore lead to another second down further back.
        const bool isOwn = play.foul.yards < 0;
        EXPECT_EQ(next.dom, play.dom);
        EXPECT_EQ(next.down, isOwn ? play.down : 1);
        if (isOwn)
            EXPECT_LT((next.start - play.start) * play.direction(), 0);
        ++(isOwn ? back : ahead);
    });
    EXPECT_GT(std::min(back, ahead), 10);
}

// The statistics count a first down if the last movement of the ball is the attack's and the next play is a first down.
TEST_F(GameTest, NewDownsAreToldAndCounted)
{
    const auto& rules = host.rules();
    const Lineup players(1, Value::list());
    int byFoul = 0;
    playWith(Rivals::plans(rules, Rivals::Mixed), 60, [&](const Play& play, const Play& next, bool) {
        if (!play.down || play.isKick())
            return;
        const Value phase = Scene(play, players, players).phase();
        // A foul of the attack on first down leads to a first down as well, but it's the same one
        // again. Such a case isn't counted as new downs.
        const bool hasNewDowns = next.down == 1 && next.dom == play.dom && play.foul.yards >= 0;
        const Value& last = phase["ball"]["actions"].items().back();
        // The statistics work with the picture alone, so the side of the last movement together
        // with the next down must give the same answer.
        EXPECT_EQ(next.down == 1 && last["dom"] == Value(play.dom), hasNewDowns) << play.outcome;
        EXPECT_EQ(std::ranges::any_of(phase["comments"].items(),
                      [](const Value& told) { return told["type"].text().starts_with("firstDown"); }),
            hasNewDowns)
            << play.outcome;
        // An incomplete pass gains nothing, so new downs after it come from a foul of the defence.
        // At least one such case must occur.
        byFoul += hasNewDowns && play.outcome == Play::Incomplete;
    });
    EXPECT_GT(byFoul, 0);
}

// The side that tries first after a level match has no advantage.
TEST_F(GameTest, TriesAfterALevelMatchBringTwoPointsOrNone)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    const Lineup players(1, Value::list());
    int level = 0, wonByFirst = 0;
    for (int match = 0; match < 2000; ++match) {
        Game game(rules, match, side, side);
        // Stays empty unless the match is level after the usual time and the sides have to try.
        std::optional<bool> first;
        Play last;
        while (!game.isOver()) {
            last = game.play();
            // The final whistle is skipped, because no further situation follows from which the
            // points could be told.
            if (!last.tries || game.isOver())
                continue;
            first = first.value_or(last.dom);
            const Value comments = Scene(last, players, players).phase()["comments"];
            // Only the first try announces the overtime.
            EXPECT_EQ(comments[0]["type"] == Value("overtime"), last.tries == 1) << last.kind;
            // A play carries the score from before it, so its points are the difference to the
            // next one.
            const int points = game.next().scoreDom + game.next().scoreExt - last.scoreDom - last.scoreExt;
            EXPECT_EQ(points, last.outcome == Play::Scored ? 2 : 0);
        }
        level += first.has_value();
        // An empty value equals neither true nor false, so matches without tries never count here.
        wonByFirst += first == (last.scoreDom > last.scoreExt);
    }
    EXPECT_GT(level, 100);
    // The side that tries first may win between 40 and 60 percent of these matches.
    EXPECT_NEAR(double(wonByFirst) / level, 0.5, 0.1);
}

// The play that the manager calls is used even where another play would suit better.
TEST_F(GameTest, ACalledPlayIsPlayed)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    for (const auto& [type, kind] : { std::pair("A2", Play::Pass), std::pair("A3", Play::Run) }) {
        const Value called { { "type", type }, { "me", rules["usRealStrategies"][type] } };
        for (int match = 0; match < 10; ++match)
            for (Game game(rules, match, side, side); !game.isOver();) {
                // This is read before the play, since next() moves on with it. Kick-offs and tries
                // have no down and leave nothing to call.
                const bool isChoice = game.next().down;
                const auto play = game.play(isChoice ? called : Value());
                if (isChoice)
                    EXPECT_EQ(play.kind, kind) << type << " on down " << play.down;
            }
    }
}

// After the first down, a defence waits for runs when few yards are missing, and for passes when many are.
TEST_F(GameTest, ASurpriseBringsMoreYards)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    const Value run { { "type", "A3" }, { "me", rules["usRealStrategies"]["A3"] } };
    double yards[2] {}, runs[2] {};
    for (int match = 0; match < 800; ++match)
        for (Game game(rules, match, side, side); !game.isOver();) {
            const auto& next = game.next();
            // The distance is taken before the play, because the next situation changes with it.
            const double missing = std::abs(next.objective - next.start);
            const bool isMidfield = next.start > 25 && next.start < 75;
            // Takes second downs away from both goals, where the room behind the defence doesn't
            // matter. Distances from 5 to 9 yards are left out, as neither a run nor a pass is
            // clearly expected there.
            const bool isTried = next.down == 2 && isMidfield && (missing < 5 || missing > 9);
            const auto play = game.play(isTried ? run : Value());
            if (!isTried)
                continue;
            // The comparison serves as the index: 0 for few missing yards, where a run is
            // expected, and 1 for many, where it's a surprise.
            yards[missing > 9] += (play.end - play.start) * play.direction();
            ++runs[missing > 9];
        }
    // The surprising run must bring at least half a yard more on average.
    EXPECT_GT(yards[true] / runs[true], yards[false] / runs[false] + 0.5);
}

TEST_F(GameTest, ThePasserWaitsForAFirstDownOnTheLastDowns)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    const Value pass { { "type", "A2" }, { "me", rules["usRealStrategies"]["A2"] } };
    constexpr double ROUTE = 18; // yards that each receiver of this play runs
    int early = 0;
    for (int match = 0; match < 20; ++match)
        for (Game game(rules, match, side, side); !game.isOver();) {
            const auto play = game.play(game.next().down ? pass : Value());
            if (play.kind != Play::Pass || !play.down || play.outcome == Play::Sacked || play.ending == "safety")
                continue;
            // Nobody runs further than the route, so with 25 yards to go a catch at 18 is as much
            // as one can wait for.
            const double missing = std::min(std::abs(play.objective - play.start), ROUTE);
            const bool isEarly = std::abs(play.caught - play.start) < missing - 0.01;
            early += isEarly;
            // Short catches are wrong only on the third and fourth down.
            EXPECT_FALSE(isEarly && play.down > 2) << "down " << play.down;
        }
    // On the earlier downs short catches must be common, which shows that the passer's patience
    // depends on the down.
    EXPECT_GT(early, 50);
}

// Wherever all that a plan is made for holds, and nowhere else.
TEST_F(GameTest, APlanIsUsedWhereItFits)
{
    const auto& ranges = host.rules()["strategyDataRanges"];
    // Plans know only the distances that the rules list, so the real yards are rounded to the
    // nearest of them. The first value of the list is left out, here and in the draw below.
    const auto nearest = [&](const char* setting, double yards) {
        const auto distances = ranges[setting]["values"].items().subspan(1);
        return std::ranges::min_element(distances, {}, [&](const Value& each) {
            return std::abs(each.number() - yards);
        })->number();
    };
    // A fixed seed, so each run of the test draws the same conditions.
    Dice dice(1);
    std::map<std::string, int> used;
    for (int drawn = 0; drawn < 150; ++drawn) {
        Value conditions = Value::record({ { "match", dice.number(2) ? -1 : 2 } });
        for (int count = 1 + dice.number(3); count; --count) {
            // A setting that is drawn twice keeps its later value, so a plan may have fewer
            // conditions than draws.
            const auto* const setting
                = dice.pick(std::to_array({ "quarter", "phase", "winning", "objectiveDistance", "touchdownDistance" }));
            conditions.set(setting, dice.pick(ranges[setting]["values"].items().subspan(1)));
        }
        SCOPED_TRACE(writeJson(conditions));
        playWith(Value::list({ plan("usual", {}), plan("special", conditions) }), 2,
            [&](const Play& play, const Play&, bool attacks) {
                if (!play.down)
                    return;
                // The lead as the side with the plans sees it. That side is at home if the home
                // side has the ball and it attacks, or if neither is so.
                const int lead = (play.scoreDom - play.scoreExt) * (play.dom == attacks ? 1 : -1);
                // The situation in the terms of a plan: a lead counts as 1, a level score as 0.5
                // and being behind as 0.
                const std::map<std::string, double> now { { "match", 2 }, { "quarter", play.period },
                    { "phase", play.down },
                    { "winning",
                        lead > 0       ? 1
                            : lead < 0 ? 0
                                       : 0.5 },
                    { "objectiveDistance", nearest("objectiveDistance", std::abs(play.objective - play.start)) },
                    { "touchdownDistance", nearest("touchdownDistance", play.dom ? 100 - play.start : play.start) } };
                // A condition of -1 fits everywhere. One condition that doesn't hold is enough to
                // bring back the usual plan.
                const bool fits = std::ranges::all_of(conditions.entries(), [&](const auto& each) {
                    return each.value.number() == -1 || each.value.number() == now.at(std::string(each.key));
                });
                const Value& called = attacks ? play.strategy : play.defence;
                EXPECT_EQ(called["name"], fits ? "special" : "usual") << "down " << play.down;
                for (const auto& [setting, value] : conditions.entries())
                    used[std::string(setting)] += fits;
            });
    }
    // Each setting must have been part of many fitting plans, or the test would hardly have tried
    // it.
    for (const auto& [setting, times] : used)
        EXPECT_GT(times, 100) << setting;
}

TEST_F(GameTest, OfSeveralPlansTheOneForMoreOfTheSituationIsUsed)
{
    // The usual plan stands between the other two, so the choice can't come from the order. Late
    // and behind, all three fit, and the one with two conditions wins.
    const auto late = Value::list({ plan("late", { { "quarter", 4 } }), plan("usual", {}),
        plan("late and behind", { { "quarter", 4 }, { "winning", 0 } }) });
    playWith(late, 40, [](const Play& play, const Play&, bool attacks) {
        const int lead = (play.scoreDom - play.scoreExt) * (play.dom == attacks ? 1 : -1);
        if (play.down)
            EXPECT_EQ((attacks ? play.strategy : play.defence)["name"],
                play.period < 4 ? "usual"
                    : lead < 0  ? "late and behind"
                                : "late");
    });
    // Where none fits, the nearest one is.
    const auto byYards
        = Value::list({ plan("far", { { "objectiveDistance", 10 } }), plan("near", { { "objectiveDistance", 2 } }) });
    playWith(byYards, 40, [](const Play& play, const Play&, bool attacks) {
        const double toGo = std::abs(play.objective - play.start);
        // Six yards are equally far from 2 and 10, so either plan would do.
        if (play.down && toGo != 6)
            EXPECT_EQ((attacks ? play.strategy : play.defence)["name"], toGo < 6 ? "near" : "far") << toGo;
    });
}

TEST_F(GameTest, OfEqualPlansTheNewestOneWithAPlayIsUsed)
{
    Value attacksOnly = plan("newest", {});
    // The newest plan is the last in the list. It has no defence, so the side falls back on the
    // second plan when it defends.
    attacksOnly.set("defences", Value::list());
    playWith(Value::list({ plan("first", {}), plan("second", {}), attacksOnly }), 2,
        [](const Play& play, const Play&, bool attacks) {
            if (play.down)
                EXPECT_EQ((attacks ? play.strategy : play.defence)["name"], attacks ? "newest" : "second");
        });
}

TEST_F(GameTest, OnTheLastDownASideKicksOnlyIfItsPlanSaysSo)
{
    for (const bool kicks : { true, false }) {
        std::map<Play::Kind, int> seen;
        const auto plans = Value::list({ plan("", { { "kickOnFourth", int(kicks) }, { "fieldGoalDistance", 20 } }) });
        playWith(plans, 200, [&](const Play& play, const Play&, bool attacks) {
            // Within 20 yards of the goal the plan allows a field goal, so only plays from further
            // away are looked at.
            const double toGoal = play.dom ? 100 - play.start : play.start;
            // Plays from 20 to 40 yards are put under field goals, which nobody counts below. What
            // remains are the real kinds from beyond 40, where the choice is between a punt and
            // playing on.
            if (attacks && play.down == 4 && toGoal > 20)
                ++seen[toGoal > 40 ? play.kind : Play::FieldGoal];
        });
        // With the setting, punts are common and runs or passes aren't. Without it, the reverse
        // must hold.
        EXPECT_EQ(seen[Play::Punt] > 100, kicks);
        EXPECT_EQ(seen[Play::Run] + seen[Play::Pass] > 100, !kicks);
    }
}

// The plan for the place of the try decides, and no plan for yards to a first down, which a try doesn't have.
TEST_F(GameTest, ASideTriesForTwoPointsWhereItsPlanSaysSo)
{
    const Value forOne { { "transformation", 1 } }, forTwo { { "transformation", 0 } };
    // The settings come in as a copy, so the two plans above stay as they are for the next use.
    const auto with = [](Value settings, const char* condition, double value) {
        settings.set(condition, value);
        return settings;
    };
    // In the first case the only plan wants two points. In the second, the plan for ten yards from
    // the goal beats the general one. In the third, the plans that want one point are made for
    // another place or for yards to a first down, and neither may be used.
    for (const Value& plans : { Value::list({ plan("", forTwo) }),
             Value::list({ plan("", forOne), plan("", with(forTwo, "touchdownDistance", 10)) }),
             Value::list({ plan("", forTwo), plan("", with(forOne, "touchdownDistance", 90)),
                 plan("", with(forOne, "objectiveDistance", 2)) }) }) {
        int tries[2] {};
        playWith(plans, 40, [&](const Play& play, const Play& next, bool attacks) {
            if (!attacks || play.ending != "touchdown")
                return;
            ++tries[play.dom];
            // A try for two points is played as a run, so the kind of the next play shows the
            // choice.
            EXPECT_EQ(next.kind, Play::Run) << "at home: " << play.dom;
        });
        // Both directions count, since the place of the try is measured from the other end for the
        // guests.
        EXPECT_GT(std::min(tries[0], tries[1]), 5);
    }
}
