/*
 * Manages formations, plays and their opponents. init() turns the configuration into base
 * formations, lists of posts and the standard plays. Plays that are loaded, copied or newly
 * created then pass through setupOpponents(), which gives them the places of the opposing side.
 * During a match, getNextStrategies() picks the plays that can be called and puts the groups that
 * suit the situation best first.
 */
#include "edition/USCStrategy.h"

#include "core/Lang.h"
#include "game/CMain.h"
#include "game/field/Field.h"
#include "game/field/FieldTeam.h"
#include "runtime/Sort.h"
#include "runtime/text/Order.h"

#include <cmath>
#include <tuple>

namespace edition {

static constexpr ConfigValue PLAYS { "usRealStrategies" };

// The first letter of a type tells its side: A is the attack, while D for the defence and S for
// the special teams count as not offensive.
static bool isOffensive(std::string_view type) { return type.starts_with('A'); }

void USCStrategy::init()
{
    // Both tables are emptied first, so that another call doesn't add every formation twice.
    positions.clear();
    postsPerBaseStrategy.clear();
    for (const auto& [type, places] : C::FORMATIONS().entries()) {
        const auto formation = make<Strategy>();
        formation->type = type;
        auto& posts = postsPerBaseStrategy[type];
        for (const Value& place : places.items()) {
            formation->me.push_back(make<StrategyPlayer>(place["x"].toNumber(), place["y"].toNumber()));
            posts.push_back(place["post"].toText());
        }
        positions.push_back(formation);
    }
    // Sorting can't upset the posts, since they are found by type and not by index.
    sort(positions);
    // A tight end may also play in the running formation, though none of its places is his. Everybody may play in the
    // special teams.
    postsPerBaseStrategy["A3"].push_back("TE");
    // Replaces the posts read from the configuration. US::init() must have set the list by now.
    postsPerBaseStrategy["S1"] = C::AUCTIONS_POSTS;

    // The map puts the plays in order of their type, A1 before D1, whatever order the
    // configuration has.
    std::map<std::string, Value> plays;
    for (const auto& [type, ways] : PLAYS().entries())
        plays[type] = { { "type", type }, { "name", cmain.lang.t("strategy.type." + type) }, { "enabled", true },
            { "editable", true }, { "offensive", isOffensive(type) }, { "me", ways } };
    Value standard = Value::list();
    for (const auto& [type, play] : plays)
        standard.push(play);
    cmain.config.at("defaultStrategy").set("strategies", standard);
}

Promise<CStrategy::Groups> USCStrategy::loadStrategies()
{
    const Groups loaded = co_await CStrategy::loadStrategies();
    for (const auto& group : loaded)
        for (const auto& play : group->strategies)
            setupOpponents(*play);
    co_return loaded;
}

Ref<StrategyGroup> USCStrategy::createStrategyGroup() const
{
    const auto group = CStrategy::createStrategyGroup();
    for (const auto& play : group->strategies)
        setupOpponents(*play);
    sort(group->strategies);
    return group;
}

Ref<Strategy> USCStrategy::createCopy(const Ref<Strategy>& strategy) const
{
    const auto copy = CStrategy::createCopy(strategy);
    setupOpponents(*copy);
    return copy;
}

Ref<Strategy> USCStrategy::createUSStrategy(const Ref<StrategyGroup>& group, const std::string& type) const
{
    const auto play = createStrategy(group);
    // The type must be set before setupOpponents() runs, because the opposing type is derived from
    // it.
    play->type = type;
    play->offensive = isOffensive(type);
    play->name = cmain.lang.t("strategy.type." + type) + " " + group->title();
    JSONUtils::fromJSONArray(play->me, PLAYS()[type]);
    setupOpponents(*play);
    return play;
}

// Changes the first letter and keeps the rest: A1 becomes D1, and D1 becomes A1. An empty type is
// returned as it is, since it has no first letter to change.
std::string USCStrategy::getOpponentStrategy(std::string type)
{
    if (!type.empty())
        type.front() = isOffensive(type) ? 'D' : 'A';
    return type;
}

void USCStrategy::setupOpponents(Strategy& strategy) const
{
    const Value& ways = PLAYS()[getOpponentStrategy(strategy.type)];
    // If the configuration has no places for the opposing type, the opponents stay as they were.
    if (ways.isList())
        JSONUtils::fromJSONArray(strategy.opponent, ways);
}

// Team 0 plays the given type, team 1 its counterpart. Both teams must exist already, or at()
// throws.
void USCStrategy::setupField(Field& field, const Strategy& play)
{
    field.teams.at(0)->setPosts(play.type);
    field.teams.at(1)->setPosts(getOpponentStrategy(play.type));
}

// Multiplies five factors, one for each wish of the group. A wish that is met gives 1, a missing
// one 0.7 and a missed one 0.5, so a group without wishes ranks between a fitting and an unfitting
// one. Distances are graded instead: an objective of 10 wanted and 4 given makes 1 - 6 / 20 = 0.7.
// In a tie `winning` is -1, so a group meant for a lead or a deficit gets 0.5.
double USCStrategy::nextStrategyScore(const StrategyGroup& group, const Situation& situation)
{
    constexpr double ANY = 0.7, OTHER = 0.5, FAR = 20;
    const auto wanted = [&](const char* name) { return group.data[name].number(-1); };
    const auto exact = [&](const char* name, int now) {
        const double value = wanted(name);
        return value == -1 ? ANY : value == now ? 1 : OTHER;
    };
    const auto near = [&](const char* name, double now, double range) {
        const double value = wanted(name);
        return value == -1 ? ANY : 1 - std::abs(value - now) / range;
    };
    return near("touchdownDistance", situation.touchdownDistance, C::FIELD_WIDTH())
        * (isSet(situation.objectiveDistance) ? near("objectiveDistance", situation.objectiveDistance, FAR) : ANY)
        * exact("phase", situation.phase) * exact("quarter", situation.quarter) * exact("winning", situation.winning);
}

// Builds new groups with only the enabled plays of the attack and leaves out those that end up
// empty. The manager's own groups stay unchanged.
CStrategy::Groups USCStrategy::getNextStrategies(const Situation& situation) const
{
    Groups next;
    for (const auto& group : groups) {
        const auto entry = make<StrategyGroup>();
        entry->groupId = group->groupId;
        entry->name = group->name;
        entry->data = group->data;
        // Copied directly, because adding the plays would move them to the new group.
        std::ranges::copy_if(group->strategies, std::back_inserter(entry->strategies),
            [](const auto& play) { return play->offensive && play->enabled; });
        if (!entry->strategies.empty())
            next.push_back(entry);
    }
    const auto score = [&](const StrategyGroup& group) { return nextStrategyScore(group, situation); };
    sortStable(next, [&](const auto& a, const auto& b) {
        // The scores are swapped between the two tuples, so the highest comes first. Equal scores
        // are ordered by name, and equal names by group id.
        return std::tuple(score(*b), compareTexts(a->name, b->name), a->groupId) < std::tuple(score(*a), 0, b->groupId);
    });
    return next;
}

}
