/*
 * Holds the data of a cup and derives from it the list of all matches and the knockout rounds.
 * init() has to run after each load, because getNextMatch() relies on the sorted matches.
 */
#include "game/cup/HCup.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "runtime/Sort.h"

#include <algorithm>
#include <ranges>

namespace game {

// More rounds than any cup has. Each doubles the room that the first one needs.
constexpr std::size_t MOST_ROUNDS = 16;

const Fields& HCup::fields() const
{
    static const Fields fields {
        { "leagues", &HCup::leagues },
        { "cup", &HCup::cup },
        { "membersNb", &HCup::membersNb },
        { "membersMax", &HCup::membersMax },
        { "level", &HCup::level },
        { "maxLevel", &HCup::maxLevel },
        { "endTime", &HCup::endTime },
        { "rewards", &HCup::rewards },
        { "canLeave", &HCup::canLeave },
    };
    return fields;
}

void HCup::init()
{
    matches.clear();
    for (const auto& league : leagues)
        matches.insert(matches.end(), league->matchs.begin(), league->matchs.end());
    matches.insert(matches.end(), cup.begin(), cup.end());
    // Matches that start at the same time keep their order, with those of the groups before the
    // knockout.
    sortStable(matches, [](const auto& one, const auto& other) { return one->startTime < other->startTime; });

    steps.clear();
    int last = int(leagues.size()) * 2;
    for (const auto& match : cup) {
        // The first match always opens a round, even if its step equals the starting value of
        // last.
        if (steps.empty() || match->step != last)
            steps.emplace_back();
        last = match->step;
        steps.back().push_back(match);
    }
    // Adds the rounds still to come, as steps halve down to 1 for the final. With 4 groups and no
    // knockout match, last is 8, so rounds for 4, 2 and 1 are added, and the loop below fills them
    // with that many nulls.
    for (int later = last / 2; later; later /= 2)
        steps.emplace_back();
    steps.resize(std::min(steps.size(), MOST_ROUNDS));
    std::size_t size = 1;
    for (auto& round : steps | std::views::reverse) {
        round.resize(std::max(round.size(), size));
        size *= 2;
    }
}

Ref<Match> HCup::getNextMatch() const
{
    const auto next = std::ranges::find_if(matches, [](const auto& match) { return !match->finished(); });
    return next == matches.end() ? nullptr : *next;
}

// The club's last knockout match decides: it has to be over, and either the final or lost. A club
// without a knockout match is out after the groups.
bool HCup::finished() const
{
    if (cup.empty())
        return false;
    for (const auto& match : cup | std::views::reverse)
        if (match->own())
            return match->finished() && (match->step == 1 || match->lost());
    return true;
}

double HCup::remainingTime() const { return endTime - TimeUtils::now(); }
// 2.4 days left give 3, and 2.6 give 4.
int HCup::remainingDays() const { return toInt(nearest(remainingTime() / C::DAY)) + 1; }

}
