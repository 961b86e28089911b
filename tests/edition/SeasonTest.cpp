/*
 * Plays a league day by day on the game's clock and checks that three accounts of a finished match
 * agree: the figures the statistics count, the comments and scores stored in its replay, and what
 * a field shows while the replay runs. The test collects the ids of finished matches, loads their
 * replays, and hands replay and statistics first to compareFigures and then to compareReplays. The
 * latter runs the replay on two fields, one going forward and one jumping, and expects the same
 * picture at the same time.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "edition/USStatisticTeam.h"
#include "game/CServer.h"
#include "game/field/CField.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/league/CLeague.h"
#include "game/match/CStatistics.h"
#include "game/match/Match.h"
#include "game/player/Player.h"
#include "game/team/Team.h"

#include <cstdlib>
#include <random>
#include <ranges>
#include <set>
#include <sstream>

namespace {

// Compares how the game shows and counts the matches of a league. MATCHES in the environment sets how many.
struct SeasonTest : StartTest {
    // Besides setting how often a replay is sampled, the step turns an index into a time again:
    // entry n of the samples was seen at (n + 1) * 500 ms.
    static constexpr Millis STEP = 500ms;

    SeasonTest() { host.world = ::played("village"); }
    CMain& main() { return static_cast<CMain&>(game()); }
    // Runs the loop for 100 ms and then takes the answer. A promise that failed or is still open
    // gives a default T, so a caller that needs the difference must check the value itself.
    template <class T> T answer(const Promise<T>& asked)
    {
        program.loop.advance(100ms);
        return asked.resolved() ? asked.value() : T();
    }
    std::vector<int> played()
    {
        std::vector<int> ids;
        for (const auto& match : answer(main().cleague->loadLeagueMatches()))
            if (match->finished())
                ids.push_back(match->matchId);
        // Without the shuffle a small count would favour the matches listed first. The generator
        // has its default seed, so a failing run can be repeated.
        std::ranges::shuffle(ids, dice);
        return ids;
    }

    void compareFigures(const Value& replay, const StatisticMatch& counted);
    void compareReplays(const Value& replay, const StatisticMatch& counted);

    std::mt19937 dice;
};

// One replay on a field of its own.
struct Show {
    // The match and its two sides are in place before the replay is created, and at() reads the
    // scores from them.
    Show(CField& fields, const Value& replay)
    {
        field->init();
        field->match = make<Match>();
        field->match->dom = make<MatchTeam>();
        field->match->ext = make<MatchTeam>();
        timeline = fields.createReplay(field, replay);
    }
    // The body runs before the members are destroyed, so the field still exists when the timeline
    // ends.
    ~Show() { timeline->end(); }

    // Puts the scores, period, clock, number of comments and the places of players and ball into
    // one string, so that one comparison covers them. Places go in as hundredths, which hides the
    // tiny differences that another way to the same time may leave.
    std::string at(Millis time)
    {
        timeline->seek(time, Animation::Calls::Make);
        std::ostringstream seen;
        const auto& match = *field->match;
        seen << match.dom->replayScore << "-" << match.ext->replayScore << " " << field->period << " "
             << nearest(field->time) << " " << field->comments.size();
        for (const auto& side : field->teams)
            for (const auto& each : side->players)
                seen << ", " << each->player->playerId << " " << nearest(each->x * 100) << " "
                     << nearest(each->y * 100);
        const auto& ball = *field->balls.front();
        seen << "; " << nearest(ball.x * 100) << " " << nearest(ball.y * 100) << " " << nearest(ball.z * 100);
        return seen.str();
    }

    const Ref<Field> field = make<Field>(Field::MODE_REPLAY);
    Ref<Timeline> timeline;
};

// Counts the comments of one type about a side, in all wordings.
static std::ptrdiff_t told(const Value& replay, std::string_view type, bool dom)
{
    std::ptrdiff_t count = 0;
    for (const Value& phase : replay["phases"].items())
        count += std::ranges::count_if(phase["comments"].items(),
            [&](const Value& comment) { return MatchComment(comment).type == type && comment["dom"] == Value(dom); });
    return count;
}

void SeasonTest::compareFigures(const Value& replay, const StatisticMatch& counted)
{
    double returned = 0; // yards that count only for the players
    for (const bool dom : { true, false }) {
        const auto& side = static_cast<USStatisticTeam&>(counted.side(dom));
        double yards = 0;
        unsigned carries = 0, caught = 0, missed = 0;
        // Three touchdowns, one field goal and two conversions make 18 + 3 + 2 = 23. Two-point
        // conversions are counted on the players, so the loop below adds them.
        unsigned points = 6 * side.touchdowns() + 3 * side.fieldgoals() + side.conversions() + 2 * side.safeties();
        for (const auto& each : side.players) {
            const auto& player = static_cast<USStatisticPlayer&>(*each);
            yards += player.yards;
            carries += player.carries;
            caught += player.passSuccess;
            missed += player.passFailed;
            points += 2 * player.twoPointsConversions;
        }
        // A side's own yards may lack some that its players have. The surplus of both sides is
        // summed, and must be above zero at the end, or the match would not have tested that
        // difference.
        EXPECT_GE(yards, side.yards) << dom;
        returned += yards - side.yards;
        EXPECT_EQ(points, replay[dom ? "dom" : "ext"]["score"].number()) << dom;
        EXPECT_GT(carries, side.plays / 3) << dom;
        EXPECT_GE(side.turnovers, side.fumbles()) << dom;
        EXPECT_EQ(caught, told(replay, "pass", dom)) << dom;
        // An interception is told about the side that catches the ball, so the passer's failed
        // passes include the interceptions of the other side. Turnovers are looked up crosswise
        // too.
        EXPECT_EQ(missed, told(replay, "passFailed", dom) + told(replay, "interception", !dom)) << dom;
        EXPECT_EQ(side.firstDowns, told(replay, "firstDown", dom)) << dom;
        EXPECT_EQ(side.fumbles(), told(replay, "fumble", dom)) << dom;
        EXPECT_EQ(side.turnovers, told(replay, "turnover", !dom)) << dom;
        EXPECT_EQ(side.blitzes(), told(replay, "blitz", dom)) << dom;
        EXPECT_EQ(side.fouls(), told(replay, "foul", dom)) << dom;
    }
    EXPECT_GT(returned, 0);
}

// One replay runs through, the other one jumps about.
void SeasonTest::compareReplays(const Value& replay, const StatisticMatch& counted)
{
    Show whole(*main().cfield, replay), jumps(*main().cfield, replay);
    const Millis length = whole.timeline->duration();
    std::vector<std::string> seen;
    for (Millis time = STEP; time < length; time += STEP) {
        // Clock and number of comments are read before at() moves the field on. They bound the
        // comments that this step adds: none may be older than the former clock or more than 1
        // ahead of the new one.
        const double before = whole.field->time;
        const auto known = whole.field->comments.size();
        seen.push_back(whole.at(time));
        const auto clock = whole.field->time;
        EXPECT_EQ(Match::timeString(clock), Match::timeString(clock, "m'", whole.field->period)) << clock;
        for (const auto& made : whole.field->comments | std::views::drop(known)) {
            EXPECT_GE(made.matchTime, before - 1e-6) << made.text;
            EXPECT_LE(made.matchTime, whole.field->time + 1) << made.text;
        }
    }
    // The loop stops short of the end, so the final score needs a seek of its own.
    whole.at(length);
    EXPECT_EQ(whole.field->match->dom->replayScore, replay["dom"]["score"].number());
    EXPECT_EQ(whole.field->match->ext->replayScore, replay["ext"]["score"].number());
    for (int jump = 0; jump < 20; ++jump) {
        // Needs at least one sample, hence a replay longer than one step. Index 3, for example,
        // was seen at 2 s.
        const auto step = dice() % seen.size();
        EXPECT_EQ(jumps.at((double(step) + 1) * STEP), seen[step]) << step;
    }
    double last = 0;
    for (const auto& event : counted.timeline) {
        // The place of an event is a share of the replay: 0.5 in one of 120 s seeks to 60 s. The
        // clock shown there must match the event's time, and the times must not run backwards.
        jumps.at(event->place * length);
        EXPECT_NEAR(jumps.field->time, event->time, 1) << event->type;
        EXPECT_GE(event->time, last) << event->type;
        last = event->time;
    }
}

}

TEST_F(SeasonTest, ClockCommentsFiguresAndResultsAgree)
{
    start();
    const auto* const wanted = std::getenv("MATCHES");
    const std::size_t count = wanted ? toUint(parseFloat(wanted)) : 6;
    std::set<int> seen;
    // The limit of 200 days ends the test even if too few matches are played; the last check then
    // fails.
    for (int day = 0; seen.size() < count && day < 200; ++day) {
        program.clock.moveTo(program.clock.elapsed() + 24h);
        program.loop.advance(1min);
        for (const int id : played()) {
            // Matches of earlier days are listed again each day, and insert() tells whether an id
            // is new. The size is checked first, so that no id beyond the count gets in.
            if (seen.size() == count || !seen.insert(id).second)
                continue;
            SCOPED_TRACE(testing::Message() << "match " << id);
            const Value replay = answer(main().cserver->loadReplay(id));
            // A replay that did not arrive in time comes as a default Value, and comparing it
            // would prove nothing.
            ASSERT_TRUE(replay.isRecord());
            const auto counted = main().cstatistics->analyzeReplay(replay);
            compareFigures(replay, *counted);
            compareReplays(replay, *counted);
        }
    }
    EXPECT_EQ(seen.size(), count);
}
