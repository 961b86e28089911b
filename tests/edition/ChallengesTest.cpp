/*
 * Checks the challenges page with lists of opponents that the test chooses, and then that a club
 * which has been challenged leaves the list. In the first test, an opponent is picked by a double
 * click, and later lists are given to the same page. Its card must follow the place of the chosen
 * opponent, not the club that was there.
 */
#include "ScreenTest.h"
#include "game/challenge/CChallenge.h"
#include "game/challenge/VChallenges.h"
#include "game/team/VTeamName.h"

TEST_F(ScreenTest, ACardShowsWhoHasTakenTheChosenOpponentsPlace)
{
    const auto proposal = [](int teamId, const std::string& name, int position) {
        return Value::record({ { "team", Value::record({ { "teamId", teamId }, { "name", name } }) },
            { "changeTime", 0 }, { "position", position }, { "money", 10 }, { "spectators", 5 } });
    };
    // The cases build on each other, so their order matters: the page opens with the first list
    // and gets the others in turn. In the third, position 0 has no team, so the card is empty
    // although the Lions are still listed.
    const struct {
        Value list;
        std::string chosen; // empty for nobody
    } cases[] {
        { Value::list({ proposal(11, "Bears", 0), proposal(12, "Lions", 1) }), "Bears" },
        { Value::list({ proposal(13, "Wolves", 0), proposal(12, "Lions", 1) }), "Wolves" },
        { Value::list({ nullptr, Value::record({ { "position", 0 } }), proposal(12, "Lions", 1) }), "" },
        { Value::list(), "" },
    };
    Value list;
    // The handler refers to the list above, so it answers with whatever the current case has put
    // there before loading.
    const server::Call calls[] { { "GET", "/challenges",
        [&list](server::Session&, const Value&) { return Value::record({ { "list", list } }); } } };
    host.add(calls);
    auto& opponents = *static_cast<CMain&>(game()).cchallenge;
    Ref<VChallenges> page;
    for (const auto& [sent, chosen] : cases) {
        list = sent;
        opponents.loadChallenges();
        program.loop.advance(1s);
        if (page) {
            page->setup({ .challenges = opponents.challenges() });
        } else {
            page = open<VChallenges>({ .challenges = opponents.challenges() });
            program.loop.advance(1s);
            const Point place = part<VChallenge>(*page).toStage({ 0, 30 });
            for (const auto pause : { 150ms, 1000ms }) { // a double click
                // A drag over no distance serves as a click.
                drag(place, {});
                program.loop.advance(pause);
            }
        }
        auto& card = part<VChallengeDetails>(*page);
        EXPECT_EQ(card.visible() ? part<VTeamName>(card).label().text() : "", chosen);
    }
}

TEST_F(ScreenTest, NobodyIsChallengedTwice)
{
    auto& opponents = *static_cast<CMain&>(game()).cchallenge;
    opponents.loadChallenges();
    program.loop.advance(1s);
    // Kept apart from its challenge, which should be gone from the list by the end.
    const auto opponent = opponents.challenges().front()->team;
    const auto match = opponents.startChallenge(opponent);
    program.loop.advance(1s);
    ASSERT_TRUE(match.resolved());
    EXPECT_FALSE(opponents.getChallenge(opponent));
}
