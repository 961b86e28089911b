#include "edition/USCStatistics.h"

#include "core/MathUtils.h"
#include "runtime/Numbers.h"

namespace edition {

// The side with the ball always gains in its own direction.
static int directionOf(bool dom) { return dom ? 1 : -1; }

static USStatisticPlayer* us(const Ref<StatisticPlayer>& player)
{
    return static_cast<USStatisticPlayer*>(player.get());
}

void USCStatistics::analyzeComment(const MatchPhase& phase, const MatchComment& comment)
{
    CStatistics::analyzeComment(phase, comment);
    const auto player = withId(comment.playerId);
    if (comment.type == "blitz") {
        if (const auto blitzer = withId(comment.playerId2))
            ++us(blitzer)->blitzes;
    } else if (player && comment.type == "fumble") {
        ++us(player)->fumbles;
    } else if (player && comment.type == "turnover") {
        ++side(!isHome(player)).turnovers;
    }
}

void USCStatistics::analyzeBall(const MatchPhase& phase)
{
    CStatistics::analyzeBall(phase);
    if (phase.phase > 0 && !phase.ball.actions.empty())
        countDown(phase);
    countCarries(phase);
}

void USCStatistics::countDown(const MatchPhase& phase)
{
    const auto& first = phase.ball.actions.front();
    const auto& last = phase.ball.actions.back();
    const bool dom = first.dom.value_or(false), lastDom = last.dom.value_or(false);
    double end = phase.nextX0;
    if (!isSet(end))
        end = last.x;
    if (!isSet(end))
        end = getPlayerCoord(phase, lastDom, last.player.value_or(0), phase.duration).x;
    ++side(dom).plays;
    if (!MathUtils::isNaN(phase.x0))
        side(dom).yards += (end - phase.x0) * directionOf(dom);
    side(dom).firstDowns += lastDom == dom && phase.nextPhase == 1;
}

// Who only hands the ball on at the start has not carried it: he is the first one at home, and away one of four.
void USCStatistics::countCarries(const MatchPhase& phase)
{
    constexpr int FIRST_HOME = 1, FIRST_AWAY = 4;
    double time = 0;
    int index = 0, lastSlot = -1;
    bool lastDom = false;
    for (const auto& action : phase.ball.actions) {
        if (action.player && action.dom && index >= (*action.dom ? FIRST_HOME : FIRST_AWAY)) {
            const int slot = *action.player;
            const bool dom = *action.dom;
            if (const auto player = us(atSlot(dom, slot))) {
                player->carries += dom != lastDom || slot != lastSlot;
                const double gained
                    = getPlayerCoord(phase, dom, slot, time + action.time).x - getPlayerCoord(phase, dom, slot, time).x;
                player->yards += gained * directionOf(dom);
            }
        }
        lastSlot = action.player.value_or(lastSlot);
        lastDom = action.dom.value_or(lastDom);
        time += action.time;
        ++index;
    }
}

void USCStatistics::analyzeEnd(const MatchPhase& phase)
{
    CStatistics::analyzeEnd(phase);
    static constexpr std::pair<std::string_view, unsigned USStatisticPlayer::*> SCORES[] {
        { "touchdown", &USStatisticPlayer::touchdowns },
        { "safety", &USStatisticPlayer::safeties },
        { "transformation_success", &USStatisticPlayer::conversions },
        { "fieldgoal_success", &USStatisticPlayer::fieldgoals },
        { "twoPointsConversion", &USStatisticPlayer::twoPointsConversions },
    };
    for (const auto& [type, figure] : SCORES) {
        if (type != phase.end.type)
            continue;
        auto player = atSlot(phase.end.dom, phase.end.player);
        if (type == "safety")
            player = phase.comments.empty() ? nullptr : withId(phase.comments.back().playerId);
        if (!player)
            return;
        addGoal(phase, player);
        ++(us(player)->*figure);
    }
}

}
