/*
 * Measures what the manager's club has achieved against rising goals and pays gems for them. The
 * values come from the club itself or from its counters, while claimedFeats holds how many steps
 * of each kind are already paid. Both the list and claim() rest on the same description of a kind,
 * so what is shown as reached is what can be claimed.
 */
#include "server/Feats.h"

#include "server/Office.h"

#include <algorithm>

namespace server {

constexpr int STEPS = 3;
constexpr int GEMS[STEPS] { 5, 10, 25 };

// The type is also the key in feats and claimedFeats, so changing it loses the progress made under
// the old one.
struct Feats::Kind {
    const char* type;
    double goals[STEPS];
    // What the club is; else it is counted as it happens, in Club::feats.
    double (*value)(const Club& club) = nullptr;
};

const Feats::Kind Feats::KINDS[] {
    { "stadium", { 3, 10, 25 }, [](const Club& club) { return double(club.stadiumLevel()); } },
    { "positions", { 8, 20, 50 }, [](const Club& club) { return double(club.buildings.size()); } },
    { "league", { 3, 8, 15 }, [](const Club& club) { return double(club.level); } },
    { "trainings", { 5, 50, 500 } },
    { "heals", { 10, 100, 1000 } },
    { "recruits", { 1, 10, 50 } },
    { "productions", { 100'000, 5'000'000, 100'000'000 } },
    { "wins", { 5, 50, 500 } },
    { "goals", { 20, 200, 2000 } },
    { "tournament", { 1, 5, 20 } },
};

double Feats::valueOf(const Kind& kind) const
{
    return kind.value ? kind.value(*_office.club) : _office.club->feats[kind.type].number(0);
}

Value Feats::describe(const Kind& kind) const
{
    // The number of claimed steps is the index of the next one. After the last claim the index
    // stays at 2, so that the last goal is still shown and the arrays aren't overrun.
    const int claimed = int(_office.club->claimedFeats[kind.type].number(0)), step = std::min(claimed, STEPS - 1);
    return { { "type", kind.type }, { "value", valueOf(kind) }, { "max", kind.goals[step] }, { "step", step + 1 },
        { "complete", claimed == STEPS }, { "premium", GEMS[step] } };
}

static bool isWaiting(const Value& feat)
{
    // Once all is claimed the value can still be above the last goal, so the flag has to be asked,
    // too.
    return !feat["complete"].flag() && feat["value"].number() >= feat["max"].number();
}

Value Feats::describe() const
{
    Value list = Value::list();
    for (const auto& kind : KINDS)
        list.push(describe(kind));
    return list;
}

int Feats::countWaiting() const
{
    // Counts kinds, not steps: one that has passed two unclaimed goals counts once.
    const Value list = describe();
    return int(std::ranges::count_if(list.items(), isWaiting));
}

Value Feats::claim(std::string_view type)
{
    const auto* const kind
        = std::ranges::find(KINDS, type, [](const Kind& each) { return std::string_view(each.type); });
    if (kind == std::end(KINDS) || !isWaiting(describe(*kind)))
        throw Refusal("achievements.notReached");
    // Below STEPS here, as a complete kind was refused above. With 60 wins and nothing claimed,
    // two calls bring 5 and 10 gems, and a third is refused.
    const int claimed = int(_office.club->claimedFeats[type].number(0));
    _office.earnGems(GEMS[claimed]);
    _office.club->claimedFeats.set(type, claimed + 1);
    return describe(*kind);
}

}
