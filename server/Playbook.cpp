/*
 * Keeps a club's game plans and plays, checks what a manager draws or sets against the rules, and
 * selects the plans for a match. Everything works directly on the club's own record, so a change
 * here is a change to the club. What is sent passes through one of the checked() methods, which
 * rebuild it from known fields, and then through keep(), which decides on its id and its place.
 * Plays point to their plan by "groupId", and the methods hold the two lists together.
 */
#include "server/Playbook.h"

#include "core/Lang.h"
#include "runtime/Text.h"
#include "server/Incoming.h"
#include "server/Names.h"
#include "server/Office.h"

#include <algorithm>

namespace server {

// Plays, and plans for them.
constexpr std::size_t MOST_KEPT = 200;
constexpr double LENGTH = 100, WIDTH = 53, LINE = 50;
// A pass may leave the field by so much.
constexpr double MARGIN = 4;

static const char* idOf(std::string_view list) { return list == "groups" ? "groupId" : "strategyId"; }

// The first letter of the type alone decides this, not the stored "offensive" flag.
static bool attacks(const Value& strategy) { return strategy["type"].text().starts_with('A'); }

Playbook::Playbook(const Office& office, Club& club)
    : _rules(office.rules)
    , _texts(office.texts())
    , _plans(club.plans)
{
    // The standard plans are filled in only while the club has no group, so its own ones are not
    // overwritten.
    if (_plans["groups"].size())
        return;
    Value plan = _rules["defaultStrategy"];
    plan.set("groupId", 1);
    plan.set("name", "default");
    Value strategies = Value::list();
    // The size of the list grows with each push, which numbers the plays -1, -2, -3. An id below
    // zero tells keep() that the play is still a standard one.
    for (const auto& [type, ways] : _rules["usRealStrategies"].entries())
        strategies.push(
            { { "strategyId", -1 - int(strategies.size()) }, { "groupId", 1 }, { "name", "" }, { "type", type },
                { "enabled", true }, { "editable", true }, { "offensive", type.starts_with('A') }, { "me", ways } });
    _plans = { { "groups", Value::list({ plan }) }, { "strategies", strategies } };
}

static std::string typeName(const core::Lang& texts, const Value& strategy)
{
    const std::string type(strategy["type"].text());
    return texts.st(type, "strategy.type." + type);
}

Value Playbook::named(Value strategy) const
{
    // Only this copy gets the name. The stored one stays empty, so that it follows the manager's
    // language.
    if (strategy["name"].text().empty())
        strategy.set("name", typeName(_texts, strategy));
    return strategy;
}

Value Playbook::plans() const
{
    return { { "groups", _plans["groups"] },
        { "strategies", listOf(_plans["strategies"].items(), [&](const Value& play) { return named(play); }) } };
}

Value& Playbook::find(const char* list, const Value& id)
{
    // The result refers to the stored item itself, which lets keep() overwrite it in place.
    Value& items = _plans.at(list);
    for (std::size_t place = 0; place < items.size(); ++place)
        if (whole(items[place][idOf(list)]) == whole(id))
            return items.at(place);
    throw Refusal("strategy.notFound");
}

// In the place of the former one; what is not the club's own yet gets an id.
Value Playbook::keep(const char* list, Value item)
{
    // With the ids -1, -2 and 5 in the list, an item sent as -2 becomes 6 and takes the place of
    // -2, one sent as 0 becomes 6 and goes to the end, and one sent as 5 stays 5.
    const int id = whole(item[idOf(list)]);
    item.set("editable", true);
    if (id <= 0) {
        int last = 0;
        for (const Value& each : _plans[list].items())
            last = std::max(last, whole(each[idOf(list)]));
        item.set(idOf(list), last + 1);
    }
    // This is still the id that was sent, even if the item has a new one by now, so the former
    // item is found.
    if (id)
        return find(list, id) = item;
    // The limit holds for additions only; a full list can still be edited.
    if (_plans[list].size() >= MOST_KEPT)
        throw Refusal("strategy.tooMany");
    _plans.at(list).push(item);
    return item;
}

static void removeItem(Value& items, const char* key, const Value& id)
{
    // An id that is not in the list leaves it as it was, without a refusal.
    Value kept = Value::list();
    for (const Value& item : items.items())
        if (whole(item[key]) != whole(id))
            kept.push(item);
    items = kept;
}

Value Playbook::strategy(const Value& strategyId) { return find("strategies", strategyId); }

// An attack starts where its type says, and a defence stands behind the line.
Value Playbook::checked(const Value& way, const Value& known, bool attacks) const
{
    // Copies a coordinate into its range, so an x of 120 becomes 100. One that is no number is
    // left out.
    const auto within = [&](Value& to, const Value& from, const char* key, double least, double most) {
        if (from[key].isNumber())
            to.set(key, std::clamp(from[key].number(), least, most));
    };
    // An attacker's start is taken from the rules, whatever was sent.
    Value kept = attacks ? Value::record({ { "x0", known["x0"] }, { "y0", known["y0"] } }) : Value::record();
    if (!attacks) {
        within(kept, way, "x0", LINE, LENGTH);
        within(kept, way, "y0", 0, WIDTH);
        return kept;
    }
    for (const auto& [x, y] : { std::pair("xf", "yf"), std::pair("xf2", "yf2") }) {
        within(kept, way, x, 0, LENGTH);
        within(kept, way, y, 0, WIDTH);
    }
    if (!way["ball"].isRecord())
        return kept;
    Value ball { { "type", slice16(way["ball"]["type"].text(), 0, LONGEST_NAME) }, { "x0", known["x0"] },
        { "y0", known["y0"] } };
    // With the margin, the ball may end at an x from -4 to 104 and a y from -4 to 57.
    within(ball, way["ball"], "xf", -MARGIN, LENGTH + MARGIN);
    within(ball, way["ball"], "yf", -MARGIN, WIDTH + MARGIN);
    kept.set("ball", ball);
    return kept;
}

Value Playbook::checked(const Value& drawn) const
{
    // Ways are matched with the known ones by their place, so their number must be the same.
    const std::string type(drawn["type"].text());
    const Value& known = _rules["usRealStrategies"][type];
    if (!known.isList() || drawn["me"].size() != known.size())
        throw Refusal("request.invalidData");
    Value ways = Value::list();
    for (std::size_t place = 0; place < known.size(); ++place)
        ways.push(checked(drawn["me"][place], known[place], attacks(drawn)));
    // A name equal to that of the type is stored as empty, since named() adds it again when the
    // play is shown.
    const auto name = readable(slice16(drawn["name"].text(), 0, LONGEST_NAME));
    return { { "strategyId", whole(drawn["strategyId"]) }, { "groupId", whole(drawn["groupId"]) },
        { "name", name == typeName(_texts, drawn) ? "" : name }, { "type", type },
        { "enabled", drawn["enabled"].flag() }, { "offensive", attacks(drawn) }, { "me", ways } };
}

Value Playbook::saveStrategy(const Value& drawn)
{
    // Called for its refusal: a play can't be saved into a plan that doesn't exist.
    find("groups", drawn["groupId"]);
    return named(keep("strategies", checked(drawn)));
}

Value Playbook::enableStrategy(const Value& strategyId, bool enabled)
{
    // Since this goes through keep(), a standard play gets an id of its own here. The returned
    // play has the id that is valid from now on.
    Value strategy = find("strategies", strategyId);
    strategy.set("enabled", enabled);
    return keep("strategies", strategy);
}

void Playbook::enableStrategies(const Value& groupId, bool enabled)
{
    // The flags are set in place, so standard plays keep their negative ids.
    Value& strategies = _plans.at("strategies");
    for (std::size_t place = 0; place < strategies.size(); ++place)
        if (whole(strategies[place]["groupId"]) == whole(groupId))
            strategies.at(place).set("enabled", enabled);
}

void Playbook::removeStrategy(const Value& strategyId)
{
    removeItem(_plans.at("strategies"), "strategyId", strategyId);
}

double Playbook::checked(std::string_view setting, double value) const
{
    // A setting has either a list of values, where a foreign one is replaced by the standard, or a
    // range, which is 0 to 1 where the rules give no limits.
    const Value& range = _rules["strategyDataRanges"][setting];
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
    // The standard decides which settings exist: others that were sent are dropped, and missing
    // ones get the standard value.
    Value data = Value::record();
    for (const auto& [setting, standard] : _rules["defaultStrategy"]["data"].entries())
        data.set(setting, checked(setting, set["data"][setting].number(standard.number(0))));
    // A new one waits until it is chosen.
    const int groupId = whole(set["groupId"]);
    return keep("groups",
        { { "groupId", groupId }, { "name", readable(slice16(set["name"].text(), 0, LONGEST_NAME)) }, { "data", data },
            { "enabled", groupId && find("groups", groupId)["enabled"].flag() } });
}

void Playbook::enableGroup(const Value& groupId, bool enabled)
{
    find("groups", groupId);
    // The flag of every plan is written again, so enabling one disables the one before.
    Value& groups = _plans.at("groups");
    for (std::size_t place = 0; place < groups.size(); ++place)
        groups.at(place).set("enabled", enabled && whole(groups[place]["groupId"]) == whole(groupId));
}

void Playbook::removeGroup(const Value& groupId)
{
    if (_plans["groups"].size() <= 1)
        throw Refusal("strategy.lastGroup");
    removeItem(_plans.at("groups"), "groupId", groupId);
    // The plays go with their plan, so that none is left pointing to a removed one.
    removeItem(_plans.at("strategies"), "groupId", groupId);
}

Value Playbook::plansFor(int matchType) const
{
    Value plans = Value::list();
    for (const Value& group : _plans["groups"].items()) {
        // A plan with -1, or without a number, fits every match. For match type 3, plans with -1
        // or 3 are taken, and one with 2 is skipped.
        const double wanted = group["data"]["match"].number(-1);
        if (wanted != -1 && wanted != matchType)
            continue;
        Value attackers = Value::list(), defenders = Value::list();
        for (const Value& strategy : _plans["strategies"].items())
            if (strategy["enabled"].flag() && strategy["groupId"] == group["groupId"])
                (attacks(strategy) ? attackers : defenders).push(strategy);
        plans.push({ { "data", group["data"] }, { "attacks", attackers }, { "defences", defenders } });
    }
    return plans;
}

}
