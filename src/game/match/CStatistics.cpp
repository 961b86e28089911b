/*
 * Turns a replay into totals for both sides and their players, plus a timeline of events. Phases
 * are walked in order: each one first records who stands in which slot, and its comments, ball
 * actions and ending then find their players by id or by slot. Players are kept by id across
 * phases so that their numbers add up. The score after the phase and the time played before it are
 * shared state, set outside the steps that read them. Results collect in _match, which is handed
 * to the caller at the end.
 */
#include "game/match/CStatistics.h"

#include "core/Log.h"
#include "core/MathUtils.h"
#include "game/CMain.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/player/Player.h"
#include "game/team/CTeam.h"

#include <algorithm>

namespace game {

Ref<StatisticMatch> CStatistics::createMatch() const
{
    return make<StatisticMatch>(make<StatisticTeam>(), make<StatisticTeam>());
}

Ref<StatisticMatch> CStatistics::analyzeReplay(const Value& replay)
{
    log<CStatistics>().time("analyzeReplay");
    _match = createMatch();
    _played = 0;
    _scoreDom = _scoreExt = 0;
    _players.clear();
    // Slots left over from an earlier replay would move into _previousSlots and make checkChange
    // count substitutions in the first phase.
    for (auto* slots : { &_slots, &_previousSlots })
        for (auto& side : *slots)
            side.clear();
    _match->dom->teamId = toInt(replay["dom"]["teamId"].toNumber());
    _match->ext->teamId = toInt(replay["ext"]["teamId"].toNumber());

    std::vector<MatchPhase> phases;
    if (replay["phases"].isList())
        for (const Value& phase : replay["phases"].items())
            phases.emplace_back(phase);
    for (std::size_t i = 0; i < phases.size(); ++i) {
        // The score after a phase is found in the next phase.
        const bool isLast = i + 1 == phases.size();
        // With scoreDom at 0, 0 and 1 in three phases and a final score of 2, the loop sets 0, 1
        // and 2.
        _scoreDom = isLast ? toUint(replay["dom"]["score"].toNumber()) : unsigned(phases[i + 1].scoreDom);
        _scoreExt = isLast ? toUint(replay["ext"]["score"].toNumber()) : unsigned(phases[i + 1].scoreExt);
        analyzePhase(phases[i]);
    }
    // Until here a place is in milliseconds. The total is known only after the last phase, so the
    // division waits for it: 30000 of 120000 becomes 0.25.
    for (const auto& event : _match->timeline)
        event->place /= _played;
    log<CStatistics>().timeEnd("analyzeReplay");
    return std::exchange(_match, nullptr);
}

// The slots of both sides must be filled before the steps that look players up. _played grows
// last, because addEvent takes it as the start of this phase.
void CStatistics::analyzePhase(const MatchPhase& phase)
{
    _match->duration += phase.duration - phase.delay;
    for (const bool dom : { true, false })
        analyzeTeam(phase, dom);
    for (const auto& comment : phase.comments)
        analyzeComment(phase, comment);
    analyzeBall(phase);
    analyzeEnd(phase);
    _played += phase.length();
}

void CStatistics::analyzeTeam(const MatchPhase& phase, bool dom)
{
    auto& slots = _slots[!dom];
    _previousSlots[!dom] = std::exchange(slots, {});
    for (const auto& track : phase.side(dom).players) {
        const auto player = getStatPlayer(track, dom);
        slots.push_back(player);
        // Reads the slot that push_back has just filled, so it can't come earlier.
        checkChange(phase, dom, slots.size() - 1);
        player->player->replayPosition = int(slots.size()) - 1;
        Point from { track.x, track.y };
        for (const auto& action : track.actions) {
            const Point to { action.x, action.y };
            player->distance += MathUtils::distance(from, to);
            from = to;
        }
    }
}

Ref<StatisticPlayer> CStatistics::getStatPlayer(const MatchPhase::Track& track, bool dom)
{
    // The lookup inserts a null entry for a new id, and the reference lets the new player be
    // stored in it. Later phases find the same object.
    auto& player = _players[track.playerId];
    if (!player)
        player = _match->side(dom).addPlayer(cmain.cteam->playerOnField(track.player));
    return player;
}

Ref<StatisticPlayer> CStatistics::findAtSlot(bool dom, int slot) const
{
    const auto& slots = _slots[!dom];
    return slot >= 0 && std::size_t(slot) < slots.size() ? slots[std::size_t(slot)] : nullptr;
}

Ref<StatisticPlayer> CStatistics::findById(int playerId) const
{
    const auto known = _players.find(playerId);
    return known == _players.end() ? nullptr : known->second;
}

bool CStatistics::isHome(const Ref<StatisticPlayer>& player) const { return std::ranges::count(_slots[0], player); }

StatisticEvent& CStatistics::addEvent(
    const char* type, const MatchPhase& phase, double elapsed, bool dom, Ref<StatisticPlayer> player)
{
    const auto event = make<StatisticEvent>();
    event->type = type;
    event->time = phase.clockAfter(elapsed);
    // A comment timed past the end of its phase is placed at that end: with 60000 played, a length
    // of 10000 and 12000 elapsed, the place is 70000.
    event->place = _played + std::min(elapsed, phase.length());
    event->dom = dom;
    event->player = std::move(player);
    _match->timeline.push_back(event);
    return *event;
}

StatisticEvent& CStatistics::addGoal(const MatchPhase& phase, Ref<StatisticPlayer> player)
{
    auto& event = addEvent(StatisticEvent::GOAL, phase, phase.length(), phase.end.dom, std::move(player));
    event.scoreDom = _scoreDom;
    event.scoreExt = _scoreExt;
    return event;
}

void CStatistics::checkChange(const MatchPhase& phase, bool dom, std::size_t slot)
{
    const auto& former = _previousSlots[!dom];
    const auto& player = _slots[!dom][slot];
    // An empty former list, as in the first phase, gives nothing to compare with. If A, B, C
    // become A, D, C, slot 1 adds an event with B as player and D as player2.
    if (former.empty() || std::ranges::count(former, player))
        return;
    ++_match->side(dom).changes;
    addEvent(StatisticEvent::CHANGE, phase, 0, dom, slot < former.size() ? former[slot] : nullptr).player2 = player;
}

void CStatistics::analyzeComment(const MatchPhase& phase, const MatchComment& comment)
{
    const auto player = findById(comment.playerId);
    if (!player)
        return;
    const bool dom = isHome(player);
    if (comment.type == "foul") {
        ++player->fouls;
    } else if (comment.type == "injury") {
        ++_match->side(dom).injuries;
        addEvent(StatisticEvent::INJURY, phase, comment.time, dom, player);
    } else if (comment.type == "card_yellow" || comment.type == "card_red") {
        // Cuts off "card_", which leaves "yellow" or "red".
        addEvent(StatisticEvent::CARD, phase, comment.time, dom, player).cardColor = comment.type.substr(5);
    }
}

// Follows the ball from holder to holder. An action without a player is a flight, and its time
// waits in pending until somebody has the ball. A pass is judged only at that moment, by comparing
// the sides before and after.
void CStatistics::analyzeBall(const MatchPhase& phase)
{
    double time = 0, pending = 0;
    int holder = phase.ball.player;
    bool holds = phase.ball.dom, passing = false;
    for (const auto& action : phase.ball.actions) {
        time += action.delay;
        const auto thrower = findAtSlot(holds, holder);
        if (!action.player) {
            passing |= action.type == "pass";
            if (action.type == "kick" && thrower) {
                ++thrower->shots;
                thrower->shotsOnTarget
                    += isOnTarget(holds, getPlayerCoord(phase, holds, holder, time), { action.x, action.y });
            }
            pending += action.duration();
        } else {
            const bool catches = action.dom.value_or(false);
            if (catches == holds) {
                if (passing && thrower && *action.player != holder)
                    ++thrower->passSuccess;
                // A flight of 800 and a carry of 1200 on the same side add 2000 to its possession.
                // If the other side gets the ball, the 800 count for nobody.
                _match->side(holds).ballPossessionTime += pending + action.duration();
            } else {
                if (passing && thrower)
                    ++thrower->passFailed;
                _match->side(catches).ballPossessionTime += action.time;
            }
            pending = 0;
            holder = *action.player;
            holds = catches;
            passing = false;
        }
        time += action.time;
    }
}

Point CStatistics::getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time)
{
    const Point shown = CTimeline::getPlayerCoord(phase, dom, slot, time);
    return { Field::getX(shown.x, phase.period), shown.y };
}

bool CStatistics::isOnTarget(bool dom, Point from, Point to)
{
    const double line = dom ? C::FIELD_WIDTH() + C::GOAL_X : -C::GOAL_X;
    // Extends the line of the shot to the goal line. From (80, 20) towards (90, 25) with the line
    // at 100, y is 30. A shot with equal x never gets there, so the return below rejects it
    // whatever the division gave.
    const double y = from.y + (line - from.x) * (to.y - from.y) / (to.x - from.x);
    return from.x != to.x && std::abs(C::FIELD_HEIGHT() / 2 - y) <= C::GOAL_RANGE();
}

void CStatistics::analyzeEnd(const MatchPhase& phase)
{
    if (phase.end.type != "goal")
        return;
    const auto player = findAtSlot(phase.end.dom, phase.end.player);
    if (!player)
        return;
    addGoal(phase, player).ownGoal = phase.end.own;
    // An own goal is in the timeline but adds nothing to the player's goals.
    player->goals += !phase.end.own;
}

}
