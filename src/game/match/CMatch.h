#pragma once

#include "game/CCache.h"
#include "game/match/Match.h"

namespace game {

// Loads matches and keeps one object for each match of the manager's club.
class CMatch : public CCache<std::vector<Ref<Match>>> {
public:
    using Matches = std::vector<Ref<Match>>;

    using CCache::CCache;

    Matches matches; // of the manager's club, sorted by date

    // Merges data into the given match. Without one, into the manager's match of the same id, or into a new match.
    Ref<Match> handleMatch(Value json, Ref<Match> match = nullptr);
    // Reads the "matches" of a reply. New matches of the manager's club are also added to CMatch::matches, unless the
    // reply is its schedule, which loadMatches() puts there.
    Matches handleMatches(const Value& json, bool isSchedule = false);
    // Reads a match that has just been arranged, and adds it to `matches`.
    Ref<Match> handleNewMatch(const Value& json);

    // Returns the first match without a result in a list sorted by date, or null. It may be running.
    static Ref<Match> findNextMatch(const Matches& list);
    static Matches& sortMatches(Matches& list, bool desc = false);
    // Returns whether the team is playing one of `matches`. A match keeps the line-up that it began with.
    bool isPlaying(const Ref<Team>& team) const;

    // Returns the matches of the manager's club. Also updates everything that announces the next match.
    Promise<Matches> getMatches(bool forceReload = false);
    Promise<Ref<Match>> getNextMatch();
    // Loads the schedule of the team, or of the manager's club, which replaces `matches`.
    Promise<Matches> loadMatches(Ref<Team> team = nullptr);
    // Loads the matches of the manager's club, its league and his national team that are being played now.
    Promise<Matches> loadRunningMatches();
    // Arranges a friendly match that begins soon. Without a team, the server chooses the opponent.
    Promise<Ref<Match>> playMatch(Ref<Team> team = nullptr);
    // Returns the server's record of the match, and updates the match from it.
    Promise<Value> loadReplay(Ref<Match> match);

    // Shows the manager how many finished matches of his club began after the time that saveSeenMatchTime() saved.
    void checkUnseenMatches();
    // Marks all matches as seen.
    void saveSeenMatchTime();

protected:
    void construct() override;
    void onDispose() override;

private:
    void addToMatches(const Ref<Match>& match);

    std::map<int, WeakRef<Match>> _own; // all matches of the manager's club that were ever loaded, by id
};

}
