#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

class War;

// A club that fights in a war. Its data is that of the club.
class WarTeam : public Model {
public:
    Ref<Team> team;
    unsigned attacksWon = 0;
    unsigned attacksLost = 0;
    unsigned defensesWon = 0;
    unsigned defensesLost = 0;
    Ref<Team> defeater; // the last one

    int teamId() const;
    unsigned attacks() const { return attacksWon + attacksLost; }
    unsigned defenses() const { return defensesWon + defensesLost; }
    bool defeated() const { return defensesLost > 0; }
    bool canAttack() const;

    // Counts from 0, on that side.
    WarTeam& reset(const Ref<War>& war = nullptr, const Ref<Guild>& guild = nullptr);

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;

private:
    WeakRef<War> _war;
};

}
