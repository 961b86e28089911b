#include "runtime/Json.h"
#include "server/Office.h"

namespace server {

// What every club starts with: one plan with the plays that everybody knows.
static Value& plansOf(Office& office)
{
    Value& plans = office.club->plans;
    if (plans["groups"].size())
        return plans;
    Value group = office.rules["defaultStrategy"];
    group.set("groupId", office.count("groups"));
    group.set("name", "default");
    Value strategies = Value::list();
    for (const auto& [type, ways] : office.rules["usRealStrategies"].entries())
        strategies.push({ { "strategyId", office.count("strategies") }, { "name", type }, { "type", type },
            { "groupId", group["groupId"] }, { "enabled", true }, { "offensive", type.starts_with('A') },
            { "editable", true }, { "me", ways } });
    plans = { { "groups", Value::list({ group }) }, { "strategies", strategies } };
    return plans;
}

static Value& find(Value& items, const char* key, const Value& id)
{
    for (std::size_t place = 0; place < items.size(); ++place)
        if (whole(items[place][key]) == whole(id))
            return items.at(place);
    throw Refusal("strategy.notFound");
}

static void remove(Value& items, const char* key, const Value& id)
{
    Value kept = Value::list();
    for (const Value& item : items.items())
        if (whole(item[key]) != whole(id))
            kept.push(item);
    items = kept;
}

// In the place of the former one; what has no id yet gets one.
static Value store(Office& office, const char* list, const char* key, Value item)
{
    Value& items = plansOf(office).at(list);
    item.set("editable", true);
    if (whole(item[key]))
        return find(items, key, item[key]) = item;
    item.set(key, office.count(list));
    items.push(item);
    return item;
}

static Value load(Office& office, const Value&) { return plansOf(office); }

static Value save(Office& office, const Value& fields)
{
    const Value strategy = readJson(fields["strategy"].text());
    find(plansOf(office).at("groups"), "groupId", strategy["groupId"]);
    return store(office, "strategies", "strategyId", strategy);
}

static Value enable(Office& office, const Value& fields)
{
    Value& strategy = find(plansOf(office).at("strategies"), "strategyId", fields["strategyId"]);
    strategy.set("enabled", fields["enabled"].text() == "true");
    return { { "strategyId", strategy["strategyId"] } };
}

static Value erase(Office& office, const Value& fields)
{
    remove(plansOf(office).at("strategies"), "strategyId", fields["strategyId"]);
    return Value::record();
}

static Value saveGroup(Office& office, const Value& fields)
{
    Value group = readJson(fields["group"].text());
    // A new one waits until it is chosen.
    if (!whole(group["groupId"]))
        group.set("enabled", false);
    return store(office, "groups", "groupId", group);
}

static Value enableGroup(Office& office, const Value& fields)
{
    Value& groups = plansOf(office).at("groups");
    Value& chosen = find(groups, "groupId", fields["groupId"]);
    for (std::size_t place = 0; place < groups.size(); ++place)
        groups.at(place).set("enabled", false);
    chosen.set("enabled", fields["enabled"].text() == "true");
    return Value::record();
}

static Value eraseGroup(Office& office, const Value& fields)
{
    Value& plans = plansOf(office);
    if (plans["groups"].size() <= 1)
        throw Refusal("strategy.lastGroup");
    remove(plans.at("groups"), "groupId", fields["groupId"]);
    remove(plans.at("strategies"), "groupId", fields["groupId"]);
    return Value::record();
}

std::span<const Call> strategyCalls()
{
    static const Call CALLS[] {
        { "GET", "/strategy", Office::call(load) },
        { "POST", "/strategy", Office::call(save) },
        { "DELETE", "/strategy", Office::call(erase) },
        { "POST", "/strategy/enable", Office::call(enable) },
        { "POST", "/strategy/group", Office::call(saveGroup) },
        { "DELETE", "/strategy/group", Office::call(eraseGroup) },
        { "POST", "/strategy/group/enable", Office::call(enableGroup) },
    };
    return CALLS;
}

}
