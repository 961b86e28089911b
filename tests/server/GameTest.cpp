#include "server/Game.h"
#include "ClubTest.h"
#include "server/Lineup.h"
#include "server/Rivals.h"
#include "server/Rules.h"
#include "server/Scene.h"

#include <algorithm>
#include <cmath>
#include <optional>

struct GameTest : ClubTest { };

// A defence gets used to a play, even if several plays of the other side only copy it.
TEST_F(GameTest, DifferentPlaysBeatCopiesOfOnePlay)
{
    const auto& rules = host.rules();
    const auto planWith = [&](auto receiverOf) {
        Value attacks = Value::list();
        for (int drawn = 0; drawn < 5; ++drawn) {
            Value ways = rules["usRealStrategies"]["A2"];
            const int receiver = receiverOf(drawn);
            ways.at(receiver).set("xf", 62 + drawn / 100.0);
            ways.at(5).set("ball", { { "xf", ways[receiver]["x0"] }, { "yf", ways[receiver]["y0"] } });
            attacks.push({ { "type", "A2" }, { "me", ways } });
        }
        return Value::list({ Value::record({ { "data", rules["defaultStrategy"]["data"] }, { "attacks", attacks } }) });
    };
    const auto copies = Force::even(20, planWith([](int) { return 9; })),
               different = Force::even(20, planWith([](int drawn) { return 6 + drawn; }));
    int won = 0;
    constexpr int MATCHES = 800;
    for (int match = 0; match < MATCHES; ++match) {
        const bool dom = match % 2;
        Game game(rules, match, dom ? different : copies, dom ? copies : different);
        Play last;
        while (!game.isOver())
            last = game.play();
        won += (last.scoreDom > last.scoreExt) == dom;
    }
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
            Game game(rules, match, Force::even(20, Value::list({ plan })),
                Force::even(20, Rivals::plans(rules, Rivals::Mixed)));
            while (!game.isOver()) {
                const auto last = game.play();
                seen.add(last, last.dom);
            }
            seen = Tendencies(seen.describe());
        }
        const Value answer = Rivals::answer(rules, Rivals::Mixed, seen)[2]; // first down, many yards to go
        EXPECT_GT(count(answer["defences"], answeredByDefence), 3) << attack;
        EXPECT_EQ(count(answer["attacks"], answeredByAttack), 2) << defence;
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
    const Lineup players(1, Value::list());
    int won = 0;
    for (int match = 0; match < 500; ++match) {
        Game game(rules, match, side, side);
        const Play kick = game.play();
        if (game.next().dom != kick.dom)
            continue;
        ++won;
        EXPECT_EQ(game.next().start, kick.end);
        const Value carriers = Scene(rules, kick, players, players).phase()["ball"]["actions"];
        EXPECT_EQ(carriers.items().back()["dom"], Value(kick.dom));
    }
    EXPECT_TRUE(won > 5 && won < 50) << won;
}

// The side that tries first after a level match has no advantage.
TEST_F(GameTest, TriesAfterALevelMatchBringTwoPointsOrNone)
{
    const auto& rules = host.rules();
    const auto side = Force::even(20, Rivals::plans(rules, Rivals::Mixed));
    int level = 0, wonByFirst = 0;
    for (int match = 0; match < 2000; ++match) {
        Game game(rules, match, side, side);
        std::optional<bool> first;
        Play last;
        while (!game.isOver()) {
            last = game.play();
            if (!last.tries || game.isOver())
                continue;
            first = first.value_or(last.dom);
            const int points = game.next().scoreDom + game.next().scoreExt - last.scoreDom - last.scoreExt;
            EXPECT_EQ(points, last.outcome == Play::Scored ? 2 : 0);
        }
        level += first.has_value();
        wonByFirst += first == (last.scoreDom > last.scoreExt);
    }
    EXPECT_GT(level, 100);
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
            const double missing = std::abs(next.objective - next.start);
            const bool isMidfield = next.start > 25 && next.start < 75;
            const bool isTried = next.down == 2 && isMidfield && (missing < 5 || missing > 9);
            const auto play = game.play(isTried ? run : Value());
            if (!isTried)
                continue;
            yards[missing > 9] += (play.end - play.start) * play.direction();
            ++runs[missing > 9];
        }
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
            const double missing = std::min(std::abs(play.objective - play.start), ROUTE);
            const bool isEarly = std::abs(play.caught - play.start) < missing - 0.01;
            early += isEarly;
            EXPECT_FALSE(isEarly && play.down > 2) << "down " << play.down;
        }
    EXPECT_GT(early, 50);
}
