/*
 * Keeps the game plans and plays of one club valid while they are edited, and hands out the
 * enabled plays for matches. The constructor gives a club without plans the standard ones. A drawn
 * play goes through read(), which builds a new play from checked values instead of taking over the
 * drawn one, and then through save(), which puts it in its place in the list and settles its id.
 * Changes go directly into the plans of the club that was passed in; writing that club to the
 * store is left to the caller.
 */
#include "server/office/Playbook.h"

#include "core/Lang.h"
#include "runtime/Text.h"
#include "server/club/Names.h"
#include "server/field/Game.h"
#include "server/host/Incoming.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

// A club can have this many plays, and as many game plans.
constexpr std::size_t MOST_KEPT = 200;
constexpr double LENGTH = 100, WIDTH = 2 * MIDDLE;
// A pass may end this many yards outside the field.
constexpr double MARGIN = 4;
// Higher than all ids from older servers, which gave the id of a removed play to the next one.
constexpr int FIRST_ID = 1'000'000;
constexpr auto NO_PLAN = "strategy.groupNotFound";

// Both overloads return a reference, so that save() can treat plays and plans alike and write a
// new id into the item.
static int& idOf(Strategy& strategy) { return strategy.strategyId; }
static int& idOf(GamePlan& plan) { return plan.groupId; }

// The first letter decides: "A2" is an attack, and "D1" or an empty type is not.
static bool attacks(std::string_view type) { return type.starts_with('A'); }

Playbook::Playbook(const Office& office, Club& club)
    : _office(office)
    , _rules(office.rules)
    , _texts(office.texts())
    , _plans(*club.plans)
{
    // A club that has any plan is left alone. Without one, remaining plays would belong to no
    // plan, so they are cleared below.
    if (!_plans.groups.empty())
        return;
    const auto plan = core::JSONUtils::fromJSON(make<GamePlan>(), _rules["defaultStrategy"]);
    plan->groupId = 1;
    plan->name = "default";
    _plans.groups = { plan };
    _plans.strategies.clear();
    for (const auto& [type, ways] : _rules["usRealStrategies"].entries()) {
        const auto& strategy = _plans.strategies.emplace_back(make<Strategy>());
        // The size already counts this play, so the first one gets -1 and the third one -3. 0 is
        // never given, since it marks a new item in save().
        strategy->strategyId = -int(_plans.strategies.size());
        strategy->groupId = plan->groupId;
        strategy->type = type;
        strategy->enabled = strategy->editable = true;
        strategy->offensive = attacks(type);
        strategy->ways = ways;
    }
}

static std::string typeName(const core::Lang& texts, const std::string& type)
{
    return texts.st(type, "strategy.type." + type);
}

Value Playbook::describe(const Strategy& strategy) const
{
    Value json = strategy.toJSON();
    // The name is only added to the reply. The stored one stays empty, so that it can follow the
    // manager's language.
    if (strategy.name.empty())
        json.set("name", typeName(_texts, strategy.type));
    return json;
}

Value Playbook::plans() const
{
    return { { "groups", core::JSONUtils::toJSON(_plans.groups) },
        { "strategies", listOf(_plans.strategies, [&](const auto& play) { return describe(*play); }) } };
}

// Returns a reference to the element in the list itself, through which save() replaces the item.
// It must not be used after the list has grown or shrunk.
static auto& find(auto& items, int id, const char* refusal = "strategy.notFound")
{
    const auto found = std::ranges::find(items, id, [](const auto& item) { return idOf(*item); });
    if (found == items.end())
        throw Refusal(refusal);
    return *found;
}

// Replaces an item, or adds one whose id is 0. Standard and new items get an id that none had before, since the manager
// may still be asked about a removed item on another device.
template <class T> static void save(const Office& office, std::vector<Ref<T>>& items, const Ref<T>& item)
{
    int& id = idOf(*item);
    // Only an item without an id makes the list longer, so changes to existing items are still
    // possible at the limit.
    if (!id && items.size() >= MOST_KEPT)
        throw Refusal("strategy.tooMany");
    auto& place = id ? find(items, id) : items.emplace_back(item);
    // A standard play is found by its negative id first, and loses that id only now. If the
    // counter returns 7, the new id is 1,000,007. Plays and plans share the counter. As `id`
    // refers to the item, callers find the new id there.
    if (id <= 0)
        id = FIRST_ID + office.count("plans");
    item->editable = true;
    place = item;
}

Value Playbook::strategy(int strategyId) const { return find(_plans.strategies, strategyId)->toJSON(); }

// An attack keeps the starting places of its type. A defence must stay behind the line.
Value Playbook::checked(const Value& way, const Value& known, bool attacks) const
{
    // Limits a number to the range. A key that is missing or holds no number is left out of the
    // result.
    const auto within = [&](Value& to, const Value& from, const char* key, double least, double most) {
        if (from[key].isNumber())
            to.set(key, std::clamp(from[key].number(), least, most));
    };
    Value kept = attacks ? Value::record({ { "x0", known["x0"] }, { "y0", known["y0"] } }) : Value::record();
    if (!attacks) {
        within(kept, way, "x0", LINE, LENGTH);
        within(kept, way, "y0", 0, WIDTH);
        return kept;
    }
    // A target outside the field moves to its edge: an xf of 110 becomes 100, and one of -5
    // becomes 0.
    for (const auto& [x, y] : { std::pair("xf", "yf"), std::pair("xf2", "yf2") }) {
        within(kept, way, x, 0, LENGTH);
        within(kept, way, y, 0, WIDTH);
    }
    if (!way["ball"].isRecord())
        return kept;
    // The ball starts where the player stands in the standard play, whatever was drawn. Its end
    // may lie in the margin, so an xf of 110 becomes 104 here.
    Value ball { { "type", slice16(way["ball"]["type"].text(), 0, LONGEST_NAME) }, { "x0", known["x0"] },
        { "y0", known["y0"] } };
    within(ball, way["ball"], "xf", -MARGIN, LENGTH + MARGIN);
    within(ball, way["ball"], "yf", -MARGIN, WIDTH + MARGIN);
    kept.set("ball", ball);
    return kept;
}

Ref<Strategy> Playbook::read(const Value& drawn) const
{
    const std::string type(drawn["type"].text());
    const Value& known = _rules["usRealStrategies"][type];
    // The loop below pairs drawn and standard ways by position, so their numbers must agree. A
    // type that the rules don't know has no list and is refused too.
    if (!known.isList() || drawn["me"].size() != known.size())
        throw Refusal("request.invalidData");
    const auto strategy = make<Strategy>();
    strategy->strategyId = whole(drawn["strategyId"]);
    strategy->groupId = whole(drawn["groupId"]);
    // describe() sends the type's name for a play without one, and it may come back unchanged.
    // Storing it would tie the play to one language.
    if (const auto name = readable(slice16(drawn["name"].text(), 0, LONGEST_NAME)); name != typeName(_texts, type))
        strategy->name = name;
    strategy->type = type;
    strategy->enabled = drawn["enabled"].flag();
    strategy->offensive = attacks(type);
    for (std::size_t place = 0; place < known.size(); ++place)
        strategy->ways.push(checked(drawn["me"][place], known[place], strategy->offensive));
    return strategy;
}

Value Playbook::checked(const Value& drawn) const { return read(drawn)->toJSON(); }

Value Playbook::saveStrategy(const Value& drawn)
{
    // Only checks that the plan exists. plansFor() would never return a play whose plan is
    // missing.
    find(_plans.groups, whole(drawn["groupId"]), NO_PLAN);
    const auto strategy = read(drawn);
    save(_office, _plans.strategies, strategy);
    return describe(*strategy);
}

int Playbook::enableStrategy(int strategyId, bool enabled)
{
    const auto strategy = find(_plans.strategies, strategyId);
    strategy->enabled = enabled;
    // The play returns to its own place, but a standard one gets a new id on the way, so the
    // caller has to go on with the returned id.
    save(_office, _plans.strategies, strategy);
    return strategy->strategyId;
}

void Playbook::enableStrategies(int groupId, bool enabled)
{
    for (const auto& strategy : _plans.strategies)
        if (strategy->groupId == groupId)
            strategy->enabled = enabled;
}

void Playbook::removeStrategy(int strategyId)
{
    // An unknown id removes nothing and is no error.
    std::erase_if(_plans.strategies, [&](const auto& each) { return each->strategyId == strategyId; });
}

double Playbook::checked(std::string_view setting, double value) const
{
    const Value& range = _rules["strategyDataRanges"][setting];
    // A setting with a list of values falls back to the standard value if the given one isn't
    // listed. Other settings are limited to their range, which is 0 to 1 where the rules give no
    // bounds.
    if (range["values"].isList()) {
        const auto values = range["values"].items();
        return std::ranges::find(values, Value(value)) == values.end()
            ? _rules["defaultStrategy"]["data"][setting].number(0)
            : value;
    }
    return std::clamp(value, range["min"].number(0), range["max"].number(1));
}

Value Playbook::saveGroup(const Value& set)
{
    const auto plan = make<GamePlan>();
    plan->groupId = whole(set["groupId"]);
    plan->name = readable(slice16(set["name"].text(), 0, LONGEST_NAME));
    // Stays null for a new plan, whose id is 0. An unknown id throws.
    const auto known = plan->groupId ? find(_plans.groups, plan->groupId, NO_PLAN) : Ref<GamePlan>();
    const Value& former = set["former"];
    // The rules determine which settings are kept, so that others in the call are ignored.
    for (const auto& [setting, standard] : _rules["defaultStrategy"]["data"].entries()) {
        const Value& wanted = set["data"][setting];
        // What the manager leaves as it was may have changed on another device of his.
        const bool stays = known && known->settings.has(setting) && former.has(setting) && wanted == former[setting];
        // If the manager was shown 0.5, another device then saved 0.8, and this call still has
        // 0.5, the 0.8 stays.
        plan->settings.set(
            setting, stays ? known->settings[setting] : checked(setting, wanted.number(standard.number(0))));
    }
    plan->enabled = known && known->enabled; // a new plan is disabled
    save(_office, _plans.groups, plan);
    return plan->toJSON();
}

void Playbook::enableGroup(int groupId, bool enabled)
{
    // Without this check, an unknown id would disable all plans in the loop below.
    find(_plans.groups, groupId, NO_PLAN);
    for (const auto& plan : _plans.groups)
        plan->enabled = enabled && plan->groupId == groupId;
}

void Playbook::removeGroup(int groupId)
{
    const auto belongs = [&](const auto& each) { return each->groupId == groupId; };
    std::erase_if(_plans.groups, belongs);
    if (_plans.groups.empty())
        throw Refusal("strategy.lastGroup");
    std::erase_if(_plans.strategies, belongs);
}

Value Playbook::plansFor(int matchType) const
{
    Value plans = Value::list();
    for (const auto& plan : _plans.groups) {
        // A plan without this setting counts as -1, which fits every type of match.
        const double wanted = plan->settings["match"].number(-1);
        if (wanted != -1 && wanted != matchType)
            continue;
        Value attackers = Value::list(), defenders = Value::list();
        for (const auto& strategy : _plans.strategies)
            if (strategy->enabled && strategy->groupId == plan->groupId)
                (strategy->offensive ? attackers : defenders).push(strategy->toJSON());
        plans.push({ { "data", plan->settings }, { "attacks", attackers }, { "defences", defenders } });
    }
    return plans;
}

}
