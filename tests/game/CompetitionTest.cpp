/*
 * Builds wars, cups, tournaments and letters by hand or from JSON and checks the figures and texts
 * that they derive. Nothing here starts the game or calls a server: ClubTest supplies the
 * configuration, the English texts and a clock that the tests read. The derived state is computed
 * when parseMatches, init or fromJSON is called, so each test first fills in the raw fields, then
 * makes that call, and repeats it after a change.
 */
#include "core/TimeUtils.h"
#include "game/ClubTest.h"
#include "game/cup/HCup.h"
#include "game/guild/ChatMessage.h"
#include "game/inbox/Message.h"
#include "game/team/Team.h"
#include "game/tournament/TournamentRound.h"
#include "game/war/War.h"

// Gives one side of a match, the club with its goals, since a match holds its home and away sides
// as separate objects.
static Ref<MatchTeam> sideOf(const Ref<Team>& team, unsigned score)
{
    const auto side = make<MatchTeam>();
    side->team = team;
    side->score = score;
    return side;
}

TEST_F(ClubTest, AWarCountsAttacksAndDefences)
{
    const auto war = make<War>();
    war->guild = make<Guild>();
    war->opponentGuild = make<Guild>();
    war->state = War::STATE_RUNNING;
    const auto own = make<WarTeam>(), other = make<WarTeam>();
    own->team = make<Team>();
    other->team = make<Team>();
    war->teams = { own };
    war->opponentTeams = { other };
    const auto play = [&](const Ref<Team>& home, const Ref<Team>& away, unsigned score, unsigned score2) {
        const auto match = make<Match>();
        // A start just before the current time makes this a match that has already begun.
        match->startTime = program.clock.now() - 1;
        match->dom = sideOf(home, score);
        match->ext = sideOf(away, score2);
        war->matches.push_back(match);
    };
    play(own->team, other->team, 3, 0);
    // The attacker gets no point for a draw: 7-7 leaves score2 at 0 and counts as a defence won
    // for the club that was attacked.
    play(other->team, own->team, 7, 7);
    play(own->team, make<Team>(), 9, 0); // against a club outside the war
    war->parseMatches();
    EXPECT_EQ(std::pair(war->score, war->score2), std::pair(1u, 0u));
    EXPECT_EQ(std::pair(war->attacks.size(), war->defenses.size()), std::pair(size_t(1), size_t(1)));
    EXPECT_EQ(std::pair(own->attacksWon, own->defensesWon), std::pair(1u, 1u));
    EXPECT_TRUE(other->defeated() && other->defeater == own->team && own->canAttack());
    war->state = War::STATE_WAIT;
    EXPECT_FALSE(own->canAttack());
    war->state = War::STATE_RUNNING;
    play(own->team, other->team, 0, 0);
    war->matches.back()->running = true;
    // Parsing again starts from the whole list of matches, in which own now has one finished
    // attack and one running. The running one already uses up the right to attack, though it has
    // no result yet.
    war->parseMatches();
    EXPECT_FALSE(own->canAttack()) << "the second attack is under way";
}

TEST_F(ClubTest, ACupHasRoomForAllItsRounds)
{
    const auto cup = make<HCup>();
    for (int i = 0; i < 8; ++i)
        cup->leagues.push_back(make<League>());
    // Without knockout matches the first round follows from the groups: 8 groups give 8 matches,
    // then 4, 2 and 1.
    cup->init();
    const auto sizes = [&] {
        std::vector<std::size_t> list;
        for (const auto& round : cup->steps)
            list.push_back(round.size());
        return list;
    };
    EXPECT_EQ(sizes(), (std::vector<std::size_t> { 8, 4, 2, 1 }));
    const auto match = make<Match>();
    match->step = 4;
    cup->cup = { match };
    // The match now decides instead of the groups: step 4 gives rounds of 4, 2 and 1, although
    // there are still 8 leagues. A second init replaces the former rounds and doesn't add to them.
    cup->init();
    EXPECT_EQ(sizes(), (std::vector<std::size_t> { 4, 2, 1 }));
    match->step = 1'000'000'000;
    cup->init();
    EXPECT_LT(cup->steps.front().size(), 100'000u) << "a faulty server can't fill the memory";
    const auto league = make<League>();
    league->endTime = program.clock.now() + 36 * C::HOUR;
    // A day and a half is left, yet the count is 3, one more than rounding up would give.
    EXPECT_EQ(league->remainingDays(), 3);
}

TEST_F(ClubTest, APrivateTournamentTellsItsRoundsBeforeItStarts)
{
    const auto roundsFor = [](int clubs) {
        const auto tournament = make<Tournament>();
        tournament->maxTeams = clubs;
        return std::pair(TournamentRound::expected(tournament), TournamentRound::of({}, 1, tournament).size());
    };
    EXPECT_EQ(roundsFor(8), std::pair(3, size_t(3)));
    EXPECT_EQ(roundsFor(16), std::pair(4, size_t(4)));
    // 32 clubs need five rounds, as 2 to the power of 5 is 32, but the list stops at four. The
    // expected number and the length of the list may therefore differ.
    EXPECT_EQ(roundsFor(32), std::pair(5, size_t(4)));
    EXPECT_EQ(TournamentRound::of({}).size(), 4u);
}

TEST_F(ClubTest, AChatTellsHowOldItsLinesAre)
{
    // The age is passed as a negative number of milliseconds. Below a minute there is no text at
    // all.
    EXPECT_EQ(ChatMessage::timeString(-59000), "");
    EXPECT_NE(ChatMessage::timeString(-61 * C::MINUTE).find('1'), std::string::npos);
}

TEST_F(ClubTest, ALetterTellsTheResultTheRewardAndItsDate)
{
    const auto message = make<Message>();
    message->fromJSON({ { "type", "tournament.rewards" }, { "data", Value { { "step", 1 }, { "money", 5000 } } } }, {});
    EXPECT_EQ(message->rewards(), "$5,000");
    // Reading a letter also refines its type by the result: step 1 with money becomes a letter
    // about rewards, while step 16 without money becomes one about the next tournament.
    EXPECT_EQ(message->type, "tournament.rewards2");
    message->fromJSON({ { "type", "tournament.rewards" }, { "data", Value { { "step", 16 }, { "money", 0 } } } }, {});
    EXPECT_EQ(message->type, "tournament.next");
    message->fromJSON({ { "type", "worldcup.rewards" }, { "data", Value { { "rank", 3 }, { "money", 80000 } } } }, {});
    EXPECT_EQ(
        message->text(), "The World Cup is over for your team. Its result: Quarter-finalist. Your reward: $80,000");

    // Without its year, an old date would look like one of the coming months.
    const auto showsYear = [&](double age) {
        // The limit depends on the age of the letter and lies somewhere between 100 and 300 days.
        message->creationTime = TimeUtils::now() - age;
        return message->getDate().find(TimeUtils::date(message->creationTime, "Y")) != std::string::npos;
    };
    EXPECT_FALSE(showsYear(100 * C::DAY));
    EXPECT_TRUE(showsYear(300 * C::DAY));
}
