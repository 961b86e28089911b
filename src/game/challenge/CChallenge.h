#pragma once

#include "game/CCache.h"
#include "game/challenge/Challenge.h"

namespace game {

// Loads the opponents whom the manager may challenge.
class CChallenge : public CCache<std::vector<Ref<Challenge>>> {
public:
    using Challenges = std::vector<Ref<Challenge>>;

    using CCache::CCache;

    Signal<> signalUpdated; // the whole list has been loaded, not just one challenge replaced

    // Returns the challenges that were loaded last.
    const Challenges& challenges() const { return getCache(); }

    // These two do the same: they load the challenges anew, even if they were loaded a moment ago.
    Promise<Challenges> getChallenges();
    Promise<Challenges> loadChallenges();

    // Returns the new match.
    Promise<Ref<Match>> startChallenge(Ref<Team> team);
    // Replaces the opponent of a challenge, which stays the same object.
    Promise<Ref<Challenge>> replaceChallenge(Ref<Challenge> challenge);

    // Returns the challenge against the team, or null.
    Ref<Challenge> getChallenge(const Ref<Team>& team) const;
    // Reads the server's data of a challenge into `challenge`, or into a new object if that is null.
    Ref<Challenge> handleChallenge(const Value& json, Ref<Challenge> challenge = nullptr);
};

}
