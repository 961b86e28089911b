/*
 * Connects the calls about strategies and their groups to the playbook of the office's club. Each
 * handler builds a short-lived Playbook through own and passes its arguments on, so nothing is
 * kept here between calls. In the table at the end, the parameters of an entry stand in the order
 * of its handler's arguments, after the office.
 */
#include "server/office/Office.h"
#include "server/office/Playbook.h"

namespace server {

// Dereferences the office's club, so there must be one by the time a handler runs.
static Playbook own(Office& office) { return { office, *office.club }; }

static Value load(Office& office) { return own(office).plans(); }

static Value save(Office& office, const Value& drawn) { return own(office).saveStrategy(drawn); }

static Value enable(Office& office, int strategyId, bool isEnabled)
{
    // The id in the answer is the one enableStrategy returns, not simply the argument.
    return { { "strategyId", own(office).enableStrategy(strategyId, isEnabled) } };
}

static void enableAll(Office& office, int groupId, bool isEnabled) { own(office).enableStrategies(groupId, isEnabled); }

static void erase(Office& office, int strategyId) { own(office).removeStrategy(strategyId); }

static Value saveGroup(Office& office, const Value& group) { return own(office).saveGroup(group); }

static void enableGroup(Office& office, int groupId, bool isEnabled) { own(office).enableGroup(groupId, isEnabled); }

static void eraseGroup(Office& office, int groupId) { own(office).removeGroup(groupId); }

std::vector<Call> strategyCalls()
{
    return {
        Office::call("GET", "/strategy", load, SELECTED_TEAM),
        Office::call("POST", "/strategy", save, record("strategy"), SELECTED_TEAM),
        Office::call("DELETE", "/strategy", erase, id("strategyId"), SELECTED_TEAM),
        Office::call("POST", "/strategy/enable", enable, id("strategyId"), flag("enabled"), SELECTED_TEAM),
        Office::call("POST", "/strategy/enable/all", enableAll, id("groupId"), flag("enabled"), SELECTED_TEAM),
        Office::call("POST", "/strategy/group", saveGroup, record("group"), SELECTED_TEAM),
        Office::call("DELETE", "/strategy/group", eraseGroup, id("groupId"), SELECTED_TEAM),
        Office::call("POST", "/strategy/group/enable", enableGroup, id("groupId"), flag("enabled"), SELECTED_TEAM),
    };
}

}
