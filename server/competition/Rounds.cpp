/*
 * Keeps a knock-out going on the caller's list of match ids: its length dates the next round, and
 * the last round's winners are paired for it.
 */
#include "server/competition/Rounds.h"

#include "server/office/Office.h"

#include <algorithm>

namespace server {

void Rounds::draw(const std::vector<int>& teams)
{
    Fixtures fixtures(_office);
    // Passed where a league gives the day: 4 for eight clubs, 1 for the final.
    const int pairs = int(teams.size() / 2);
    // With two rounds drawn, the third starts two days after the first.
    const double time = _startTime + double(_ids.size()) * Time::DAY;
    std::vector<int> round;
    for (std::size_t at = 0; at + 1 < teams.size(); at += 2)
        round.push_back(fixtures.arrange(_type, pairs, time, teams[at], teams[at + 1])->matchId);
    _ids.push_back(round);
}

bool Rounds::advance()
{
    const auto before = _ids.size();
    const auto hasBegun = [this] { return _startTime + double(_ids.size() - 1) * Time::DAY <= _office.now; };
    // Testing `before` first keeps back() off an empty list. A round of one match is the final, so
    // nothing follows it.
    while (before && _ids.back().size() > 1 && hasBegun()) {
        std::vector<int> winners;
        for (const auto& match : matches(_ids.size() - 1)) {
            // The winners gathered so far are dropped, and a later call collects them again.
            if (!match->played)
                return _ids.size() > before;
            winners.push_back(match->winner());
        }
        draw(winners);
    }
    return _ids.size() > before;
}

std::vector<Ref<Fixture>> Rounds::matches(std::size_t round) const { return Fixtures(_office).current(_ids[round]); }

Ref<Fixture> Rounds::matchOf(int teamId, std::size_t round) const
{
    const auto all = matches(round);
    const auto own = std::ranges::find_if(
        all, [teamId](const auto& match) { return match->dom == teamId || match->ext == teamId; });
    return own == all.end() ? nullptr : *own;
}

}
