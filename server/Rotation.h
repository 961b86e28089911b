#pragma once

#include "server/Game.h"
#include "server/Lineup.h"

#include <map>
#include <optional>

namespace server {

// Who of a club is on the field, play by play: those who are hurt or sent off leave it.
class Rotation {
public:
    struct Leaving {
        int play = 0; // none
        Value playerId {};
    };

    // Injuries go by the seed; without one there are none.
    Rotation(Lineup first, bool dom, std::optional<int> injurySeed);
    // Each play of the match, one after the other.
    void follow(const Play& play);

    const Lineup& at(int play) const;
    // At most one player gets hurt.
    const Leaving& injury() const { return _injury; }
    // Who has got a second card, and leaves for it.
    const Leaving& secondCard() const { return _secondCard; }
    // Yellow ones count once, red ones twice.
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
    std::map<int, Lineup> _lineups; // by the first play of each
};

}
