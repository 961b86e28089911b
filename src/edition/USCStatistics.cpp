/*
 * Adds the figures of American football to the statistics of a match. Each analyze method first
 * lets CStatistics do its part, then reads the same phase for its own counts: comments give
 * blitzes, fumbles and turnovers, the ball's actions give plays and yards, and the end of the
 * phase gives the scores. The results go into the players and the two sides of the match.
 */
#include "edition/USCStatistics.h"

#include "core/MathUtils.h"
#include "game/field/Field.h"
#include "runtime/Numbers.h"

#include <ranges>

namespace edition {

// The home side attacks towards greater x, the guests towards smaller x.
static int directionOf(bool dom) { return dom ? 1 : -1; }

// Null stays null, which countPlay() and countReturn() rely on when a slot has no player.
static USStatisticPlayer* us(const Ref<StatisticPlayer>& player)
{
    return static_cast<USStatisticPlayer*>(player.get());
}

void USCStatistics::analyzeComment(const MatchPhase& phase, const MatchComment& comment)
{
    CStatistics::analyzeComment(phase, comment);
    const auto player = findById(comment.playerId);
    if (comment.type == "blitz") {
        if (const auto blitzer = findById(comment.playerId2))
            ++us(blitzer)->blitzes;
    } else if (player && comment.type == "fumble") {
        ++us(player)->fumbles;
    } else if (player && comment.type == "turnover") {
        // The turnover goes to the side opposite to that of the player in the comment.
        ++side(!isHome(player)).turnovers;
    }
}

void USCStatistics::analyzeBall(const MatchPhase& phase)
{
    CStatistics::analyzeBall(phase);
    if (phase.ball.actions.empty())
        return;
    // Phase 0 is no down, so it adds no play, but a return can still follow from it.
    if (phase.phase > 0)
        countPlay(phase);
    countReturn(phase);
}

// Credits the yards of a play to the attacker who has the ball at its end. After an incomplete pass nobody gets them.
void USCStatistics::countPlay(const MatchPhase& phase)
{
    const auto& actions = phase.ball.actions;
    const bool dom = actions.front().dom.value_or(false);
    auto& attack = side(dom);
    ++attack.plays;
    // Adds 1 only if the attack still has the ball in the last action and the next phase is a
    // first down.
    attack.firstDowns += actions.back().dom.value_or(false) == dom && phase.nextPhase == 1;

    std::optional<int> carrier;
    double time = 0, end = 0;
    for (const auto& action : actions) {
        // Actions of the other side count here as well, because `time` has to be the moment within
        // the whole phase at which the action ends.
        time += action.duration();
        if (action.type == "pass")
            carrier.reset();
        if (!action.player || action.dom.value_or(false) != dom)
            continue;
        carrier = action.player;
        end = getPlayerCoord(phase, dom, *carrier, time).x;
    }
    const auto player = carrier ? us(findAtSlot(dom, *carrier)) : nullptr;
    // The play and its first down stay counted even if nobody can be credited with yards.
    if (!player || MathUtils::isNaN(phase.x0))
        return;
    // The direction makes gains positive for both sides: guests who start at 60 and end at 52 get
    // (52 - 60) * -1 = 8. A loss is negative.
    const double gained = nearest((Field::clampX(end) - phase.x0) * directionOf(dom));
    ++player->carries;
    player->yards += gained;
    attack.yards += gained;
}

// Measures only the last action, and only if its side isn't the one the phase names for the ball.
// With 9 seconds in total and a run of 4, the player's position at 5 is compared with that at 9.
void USCStatistics::countReturn(const MatchPhase& phase)
{
    const auto& actions = phase.ball.actions;
    const auto& run = actions.back();
    const bool dom = run.dom.value_or(false);
    if (!run.player || run.time <= 0 || dom == phase.ball.dom)
        return;
    double end = 0;
    for (const auto& action : actions)
        end += action.duration();
    const auto xAt = [&](double time) { return Field::clampX(getPlayerCoord(phase, dom, *run.player, time).x); };
    if (const auto player = us(findAtSlot(dom, *run.player))) {
        ++player->carries;
        player->yards += nearest((xAt(end) - xAt(end - run.time)) * directionOf(dom));
    }
}

Ref<StatisticPlayer> USCStatistics::lastMentionedScorer(const MatchPhase& phase) const
{
    for (const auto& comment : phase.comments | std::views::reverse)
        if (const auto player = findById(comment.playerId); player && isHome(player) == phase.end.dom)
            return player;
    return nullptr;
}

void USCStatistics::analyzeEnd(const MatchPhase& phase)
{
    CStatistics::analyzeEnd(phase);
    // Ties each type of score to the counter it raises, through a pointer to the member, and to
    // the `carried` mark of its goal. A new kind of score needs just one more row.
    static constexpr struct {
        std::string_view type;
        unsigned USStatisticPlayer::* figure;
        bool carried;
    } SCORES[] {
        { "touchdown", &USStatisticPlayer::touchdowns, true },
        { "safety", &USStatisticPlayer::safeties, true },
        { "transformation_success", &USStatisticPlayer::conversions, false },
        { "fieldgoal_success", &USStatisticPlayer::fieldgoals, false },
        { "twoPointsConversion", &USStatisticPlayer::twoPointsConversions, true },
    };
    for (const auto& [type, figure, carried] : SCORES) {
        if (type != phase.end.type)
            continue;
        auto player = findAtSlot(phase.end.dom, phase.end.player);
        // Replaces the player from the slot, even by null. In that case neither a goal nor a
        // counter is added.
        if (type == "safety")
            player = lastMentionedScorer(phase);
        if (!player)
            return;
        addGoal(phase, player).carried = carried;
        ++(us(player)->*figure);
    }
}

}
