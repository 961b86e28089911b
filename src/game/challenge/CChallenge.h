#pragma once

#include "game/CCache.h"
#include "game/challenge/Challenge.h"

namespace game {

// The opponents whom the manager may choose.
class CChallenge : public CCache<std::vector<Ref<Challenge>>> {
public:
    using Challenges = std::vector<Ref<Challenge>>;

    using CCache::CCache;

    Signal<> signalUpdated; // the list has been loaded

    // The last ones loaded.
    const Challenges& challenges() const { return getCache(); }

    // Always asks the server.
    Promise<Challenges> getChallenges();
    Promise<Challenges> loadChallenges();
    Promise<Ref<Match>> startChallenge(Ref<Team> team);
    // Another opponent takes the place, in the same object.
    Promise<Ref<Challenge>> replaceChallenge(Ref<Challenge> challenge);

    // Null when it is not among those loaded.
    Ref<Challenge> getChallenge(const Ref<Team>& team) const;
    Ref<Challenge> handleChallenge(const Value& json, Ref<Challenge> challenge = nullptr);
};

}
