#pragma once

#include "server/field/Game.h"
#include "server/field/Lineup.h"

#include <map>
#include <optional>

namespace server {

// The lineup of a club for each play of a match. Substitutes replace players who are injured or sent off.
class Rotation {
public:
    struct Leaving {
        int play = 0; // number of his last play; 0 when nobody leaves
        Value playerId {};
    };

    // `dom` is true for the home club. The seed decides who gets injured; without a seed, nobody does.
    Rotation(Lineup first, bool dom, std::optional<int> injurySeed);
    // For a match that is over: the injury is known.
    Rotation(Lineup first, bool dom, Leaving injury);
    // Must be called for each play in turn.
    void add(const Play& play);

    // Returns the lineup for the play with that number, as far as the plays added so far tell.
    const Lineup& at(int play) const;
    // The injury of a player. Each club has at most one in a match.
    const Leaving& injury() const { return _injury; }
    // The last player who was sent off for a second yellow card.
    const Leaving& secondCard() const { return _secondCard; }
    // Counts the cards of a player in this match: a yellow one as 1, a red one as 2.
    int cardsOf(int playerId) const;

private:
    void leave(const Play& play, const Value& playerId); // replaces the player from the next play on

    const bool _dom;
    Leaving _injury;
    Leaving _secondCard;
    // Chosen by the seed: the play and the place where a player may get injured, and his luck, from 0 for the worst
    // to 1.
    double _luck = 1;
    int _injuryPlay = 0;
    int _injurySlot = 0;
    std::map<int, int> _cards;
    std::map<int, Lineup> _lineups; // by the first play with each lineup
};

}
