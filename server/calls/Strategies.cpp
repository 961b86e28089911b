#include "server/Incoming.h"
#include "server/Office.h"
#include "server/Playbook.h"

namespace server {

static bool flag(const Value& field) { return field.text() == "true"; }

static Playbook own(Office& office) { return { office, *office.club }; }

static Value load(Office& office, const Value&) { return own(office).plans(); }

static Value save(Office& office, const Value& fields)
{
    return own(office).saveStrategy(readData(fields["strategy"]));
}

static Value enable(Office& office, const Value& fields)
{
    const Value kept = own(office).enableStrategy(fields["strategyId"], flag(fields["enabled"]));
    return { { "strategyId", kept["strategyId"] } };
}

static Value erase(Office& office, const Value& fields)
{
    own(office).removeStrategy(fields["strategyId"]);
    return Value::record();
}

static Value saveGroup(Office& office, const Value& fields) { return own(office).saveGroup(readData(fields["group"])); }

static Value enableGroup(Office& office, const Value& fields)
{
    own(office).enableGroup(fields["groupId"], flag(fields["enabled"]));
    return Value::record();
}

static Value eraseGroup(Office& office, const Value& fields)
{
    own(office).removeGroup(fields["groupId"]);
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
