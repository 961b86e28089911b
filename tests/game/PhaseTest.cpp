/*
 * Turns the data of match phases into timelines and checks where the players and the ball are at
 * given times. play() builds the timeline of one phase on the field and remembers it. After that
 * the program's loop moves it on, or a test jumps with seek(). What the field signals is gathered
 * in one string with its times, so a single comparison checks content, order and timing. The small
 * helpers build the data: a side of eleven, one run, and one spell of carrying the ball.
 */
#include "ClubTest.h"
#include "game/C.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/player/Player.h"
#include "game/team/CTeam.h"

#include <sstream>

// A field that nobody looks at. What happens on it is noted with its time.
struct PhaseTest : ClubTest {
    explicit PhaseTest(const char* mode = Field::MODE_MATCH)
        : field(make<Field>(mode))
    {
        // These settings are global. They are made before the team controller and the field are
        // set up, and the destructor resets them so that later tests don't inherit them.
        C::SPORT = { .hasPlays = true, .hasQuarters = true };
        main->cteam = make<CTeam>(*main);
        field->init();
        // The listeners are added after init(), so the notes begin with what happens later.
        field->signalEvent.listen(scope, [this](const std::string& type) { note(type); });
        field->signalSound.listen(scope, [this](const std::string& name) { note("'" + name + "'"); });
        field->signalComment.listen(scope, [this](const MatchComment& line) { note(line.type); });
        field->signalPhase.listen(scope, [this](int down, double start, double objective) {
            note(std::to_string(down) + ":" + toText(start) + "-" + toText(objective));
        });
    }
    ~PhaseTest() override { C::SPORT = {}; }

    void note(const std::string& what)
    {
        // Frames don't fall exactly on the planned times, so the time is rounded to 50 ms: 2516 /
        // 50 is about 50.3, which gives 50 and thus 2500. Without a timeline the time is 0.
        const double time = nearest(playing ? playing->time().count() / 50 : 0) * 50;
        notes += toText(time) + " " + what + "\n";
    }
    // Eleven players with consecutive ids stand in a row at the same x. Their y goes from 2 for
    // slot 0 to 42 for slot 10, and they share the same actions.
    static Value side(int firstId, double x, Value actions = Value::list())
    {
        Value players = Value::list();
        for (int slot = 0; slot < 11; ++slot)
            players.push({ { "playerId", firstId + slot }, { "name", "P" }, { "post", "QB" }, { "x", x },
                { "y", 4 * slot + 2 }, { "actions", actions } });
        return { { "players", players } };
    }
    // A single action: wait for the delay, then move to the point within the time.
    static Value run(double x, double y, double time, double delay = 0)
    {
        return Value::list({ { { "x", x }, { "y", y }, { "time", time }, { "delay", delay } } });
    }
    static Value carried(int slot, double time) { return { { "player", slot }, { "dom", true }, { "time", time } }; }
    Ref<Timeline> play(const Value& phase)
    {
        return playing = CTimeline::createPhaseTimeline(field, MatchPhase(phase));
    }
    // The side at home has index 0 and the guests have index 1, hence the negation.
    FieldPlayer& player(bool dom, int slot) { return *field->teams[!dom]->players[std::size_t(slot)]; }
    FieldBall& ball() { return *field->balls.front(); }

    Ref<Field> field;
    Ref<Timeline> playing;
    std::string notes;
    Scope scope;
};

TEST_F(PhaseTest, MirrorsEvenPeriods)
{
    // Even periods from 2 on are mirrored, so 30 becomes 100 - 30 = 70. Period 0 is not.
    for (const auto& [period, inverted] : { std::pair(0, false), { 1, false }, { 2, true }, { 3, false }, { 4, true } })
        EXPECT_EQ(Field::getX(30, period), inverted ? 70 : 30) << period;
    field->period = 2;
    // Period 2 mirrors the positions: 40 is noted as 60, 30 as 70 and 45 as 55, while 50 stays.
    // The repeated call adds no note, and neither does down 3 without an objective. Down 0 is
    // noted even without one.
    field->setPhase(3, 40, 50);
    field->setPhase(3, 40, 50);
    field->setPhase(3, 30, 50); // the same down again, after a foul
    field->setPhase(3, 45, NAN);
    field->setPhase(0, 45, NAN);
    EXPECT_EQ(notes, "0 3:60-50\n0 3:70-50\n0 0:55-NaN\n");
}

TEST_F(PhaseTest, KeepsLegsOnTheField)
{
    // 95 + 15 would be 110. The end of the ball's path is held at 104 and that of a player at 100.
    ball().x = player(true, 0).x = 95;
    ball().dx = player(true, 0).dx = 15;
    EXPECT_EQ(ball().xf(), 104);
    EXPECT_EQ(player(true, 0).xf(), 100);
    // In this mode the home side has arrows and the guests don't. The second arrow needs a second
    // leg, which the 3 below gives.
    field->mode = Field::MODE_STRATEGY_OFFENSIVE;
    EXPECT_TRUE(player(true, 0).arrow());
    EXPECT_FALSE(player(true, 0).arrow2());
    player(true, 0).dy2 = 3;
    EXPECT_TRUE(player(true, 0).arrow2());
    EXPECT_FALSE(player(false, 0).arrow());
    field->mode = Field::MODE_STRATEGY_BASE;
    EXPECT_FALSE(player(false, 0).visible());
    EXPECT_FALSE(player(true, 0).arrow());
}

TEST_F(PhaseTest, ThePlayersComeOntoTheFieldForTheKickOff)
{
    // The transition of 2000 ms comes before the 3000 ms of play, so the phase ends at 5000. The
    // ball is carried until 3000 and flies until 4000. The times of the comments already include
    // the transition: 2500 is noted at 2500, not at 4500.
    const Value phase { { "time", 0 }, { "duration", 3000 }, { "transitionDuration", 2000 }, { "period", 1 },
        { "dom", side(1, 30) }, { "ext", side(21, 70) },
        { "ball",
            { { "actions",
                Value::list(
                    { carried(5, 1000), { { "type", "kick" }, { "x", 80 }, { "y", 20 }, { "time", 1000 } } }) } } },
        { "comments",
            Value::list({ { { "type", "kickoff" }, { "time", 2500 }, { "playerId", 6 } },
                { { "type", "passReception" }, { "time", 2500 } },
                { { "type", "strategy" }, { "time", 2500 }, { "teamId", 9 } } }) },
        { "end", { { "type", "fieldgoal_success" } } } };
    play(phase);
    // The players enter from a common point beyond the rows, whose highest y is 42, and need the
    // whole transition to reach their places. After one of its two seconds a guest is halfway from
    // 50 to 70, at 60.
    EXPECT_EQ(player(true, 3).x, 50);
    EXPECT_EQ(player(true, 3).y, 63);
    program.loop.advance(1s);
    EXPECT_NEAR(player(false, 3).x, 60, 0.5);
    program.loop.advance(1s + 50ms);
    EXPECT_EQ(player(false, 3).x, 70);
    EXPECT_EQ(ball().player, &player(true, 5));
    EXPECT_EQ(ball().x, 30);
    // Brings the time to 3500, the middle of the flight, where the ball is about 3 high and
    // belongs to nobody.
    program.loop.advance(1450ms);
    EXPECT_EQ(ball().player, nullptr);
    EXPECT_NEAR(ball().z, 3, 0.05);
    program.loop.advance(3s);
    EXPECT_EQ(ball().z, 0);
    EXPECT_EQ(ball().x, 80);
    // Of the three comments, just the kick-off is noted. The kick comes at 2000 + 1000, and the
    // end is told as "fieldgoal" at 2000 + 3000.
    EXPECT_EQ(notes, "1600 'kickoff'\n2000 start\n2500 kickoff\n3000 'kick'\n4500 'success'\n5000 fieldgoal\n");
}

// A replay of three phases, the second by other players at home: wherever it jumps, all is as if it had played on.
TEST_F(PhaseTest, AReplayShowsTheSameWhereverItComesFrom)
{
    field->mode = Field::MODE_REPLAY;
    // The last two actions of the ball take no time, so both a carrier and a flight have to take
    // effect when a jump lands beyond them.
    const auto phase = [&](int number, const Value& dom) {
        return Value { { "phaseId", number }, { "time", number * 1000 }, { "duration", 4000 },
            { "transitionDuration", 1000 }, { "period", number }, { "dom", dom },
            { "ext", side(21, 70, run(60, 20, 500, 700)) },
            { "ball",
                { { "actions",
                    Value::list({ carried(2, 700), { { "x", 50 }, { "y", 9 }, { "time", 600 }, { "delay", 200 } },
                        carried(4, 500), carried(6, 0), { { "x", 55 }, { "y", 11 }, { "time", 0 } } }) } } } };
    };
    const auto whole = make<Timeline>();
    whole->append(*play(phase(1, side(1, 30, run(50, 9, 1500)))));
    // Other ids at home mean that a jump into or out of this phase must also exchange the players,
    // not just move them.
    whole->append(*play(phase(2, side(41, 35, run(45, 9, 1000)))));
    whole->append(*play(phase(3, side(1, 40))));
    // Writes down who stands where, and the ball. Positions are rounded to thousandths, so tiny
    // differences in reckoning don't count.
    const auto look = [&] {
        std::ostringstream seen;
        for (const bool dom : { true, false })
            for (int slot = 0; slot < 11; ++slot) {
                const auto& each = player(dom, slot);
                seen << each.player->playerId << " " << nearest(each.x * 1000) << " " << nearest(each.y * 1000) << ", ";
            }
        seen << nearest(ball().x * 1000) << " " << nearest(ball().y * 1000) << " " << nearest(ball().z * 1000);
        return seen.str();
    };
    std::map<int, std::string> played;
    // One pass forward in steps of 100 ms gives the pictures to compare with.
    for (int time = 100; time < 12000; time += 100) {
        whole->seek(Millis(time));
        played[time] = look();
    }
    // Jumps forward and backward across the phases. The times must be among the steps above, since
    // a missing one would be compared with an empty text.
    for (const int time : { 11900, 3800, 4300, 700, 9000, 4700, 5300, 2500, 8100, 1800, 100 }) {
        whole->seek(Millis(time));
        EXPECT_EQ(look(), played[time]) << time;
    }
}

// The last actions of the ball may take no time: somebody picks it up after a fumble, or nobody has caught a pass.
TEST_F(PhaseTest, TheBallEndsWithItsLastAction)
{
    const Value flight { { "x", 55 }, { "y", 11 }, { "time", 0 } };
    // Either slot 6 picks the ball up, and it lies where the home side stands, at 30, or a flight
    // of no length leaves it at 55 without a carrier.
    for (const auto& [last, by] : { std::pair(carried(6, 0), &player(true, 6)), { flight, nullptr } }) {
        // The first carrier already fills the duration of 1000, so the two actions after it fall
        // exactly on the end.
        play({ { "time", 1 }, { "duration", 1000 }, { "dom", side(1, 30) }, { "ext", side(21, 70) },
            { "ball", { { "actions", Value::list({ carried(2, 1000), carried(4, 0), last }) } } } });
        program.loop.advance(2s);
        EXPECT_EQ(ball().player, by);
        EXPECT_EQ(ball().x, by ? 30 : 55);
    }
}

// An old match lists its players with the names and posts that they had then.
TEST_F(PhaseTest, AMatchChangesNoPlayerOfAKnownClub)
{
    // The club is known before the match, with a player whose id also appears in the match under
    // another name and post.
    const auto club = main->cteam->handleTeam(
        { { "teamId", 5 }, { "players", Value::list({ { { "playerId", 1 }, { "name", "Ann" }, { "post", "K" } } }) } });
    play({ { "dom", side(1, 30) }, { "ext", side(21, 70) } });
    // The field uses the known object for id 1 and leaves its name and post alone. Id 2 is
    // unknown, so that player gets his post from the match.
    EXPECT_EQ(player(true, 0).player, club->players.at(0));
    EXPECT_EQ(club->players[0]->name + club->players[0]->post, "AnnK");
    EXPECT_EQ(player(true, 1).player->post, "QB");
}

TEST_F(PhaseTest, FindsEverybodyAtAnyTime)
{
    Value phase { { "period", 1 }, { "dom", side(1, 10, run(30, 2, 1000, 500)) }, { "ext", side(21, 70) } };
    // The run waits 500 ms and then takes 1000 ms from 10 to 30. At 1000 half of it is done, hence
    // 20. Before the delay is over the player stands at 10, and after 1500 he stays at 30.
    const struct {
        double time;
        double x;
    } cases[] { { 0, 10 }, { 400, 10 }, { 500, 10 }, { 1000, 20 }, { 1500, 30 }, { 9000, 30 } };
    for (const auto& [time, x] : cases)
        EXPECT_EQ(CTimeline::getPlayerCoord(MatchPhase(phase), true, 0, time).x, x) << time;
    // The same moment in an even period is mirrored: 100 - 20 = 80.
    phase.set("period", 2);
    EXPECT_EQ(CTimeline::getPlayerCoord(MatchPhase(phase), true, 0, 1000).x, 80);
}

TEST_F(PhaseTest, APhaseWithBrokenDataEnds)
{
    // The data is broken in several ways: missing fields, text for a number, a null among the
    // players, slots that don't exist, a comment far beyond the end, and a scorer who isn't there.
    // The timeline must still complete, or whoever waits for its end would wait forever.
    for (const auto* json : { "{}", R"({"time":5,"duration":"long","dom":{"players":[null,7,{"actions":3}]}})",
             R"({"time":5,"duration":500,"dom":{"players":[{"playerId":1,"x":null,"actions":[{}]}]},
                 "ball":{"actions":[{"player":99,"time":100},{"player":-4},{"x":1}]},
                 "comments":[{"type":"foul","time":1e300}],"end":{"type":"touchdown","player":77}})" }) {
        bool ended = false;
        play(readJson(json))->onComplete([&] { ended = true; });
        program.loop.advance(2s);
        EXPECT_TRUE(ended) << json;
    }
}
