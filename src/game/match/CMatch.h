#pragma once

#include "game/CCache.h"
#include "game/match/Match.h"

namespace game {

// The matches of the manager's club, one object each, and those of others.
class CMatch : public CCache<std::vector<Ref<Match>>> {
public:
    using Matches = std::vector<Ref<Match>>;

    using CCache::CCache;

    Matches matches; // the manager's own, by date

    // Merge data into the match that is given, else into the manager's own of that id, else into a new one.
    Ref<Match> handleMatch(Value json, Ref<Match> match = nullptr);
    // New ones of the manager's own come into his schedule, unless this is the schedule.
    Matches handleMatches(const Value& json, bool isSchedule = false);
    // One that has just been arranged.
    Ref<Match> handleNewMatch(const Value& json);

    // Of a list by date; null when there is none.
    static Ref<Match> findNextMatch(const Matches& list);
    static Matches& sortMatches(Matches& list, bool desc = false);

    Promise<Matches> getMatches(bool forceReload = false);
    Promise<Ref<Match>> getNextMatch();
    // The manager's own, or those of another club.
    Promise<Matches> loadMatches(Ref<Team> team = nullptr);
    Promise<Matches> loadRunningMatches();
    Promise<Ref<Match>> playMatch(Ref<Team> team = nullptr);
    Promise<Value> loadReplay(Ref<Match> match);

    // Counts the finished ones that the manager has not seen, and takes all as seen.
    void checkUnseenMatches();
    void saveSeenMatchTime();

protected:
    void construct() override;
    void onDispose() override;

private:
    void addOwn(const Ref<Match>& match);

    std::map<int, Ref<Match>> _own; // by id
};

}
