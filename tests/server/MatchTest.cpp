/*
 * Checks a club's matches from kick-off to replay by sending requests as the game does and letting
 * the test's time go on. A match is made with POST /matches, then either followed phase by phase
 * while it runs or left alone and read from its replay. The sid of the fixture decides who is
 * asking, so a test with two managers swaps it. Some tests also change the host's store between
 * two requests to see what the server makes of other data. Waiting times in the replies count in
 * milliseconds from the moment of asking, and startTime is negative once a match has begun.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "server/office/Office.h"

#include <algorithm>
#include <map>

struct MatchTest : ClubTest {
    static std::string in(const Value& match) { return "matchId=" + match["matchId"].toText(); }
    Value phase(const Value& match) { return call("GET", "/matches/phase", in(match)); }
    Value replay(const Value& match) { return call("GET", "/matches/replay", in(match)); }
    // Looks the match up afresh, as the record that POST /matches returned keeps its old values.
    // Gives a null value if the list doesn't hold the match.
    Value current(const Value& match)
    {
        const Value all = call("GET", "/matches")["matches"];
        for (const Value& each : all.items())
            if (each["matchId"] == match["matchId"])
                return each;
        return nullptr;
    }
    // Plays the match to its end by asking as the game does. Returns the phases that came.
    std::vector<Value> playToEnd(const Value& match)
    {
        std::vector<Value> phases;
        // Two seconds more than the announced wait, so that the request comes within the phase and
        // not on its border.
        pass(Millis(match["startTime"].number()) + 2s);
        // An error such as "match.finished" is no record and ends the loop. The bound of 200 keeps
        // a match that never ends from hanging the test.
        for (Value next = phase(match); next.isRecord() && phases.size() < 200; next = phase(match)) {
            phases.push_back(next);
            // The last phase announces no successor. It is already in the list at this point, so
            // callers find the end of the match in back().
            if (!next.has("nextPhaseTime"))
                break;
            pass(Millis(next["nextPhaseTime"].number()) + 2s);
        }
        return phases;
    }
};

TEST_F(MatchTest, AReplayShowsTheMatchAsItWasPlayed)
{
    const Value match = call("POST", "/matches", "teamId=7");
    ASSERT_TRUE(match.isRecord()) << match.toText();
    EXPECT_EQ(phase(match), Value("match.notStarted"));
    const auto live = playToEnd(match);
    ASSERT_GT(live.size(), 30);
    EXPECT_EQ(live.back()["end"]["type"], Value("end"));
    // The last phase has come but is still being shown, so the result must not be given away yet.
    EXPECT_EQ(replay(match), Value("match.running"));
    EXPECT_EQ(current(match)["running"], Value(true));

    pass(5s);
    EXPECT_EQ(phase(match), Value("match.finished"));
    const Value over = current(match), told = replay(match);
    EXPECT_EQ(over["running"], Value(false));
    EXPECT_EQ(told["phases"].size(), live.size());
    for (const auto* side : { "dom", "ext" }) {
        EXPECT_EQ(over[side]["score"], live.back()["match"][side]["score"]);
        EXPECT_EQ(over[side]["score"], told[side]["score"]);
    }
    // Compares the parts that tell the play. A field like nextPhaseTime depends on the moment of
    // asking and can't be equal in both.
    for (std::size_t i = 0; i < live.size(); ++i)
        for (const auto* part : { "phaseId", "ball", "end", "time", "scoreDom", "scoreExt", "comments" })
            EXPECT_EQ(told["phases"][i][part], live[i][part]) << i << part;
}

TEST_F(MatchTest, AManagerLearnsOfAFriendlyAgainstHim)
{
    // The same deviceId leads to the same manager, so calling this twice gives two sessions of one
    // club.
    const auto logIn = [&] { return std::string(call("POST", "/connect", "deviceId=other")["sid"].text()); };
    // logIn only returns the new session. The exchange makes it the current one and keeps the
    // first manager's for later.
    const auto own = std::exchange(sid, logIn());
    const auto isToldOfMatches = [&] { return call("GET", "/polling")["matches"].flag(); };
    isToldOfMatches(); // The club hears of its league matches first.
    const auto otherId = team()["teamId"].toText();
    // The order counts: sid is back at the first manager before logIn asks for the second session,
    // which becomes current only further down.
    const auto other = std::exchange(sid, own), second = logIn();
    // Both clubs have now been polled once, so a later true can only come from the friendly.
    isToldOfMatches();
    sid = second;
    EXPECT_FALSE(isToldOfMatches());
    sid = own;
    call("POST", "/matches", "teamId=" + otherId);
    // The manager who asked for the friendly has its record from the reply and needs no hint.
    EXPECT_FALSE(isToldOfMatches());
    sid = other;
    EXPECT_TRUE(isToldOfMatches());
    // His second device has to log in again, and then loads the match, too.
    sid = second;
    EXPECT_EQ(call("GET", "/polling"), "session_expired");
}

TEST_F(MatchTest, ContinuesAMatchOfAnOlderServer)
{
    const Value match = call("POST", "/matches", "teamId=7");
    pass(20s);
    // Asking once during the match leaves a contest in the store that can be changed below.
    phase(match);
    // An older server has stored the match with these fields, before skills counted.
    auto& store = host.store();
    const auto id = match["matchId"].toText();
    Value kept = store.load("contest", id);
    kept.at("dom").remove("force");
    kept.at("dom").set("attack", 20);
    store.save("contest", id, kept);
    EXPECT_TRUE(phase(match)["dom"]["players"].size());
    // Keeps the contest as it stands in the middle of the match. Saved again after the end, it
    // makes the server play the rest anew.
    kept = store.load("contest", id);
    pass(1h);
    const Value told = replay(match);
    EXPECT_TRUE(told["phases"].isList());

    // A match that has ended on an older server is shown if its plays come out the same.
    store.save("contest", id, kept);
    EXPECT_EQ(replay(match), told);
    // Two reasons to refuse a replay are tried one after the other: first other rules, then, with
    // the rules removed again, a stored result of 99 that the plays don't lead to.
    kept.set("rules", "others");
    store.save("contest", id, kept);
    EXPECT_EQ(replay(match), "match.expired");
    kept.remove("rules");
    store.save("contest", id, kept);
    Value played = store.load("match", id);
    played.set("domScore", 99);
    store.save("match", id, played);
    EXPECT_EQ(replay(match), "match.expired");
    // The list takes its score from the stored match, so it still shows a result whose replay has
    // expired.
    EXPECT_EQ(current(match)["dom"]["score"], Value(99));
}

// Nobody asks for the match when it is played. By then the club has sold a player.
TEST_F(MatchTest, StaysAsItWasAtItsKickOff)
{
    const Value match = call("POST", "/matches", "teamId=7");
    // The id is noted before the sale, because the player is gone from the team afterwards.
    const auto sold = team()["players"][5]["playerId"].toText();
    pass(1h);
    call("DELETE", "/players", "playerId=" + sold);
    const Value told = replay(match)["phases"];
    // Without this, two equal error replies or empty lists would pass the comparison below.
    ASSERT_GT(told.size(), 30);
    // The match is first worked out after the sale, yet it must still name the sold player.
    EXPECT_NE(writeJson(told).find(sold), std::string::npos);
    pass(24h * 15);
    EXPECT_EQ(replay(match)["phases"], told);
}

// Nobody asks for the match when it is played. By then, the other club has risen on one of two servers.
TEST_F(MatchTest, IsPlayedByTheStrengthAtItsKickOff)
{
    // This server gets the same club and the same friendly but no promotion, so its replay shows
    // how the match has to come out.
    Host other { { .files = Folder(FILES), .hasOnePlayer = true } };
    const auto on = [this](const Host& server) {
        asked = &server;
        play("mine");
    };
    on(other);
    const Value same = call("POST", "/matches", "teamId=7");
    on(host);
    const Value match = call("POST", "/matches", "teamId=7");
    // promote needs a Session and not a request, so one is built by hand for the member who owns
    // the club.
    const auto member = host.store().load("club", team()["teamId"].toText())["memberId"];
    pass(1h);
    Session session { host, host.store(), clock.now(), std::string(member.text()) };
    // Comes after the match's time but before anybody has asked for it. A server that took the
    // strength at the time of asking would tell another match than the other server.
    Office(session).promote(7, 20);
    pass(24h);
    const Value told = replay(match)["phases"];
    ASSERT_GT(told.size(), 30);
    on(other);
    EXPECT_EQ(replay(same)["phases"], told);
}

// Rivals know neither a plan that was never played, nor one that is made for other matches.
TEST_F(MatchTest, RivalsAnswerAPlanThatTheyHaveSeen)
{
    // Leaves on, among the attacking plays, only those of the given type. The list is read once
    // before the changes, as switching a standard play gives it a new id.
    const auto use = [this](std::string_view type) {
        const Value known = call("GET", "/strategy")["strategies"];
        for (const Value& play : known.items())
            if (play["offensive"].flag())
                call("POST", "/strategy/enable",
                    "strategyId=" + play["strategyId"].toText()
                        + "&enabled=" + (play["type"].text() == type ? "true" : "false"));
    };
    // How far the defenders stand from the ball, in yards.
    const auto widthAgainst = [this](const Value& match) {
        const bool isHome = match["dom"]["teamId"] == team()["teamId"];
        double sum = 0, count = 0;
        for (const Value told = replay(match)["phases"]; const Value& phase : told.items())
            if (phase["phase"].number() > 0 && phase["ball"]["dom"].flag() == isHome)
                for (const Value& player : phase[isHome ? "ext" : "dom"]["players"].items()) {
                    sum += std::hypot(player["x"].number() - phase["x0"].number(), player["y"].number() - 26.5);
                    ++count;
                }
        return sum / count;
    };
    // Finds the latest league match that has begun. Later entries replace earlier ones, so this
    // relies on the list being in the order of time.
    const auto last = [this] {
        const Value matches = call("GET", "/matches")["matches"];
        Value found;
        for (const Value& match : matches.items())
            if (match["type"] == Value(1) && match["startTime"].number() < 0)
                found = match;
        return found;
    };

    use("A2");
    pass(3h);
    // The first league match with A2, which the rivals can't have seen yet. It is the measure for
    // the widths that follow.
    const double unknown = widthAgainst(last());
    pass(24h * 7);
    const double known = widthAgainst(last());
    EXPECT_GT(known, unknown + 0.7);
    // A day after the change to A3 the rivals still stand wide, as they go by the A2 of the
    // matches before.
    use("A3");
    pass(24h);
    EXPECT_GT(widthAgainst(last()), unknown + 0.5);
    // The friendly is played with the same A3, but here the defenders must not stand as wide as in
    // the league.
    const Value friendly = call("POST", "/matches", "teamId=7");
    pass(1h);
    EXPECT_LT(widthAgainst(friendly), known - 0.7);
    // After three more days with A3 the league's rivals have to give up their wide stand, too.
    pass(24h * 3);
    EXPECT_LT(widthAgainst(last()), known - 0.7);
}

TEST_F(MatchTest, FriendliesLeaveTheLeagueInTheSchedule)
{
    const auto coming = [this] {
        const Value all = call("GET", "/matches")["matches"];
        return std::ranges::count_if(all.items(), [](const Value& match) { return match["type"] == Value(1); });
    };
    ASSERT_EQ(coming(), 13);
    // So many friendlies must not push a league match out of the list.
    for (int match = 0; match < 70; ++match)
        call("POST", "/matches", "teamId=8");
    EXPECT_EQ(coming(), 13);
}

// The clock goes on without a gap, every side has eleven different players on the field, and the ball is where somebody
// has it.
TEST_F(MatchTest, ThePhasesOfAMatchFitTogether)
{
    const Value match = call("POST", "/matches", "teamId=8");
    pass(1h);
    const Value phases = replay(match)["phases"];
    ASSERT_GT(phases.size(), 30);
    // A type that isn't named here brings no points: looking it up below adds it with 0, which is
    // why the map can't be const.
    std::map<std::string, double> points { { "touchdown", 6 }, { "fieldgoal_success", 3 },
        { "transformation_success", 1 }, { "twoPointsConversion", 2 }, { "safety", 2 } };
    double clock = 0;
    std::map<std::string, double> score { { "scoreDom", 0 }, { "scoreExt", 0 } };
    for (const Value& phase : phases.items()) {
        SCOPED_TRACE(writeJson(phase["end"]) + phase["phaseId"].toText());
        EXPECT_NEAR(phase["time"].number(), clock, 1e-6);
        // The delay is part of a phase's duration but not of the match clock. A phase at 0 with a
        // duration of 9000 and a delay of 2000 puts the next one at 7000.
        clock += phase["duration"].number() - phase["delay"].number();
        // A phase carries the score from before its play, so this check has to come before the
        // points are added. After a touchdown of the home side in the first phase, the second one
        // must show 6 to 0.
        for (const auto& [side, goals] : score)
            EXPECT_EQ(phase[side].number(), goals);
        const Value& end = phase["end"];
        score[end["dom"].flag() ? "scoreDom" : "scoreExt"] += points[std::string(end["type"].text())];

        // Actions start at 2500, and a phase at time 0 lasts that much longer. With a duration of
        // 6000 its actions may take 6000 in all, but in a later phase only 3500.
        const double whole = phase["duration"].number() + (phase["time"].number() ? 0 : 2500);
        double ball = 2500;
        for (const Value& action : phase["ball"]["actions"].items())
            ball += action["time"].number();
        EXPECT_LE(ball, whole + 1e-6);
        for (const auto* side : { "dom", "ext" }) {
            // A set, so that a player who is on the field twice leaves fewer than eleven.
            std::set<std::string> players;
            for (const Value& player : phase[side]["players"].items()) {
                players.insert(player["playerId"].toText());
                double time = 2500;
                for (const Value& action : player["actions"].items()) {
                    // Most of the checks need a field to be there, but an action may come without
                    // a delay, which then counts as 0.
                    time += action["time"].number() + action["delay"].number(0);
                    // Players may run up to 12 beyond either goal line, but never over a sideline.
                    EXPECT_TRUE(action["x"].number() >= -12 && action["x"].number() <= 112);
                    EXPECT_TRUE(action["y"].number() >= 0 && action["y"].number() <= 53);
                }
                EXPECT_LE(time, whole + 1e-6);
            }
            EXPECT_EQ(players.size(), 11);
        }
    }
    // Allows more than the checks above, since this is the sum over the whole match.
    EXPECT_NEAR(clock, 90000, 2);
}

TEST_F(MatchTest, NoSentenceComesTooOftenAndNoMatchEndsLevel)
{
    for (const std::string opponent : { "8", "9", "10", "11", "12", "13" }) {
        const Value match = call("POST", "/matches", "teamId=" + opponent);
        pass(1h);
        const Value told = replay(match);
        EXPECT_NE(told["dom"]["score"], told["ext"]["score"]);
        // Starts empty for each match, so a sentence may come up to 19 times in one match,
        // whatever the others had.
        std::map<std::string, int> times;
        for (const Value& phase : told["phases"].items())
            for (const Value& comment : phase["comments"].items())
                EXPECT_LT(++times[comment["type"].toText()], 20) << comment["type"].toText();
    }
}

TEST_F(MatchTest, LeagueMatchesBringFansAndTicketsAndTireThePlayers)
{
    host.world = played("village");
    play("another");
    // Reads the ticket money from the stadium, or 0 for a club without one. It is called before
    // and after the matches, so it has to ask anew.
    const auto tickets = [&] {
        const Value grounds = call("GET", "/buildings")["list"];
        for (const Value& building : grounds.items())
            if (building["type"] == Value("stadium"))
                return building["moneyTickets"].number();
        return 0.0;
    };
    const auto isTired = [](const Value& player) { return player["energy"].number() < 100; };
    const Value before = team(), schedule = call("GET", "/matches")["matches"];
    double fans = before["spectators"].number(), money = tickets();
    // Remembers which matches are still ahead, so that those played before the test aren't counted
    // as new income below.
    std::set<std::string> coming;
    for (const Value& match : schedule.items())
        if (match["startTime"].number() > 0)
            coming.insert(match["matchId"].toText());

    pass(72h);
    const Value now = call("GET", "/matches")["matches"];
    int over = 0;
    for (const Value& match : now.items()) {
        const bool dom = match["dom"]["teamId"] == before["teamId"];
        const Value& own = match[dom ? "dom" : "ext"];
        if (!coming.contains(match["matchId"].toText()) || !own.has("spectatorsStart"))
            continue;
        ++over;
        // The matches form a chain: with 1000 fans at the start and 50 earned, the next one must
        // begin with 1050. This needs the list in the order of play.
        EXPECT_EQ(own["spectatorsStart"], Value(fans));
        fans += own["spectatorsEarned"].number();
        money += own["moneyEarned"].number();
        const double lead = own["score"].number() - match[dom ? "ext" : "dom"]["score"].number();
        // Fans come only with a win, and in the line after, money only with a home match.
        // Comparing two truth values checks both directions.
        EXPECT_EQ(own["spectatorsEarned"].number() > 0, lead > 0);
        EXPECT_EQ(own["moneyEarned"].number() > 0, dom);
    }
    EXPECT_EQ(over, 3);
    EXPECT_EQ(team()["spectators"].number(), fans);
    EXPECT_EQ(tickets(), money);
    // Whoever plays in any attack or in the defence gets tired, but kicks tire nobody.
    const Value players = team()["players"];
    for (const Value& player : players.items())
        EXPECT_EQ(isTired(player), std::ranges::any_of(player["positions"].entries(), [](const auto& place) {
            return place.key[0] != 'S';
        })) << writeJson(player);
    // More than two elevens, so tiredness has to reach beyond one team for the attack and one for
    // the defence.
    EXPECT_GT(std::ranges::count_if(players.items(), isTired), 22);
}

TEST_F(MatchTest, AChosenAttackIsPlayed)
{
    const Value match = call("POST", "/matches", "teamId=9");
    // There is nothing to choose before the kick-off, and the server answers as it does for a
    // match that is over.
    EXPECT_EQ(
        call("POST", "/matches/selectStrategy", in(match) + "&strategyId=-3&phaseId=-1"), Value("match.finished"));
    pass(Millis(match["startTime"].number()) + 2s);
    int chosen = 0, refused = 0;
    for (Value next = phase(match); next.isRecord() && next.has("nextPhaseTime"); next = phase(match)) {
        // The club made the friendly and plays at home, so only "dom" may ever be offered a
        // choice.
        const bool isOpen = next["dom"]["showStrategies"].flag();
        EXPECT_FALSE(next["ext"]["showStrategies"].flag());
        const auto choose
            = [&] { return call("POST", "/matches/selectStrategy", in(match) + "&strategyId=-3&phaseId=-1"); };
        EXPECT_EQ(choose(), "strategy.tooLate") << "for the play that goes on";
        // A choice counts for the next play and is taken shortly before it. If that is 12 s away,
        // this waits 11 s, and the 3 s after the answer lead 2 s into the next phase.
        pass(Millis(next["nextPhaseTime"].number()) - 1s);
        const Value answer = choose();
        // A null answer means that the choice was taken, which must happen exactly when the phase
        // has offered it.
        EXPECT_EQ(answer.isNull(), isOpen) << answer.toText();
        ++(isOpen ? chosen : refused);
        pass(3s);
    }
    // Both cases have to come up often, or the check in the loop would prove little.
    EXPECT_GT(chosen, 8);
    EXPECT_GT(refused, 8);
}

TEST_F(MatchTest, AChosenAttackIsOnlyForItsMatch)
{
    const Value first = call("POST", "/matches", "teamId=9"), second = call("POST", "/matches", "teamId=11");
    // Waits until another attack can be chosen in the match, and chooses one after the game has asked for both matches.
    const auto choose = [&](const Value& open, const std::string& which) {
        // Leaves the phase of the former choice behind, so that the same play isn't chosen for
        // twice.
        pass(12s);
        Value now = phase(open);
        for (; now.isRecord() && !now["dom"]["showStrategies"].flag(); now = phase(open))
            pass(Millis(now["nextPhaseTime"].number()) + 2s);
        pass(Millis(now["nextPhaseTime"].number()) - 1s);
        // Both matches are asked for, the second one last. A server that gave the choice to the
        // match it was last asked for would get the first match wrong.
        phase(first);
        phase(second);
        return call("POST", "/matches/selectStrategy", which + "strategyId=-3&phaseId=-1");
    };
    // Counts the choices in the stored contest, since the reply doesn't tell which match has
    // received one.
    const auto chosen = [this](const Value& match) {
        return host.store().load("contest", match["matchId"].toText())["plays"].size();
    };
    EXPECT_TRUE(choose(first, in(first) + "&").isNull());
    EXPECT_EQ(chosen(first), 1);
    // An unknown match is refused and not replaced by an open one. The count of 1 for the second
    // match further down shows that nothing was stored here.
    EXPECT_EQ(choose(second, "matchId=999&"), Value("match.finished"));
    EXPECT_TRUE(choose(second, in(second) + "&").isNull());
    EXPECT_EQ(chosen(first), 1);
    EXPECT_EQ(chosen(second), 1);
    // Clients of the former version don't say for which match.
    EXPECT_TRUE(choose(first, "").isNull());
    EXPECT_EQ(chosen(first), 2);
    EXPECT_EQ(chosen(second), 1);
}

TEST_F(MatchTest, ShowsAPlayThatIsDrawn)
{
    // Eleven players in a fixed order. The ball goes from the sixth to 48, 3, where the tenth
    // starts, who is number 9 in the reply.
    const std::string strategy = R"({"type":"A2","me":[{"x0":48,"y0":16},{"x0":48,"y0":21},{"x0":48,"y0":26},)"
                                 R"({"x0":48,"y0":31},{"x0":48,"y0":36},{"x0":42,"y0":26,"ball":{"xf":48,"yf":3}},)"
                                 R"({"x0":48,"y0":41},{"x0":42,"y0":32},{"x0":48,"y0":8},)"
                                 R"({"x0":48,"y0":3,"xf":60,"yf":10},{"x0":48,"y0":50}]})";
    const Value shown = call("GET", "/matches/test", "strategy=" + strategy + "&ballPosition=5");
    ASSERT_TRUE(shown.isRecord()) << shown.toText();
    const Value& receiver = shown["dom"]["players"][9];
    EXPECT_EQ(receiver["x"], Value(48));
    EXPECT_EQ(receiver["y"], Value(3));
    EXPECT_GT(shown["time"].number(), 0);

    // A defence is shown from the other side: the drawn x of 60 comes back as 100 - 60 = 40, while
    // y stays 5. The ten empty records stand for players without a drawn place.
    const Value defence = call("GET", "/matches/test",
        R"(strategy={"type":"D1","me":[{"x0":60,"y0":5},{},{},{},{},{},{},{},{},{},{}]}&ballPosition=5)");
    const Value& defender = defence["dom"]["players"][0];
    EXPECT_EQ(defence["period"], Value(2)) << "the sides have changed";
    EXPECT_EQ(defender["x"], Value(40));
    EXPECT_EQ(defender["y"], Value(5));
}
