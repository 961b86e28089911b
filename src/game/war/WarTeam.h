#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

class War;

// A club that fights in a war. The JSON contains the fields of the club, too.
class WarTeam : public Model {
public:
    Ref<Team> team;
    unsigned attacksWon = 0;
    unsigned attacksLost = 0;
    unsigned attacksUnderWay = 0; // arranged, or being played
    unsigned defensesWon = 0;
    unsigned defensesLost = 0;
    Ref<Team> defeater; // the last club that has beaten this one

    int teamId() const;
    unsigned attacks() const { return attacksWon + attacksLost; } // that are over
    unsigned attacksMade() const { return attacks() + attacksUnderWay; }
    unsigned defenses() const { return defensesWon + defensesLost; }
    bool defeated() const { return defensesLost > 0; }
    bool canAttack() const; // while the war runs and the club has attacks left, even if it is defeated

    // Resets the counts, and replaces the war and the club's guild, also by null. The manager's club keeps its guild.
    WarTeam& reset(const Ref<War>& war = nullptr, const Ref<Guild>& guild = nullptr);

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;

private:
    WeakRef<War> _war;
};

}
