/*
 * Works out how far a manager's club is in each achievement, and pays gems for steps reached. The
 * rules give the goals and rewards per step; the club stores how many steps were claimed.
 * describe() combines both with the current value, and countWaiting() and claim() judge by its
 * result, so they agree with what it reports.
 */
#include "server/office/Feats.h"

#include "runtime/Numbers.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

constexpr int STEPS = 3;

// Achievements that follow from the state of the club. All others are counted in Club::feats.
struct State {
    std::string_view type;
    double (*value)(const Club& club);
};
constexpr State STATES[] {
    { "stadium", [](const Club& club) { return double(club.stadiumLevel()); } },
    { "positions", [](const Club& club) { return double(club.buildings.size()); } },
    { "league", [](const Club& club) { return double(club.level); } },
};

// A type in STATES is read from the club itself, any other from its counters, with 0 when there is
// no number.
static double valueOf(const Club& club, std::string_view type)
{
    const auto* const state = std::ranges::find(STATES, type, &State::type);
    return state == std::end(STATES) ? club.feats[type].number(0) : state->value(club);
}

Value Feats::describe(const Value& kind) const
{
    const auto type = kind["type"].text();
    // After the last claim, claimed is 3 but step stays 2, so the last goal is still shown, with
    // complete set.
    const int claimed = toInt(_office.club->claimedFeats[type].number(0)), step = std::min(claimed, STEPS - 1);
    // The game reads a count of 32 bits, and some clubs collect more money than that in a year.
    const double value = std::min(valueOf(*_office.club, type), kind["max"][STEPS - 1].number());
    return { { "type", type }, { "value", value }, { "max", kind["max"][step] }, { "step", step + 1 },
        { "complete", claimed == STEPS }, { "premium", kind["premium"][step] } };
}

static bool isWaiting(const Value& feat)
{
    // A complete achievement can still meet its last goal, so the value alone isn't enough.
    return !feat["complete"].flag() && feat["value"].number() >= feat["max"].number();
}

Value Feats::describe() const
{
    return listOf(_office.rules["achievements"].items(), [&](const Value& kind) { return describe(kind); });
}

int Feats::countWaiting() const
{
    const Value list = describe();
    return int(std::ranges::count_if(list.items(), isWaiting));
}

Value Feats::claim(std::string_view type)
{
    const auto kinds = _office.rules["achievements"].items();
    const auto kind = std::ranges::find(kinds, type, [](const Value& each) { return each["type"].text(); });
    if (kind == kinds.end() || !isWaiting(describe(*kind)))
        throw Refusal("achievements.notReached");
    // With 1 claimed, premium[1] is paid and 2 is stored, so a call pays one step even when the
    // value has passed several.
    const int claimed = toInt(_office.club->claimedFeats[type].number(0));
    _office.earnGems(toInt((*kind)["premium"][claimed].number(0)));
    _office.club->claimedFeats.set(type, claimed + 1);
    return describe(*kind);
}

}
