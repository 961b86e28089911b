/*
 * Keeps one lineup for each stretch of plays and adds a changed one when a player has to leave.
 * add() works out from a play's foul and the injury drawn beforehand who that is, and leave()
 * stores the new lineup from the next play on.
 */
#include "server/field/Rotation.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/field/Scene.h"

namespace server {

constexpr double INJURY_CHANCE = 0.12;

Rotation::Rotation(Lineup first, bool dom, std::optional<int> injurySeed)
    : _dom(dom)
{
    _lineups.emplace(0, std::move(first));
    if (!injurySeed)
        return;
    Dice dice(*injurySeed);
    // The order of the draws matters: swapping them would change who gets injured for a given
    // seed.
    _luck = dice.between(0, 1);
    _injuryPlay = 5 + dice.number(40);
    _injurySlot = dice.number(11);
}

Rotation::Rotation(Lineup first, bool dom, Leaving injury)
    : _dom(dom)
    , _injury(std::move(injury))
{
    _lineups.emplace(0, std::move(first));
}

// With lineups stored at 0 and 13, play 12 gets the first and play 13 the second. The entry at 0
// guarantees a predecessor.
const Lineup& Rotation::at(int play) const { return std::prev(_lineups.upper_bound(play))->second; }

int Rotation::cardsOf(int playerId) const
{
    const auto found = _cards.find(playerId);
    return found == _cards.end() ? 0 : found->second;
}

void Rotation::add(const Play& play)
{
    const auto idAt = [&](bool attacks, int slot) {
        return at(play.number).at(Scene::formationOf(play, attacks), slot)["playerId"];
    };
    if (const auto& foul = play.foul; foul.card && play.isFoulAtHome() == _dom) {
        const Value offender = idAt(foul.yards < 0, foul.slot);
        int& cards = _cards[toInt(offender.number())];
        // The card's enum value is its weight: two yellows make 2, a yellow and a red 3. Both
        // reach Red, but just the former sets _secondCard.
        cards += foul.card;
        if (cards >= Foul::Red)
            leave(play, offender);
        if (cards >= Foul::Red && foul.card == Foul::Yellow)
            _secondCard = { play.number, offender };
    }
    if (play.number == _injuryPlay) {
        // Tired and frail players are injured more often.
        const Value playerId = idAt(play.dom == _dom, _injurySlot);
        double risk = 1;
        for (const Value& player : at(play.number).players().items())
            if (player["playerId"] == playerId)
                risk = player["risk"].number(1);
        // With a risk of 1.5 the limit is 0.18, so a luck of 0.15 means an injury; with a risk of
        // 1 it doesn't.
        if (_luck < INJURY_CHANCE * risk)
            _injury = { play.number, playerId };
    }
    // Also serves a known injury from the other constructor. Plays count from 1, so 0 matches
    // none.
    if (play.number == _injury.play)
        leave(play, _injury.playerId);
}

void Rotation::leave(const Play& play, const Value& playerId)
{
    // Starts from the next play's lineup, so that a sending-off and an injury in the same play
    // both remain.
    Lineup next = at(play.number + 1);
    next.replace(playerId);
    _lineups.insert_or_assign(play.number + 1, std::move(next));
}

}
