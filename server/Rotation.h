#pragma once

#include "server/Game.h"
#include "server/Lineup.h"

#include <map>
#include <optional>

namespace server {

// The lineup of a club for each play of a match. Injured players and those sent off leave it.
class Rotation {
public:
    struct Leaving {
        int play = 0; // number of the play; 0 when nobody leaves
        Value playerId {};
    };

    // The seed decides who gets injured. Without one, nobody does.
    Rotation(Lineup first, bool dom, std::optional<int> injurySeed);
    // Must be called for each play in turn.
    void add(const Play& play);

    const Lineup& at(int play) const;
    // At most one player gets injured.
    const Leaving& injury() const { return _injury; }
    // The player who was sent off for his second yellow card.
    const Leaving& secondCard() const { return _secondCard; }
    // A yellow card counts as one, a red card as two.
    int cardsOf(int playerId) const;

private:
    void leave(const Play& play, const Value& playerId);

    const bool _dom;
    Leaving _injury;
    Leaving _secondCard;
    double _luck = 1;
    int _injuryPlay = 0;
    int _injurySlot = 0;
    std::map<int, int> _cards;
    std::map<int, Lineup> _lineups; // by the first play with each lineup
};

}
