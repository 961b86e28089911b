#pragma once

#include "game/CController.h"
#include "game/match/MatchPhase.h"
#include "game/match/StatisticMatch.h"
#include "runtime/Geometry.h"

namespace game {

// Computes the statistics of a match from its replay. In parameters, `dom` is true for the home side.
class CStatistics : public CController {
public:
    using CController::CController;

    Ref<StatisticMatch> analyzeReplay(const Value& replay);

protected:
    using Slots = std::vector<Ref<StatisticPlayer>>;

    virtual Ref<StatisticMatch> createMatch() const;
    // Counts a substitution if the player at this place wasn't on the field in the phase before.
    virtual void checkChange(const MatchPhase& phase, bool dom, std::size_t slot);
    virtual void analyzeComment(const MatchPhase& phase, const MatchComment& comment);
    virtual void analyzeBall(const MatchPhase& phase);
    // Counts what ended the phase, such as a goal.
    virtual void analyzeEnd(const MatchPhase& phase);

    // Return null for a place that doesn't exist in the present phase, and for a player who wasn't on the field so far.
    Ref<StatisticPlayer> findAtSlot(bool dom, int slot) const;
    Ref<StatisticPlayer> findById(int playerId) const;
    // Only for players on the field in the present phase; false for all others.
    bool isHome(const Ref<StatisticPlayer>& player) const;
    // Adds an event to the timeline, `elapsed` milliseconds after the phase began.
    StatisticEvent& addEvent(
        const char* type, const MatchPhase& phase, double elapsed, bool dom, Ref<StatisticPlayer> player);
    // Adds a goal at the end of the phase, with the score after the phase.
    StatisticEvent& addGoal(const MatchPhase& phase, Ref<StatisticPlayer> player);
    // Returns where a player is `time` milliseconds after the phase began, in field units. The home side always attacks
    // towards larger x.
    static Point getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time);

    Ref<StatisticMatch> _match;

private:
    void analyzePhase(const MatchPhase& phase);
    void analyzeTeam(const MatchPhase& phase, bool dom);
    Ref<StatisticPlayer> getStatPlayer(const MatchPhase::Track& track, bool dom);
    static bool isOnTarget(bool dom, Point from, Point to);

    double _played = 0; // milliseconds of the replay before the present phase
    unsigned _scoreDom = 0; // after the present phase
    unsigned _scoreExt = 0; // after the present phase
    std::map<int, Ref<StatisticPlayer>> _players;
    Slots _slots[2]; // home side first
    Slots _previousSlots[2];
};

}
