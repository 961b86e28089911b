/*
 * Builds the headings of a tournament's rounds, from the drawn matches or, before the draw, from
 * the expected number of clubs. The number of matches in a round is the key to its name and its
 * reward.
 */
#include "game/tournament/TournamentRound.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"

#include <bit>

namespace game {

std::string TournamentRound::name() const
{
    const auto& lang = G::lang();
    const auto key = "cup.step." + std::to_string(step);
    return lang.has(key) ? lang.t(key) : lang.t("cup.step.preliminary", Value::record({ { "n", round + 1 } }));
}

int TournamentRound::reward() const
{
    // Rewards of the tournament itself come first, and then neither the level nor the event flag
    // matters.
    if (tournament && tournament->rewards)
        return toInt(tournament->rewards[std::to_string(step)].toNumber());
    return level && !event ? C::tournamentReward(int(level), step) : 0;
}

std::string TournamentRound::rewardType() const
{
    return tournament && tournament->rewards ? tournament->rewardType : C::tournamentRewardType();
}

static std::string textOf(double date)
{
    const auto day = make<Match>();
    day->startTime = date;
    auto text = day->getDateTime(true);
    if (const auto blank = text.find(' '); blank != std::string::npos)
        text[blank] = '\n';
    return text;
}

int TournamentRound::expected(const Ref<Tournament>& tournament)
{
    const int clubs = tournament ? tournament->maxTeams : 0;
    // 16 clubs give the bit width of 15, which is 4 rounds; 17 clubs need 5.
    return clubs > 1 ? std::bit_width(unsigned(clubs - 1)) : int(C::TOURNAMENT_STEPS);
}

std::vector<TournamentRound> TournamentRound::of(const Steps& steps, unsigned level, const Ref<Tournament>& tournament)
{
    // Before the draw, earlier rounds without a reward are left out.
    const int count = steps.empty() ? std::min(expected(tournament), int(C::TOURNAMENT_STEPS)) : int(steps.size());
    std::vector<TournamentRound> rounds;
    double date = NAN;
    for (int round = 0; round < count; ++round) {
        const auto first = steps.empty() || steps[std::size_t(round)].empty() ? nullptr : steps[std::size_t(round)][0];
        // NaN plus a day stays NaN, so dates remain unknown until a round has a first match.
        date = first ? first->startTime : date + C::DAY;
        // With 4 rounds the shift gives 8, 4, 2 and 1 matches.
        rounds.push_back({ 1 << (count - 1 - round), round, level, textOf(date), tournament });
    }
    return rounds;
}

}
