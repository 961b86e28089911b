/*
 * Converts a play between the drawing on the field, the object and its JSON. fromField() takes
 * over the drawn players, and toShortJSON() writes what the server stores, without values that
 * have no use in the sport or for the side. clone() copies by way of that JSON, so a field left
 * out there isn't copied either, unless clone() handles it itself.
 */
#include "game/strategy/Strategy.h"

#include "core/ArrayUtils.h"
#include "core/Fields.h"
#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/strategy/StrategyGroup.h"

#include <tuple>

namespace game {

std::string Strategy::title() const
{
    // The plan may be gone, since the play doesn't keep it alive. A play "Sweep" of the plan
    // "Late" gives "(Late) Sweep", and without a plan just "Sweep".
    const Ref<StrategyGroup> plan = group.lock();
    return plan ? "(" + plan->title() + ") " + name : name;
}

std::string Strategy::typeName(const std::string& type)
{
    return G::lang().t("strategy.type." + (type.empty() ? "null" : type));
}

static std::vector<Ref<StrategyPlayer>> waysOf(const FieldTeam& team)
{
    return ArrayUtils::map(team.players, [](const auto& player) { return make<StrategyPlayer>(*player); });
}

void Strategy::fromField(const Field& field)
{
    // Team 0 of the field is the manager's, and team 1 the opponents.
    me = waysOf(*field.teams.at(0));
    opponent.clear();
    if (!isBase()) {
        opponent = waysOf(*field.teams.at(1));
        return;
    }
    // Only a formation gets here. It has no ball, and its list of opponents stays empty.
    for (const auto& way : me)
        way->ball = nullptr;
}

static void leaveOut(Value& ways, std::initializer_list<const char*> names)
{
    for (std::size_t place = 0; place < ways.size(); ++place)
        for (const auto* name : names)
            ways.at(place).remove(name);
}

Value Strategy::toShortJSON() const
{
    // The call must name Model: the play's own toJSON() calls this method and would never end.
    Value json = Model::toJSON();
    // An unsaved play has no id to send. A negative id stays, as it names a play that the server
    // has offered.
    if (!strategyId)
        json.remove("strategyId");
    if (type.empty())
        json.set("type", nullptr);
    Value& ways = json.at("me");
    for (std::size_t place = 0; place < me.size(); ++place)
        if (!me[place]->ball)
            ways.at(place).remove("ball");
    if (!C::SPORT.hasPlays) {
        leaveOut(ways, { "xf2", "yf2" });
        leaveOut(json.at("opponent"), { "xf", "yf", "xf2", "yf2", "ball" });
        return json;
    }
    // Defenders have a starting place, but no way.
    if (!offensive)
        leaveOut(ways, { "xf", "yf", "xf2", "yf2" });
    json.remove("opponent");
    return json;
}

Ref<Strategy> Strategy::clone(Ref<Strategy> target) const
{
    if (!target)
        target = make<Strategy>();
    // Noted before fromJSON() changes `target->me`. The copied list keeps the former ways alive.
    const auto former = target->me;
    const Value json = toShortJSON();
    target->fromJSON(json, {});
    // Ways that the JSON leaves out keep their former values.
    for (std::size_t place = 0; place < std::min(former.size(), me.size()); ++place)
        if (json["me"][place]["xf"].isUndefined()) {
            // `xf` is missing for defenders in a sport with plays. Their four values are left out
            // together, so they are restored together.
            auto& way = *target->me[place];
            const auto& own = *former[place];
            std::tie(way.xf, way.yf, way.xf2, way.yf2) = std::tie(own.xf, own.yf, own.xf2, own.yf2);
        }
    // The JSON has only the plan's id, so the reference is copied separately. This doesn't add the
    // play to the plan's list.
    target->group = group;
    target->signalUpdated.dispatch();
    return target;
}

const Fields& Strategy::fields() const
{
    // `editable` lacks WRITTEN: it is read from JSON but not written to it.
    static const Fields fields {
        { "strategyId", &Strategy::strategyId, WRITTEN },
        { "name", &Strategy::name, WRITTEN },
        { "type", &Strategy::type, WRITTEN },
        { "groupId", &Strategy::groupId, WRITTEN },
        { "enabled", &Strategy::enabled, WRITTEN },
        { "offensive", &Strategy::offensive, WRITTEN },
        { "editable", &Strategy::editable },
        { "me", &Strategy::me, WRITTEN },
        { "opponent", &Strategy::opponent, WRITTEN },
    };
    return fields;
}

std::string Strategy::toString() const { return "[Strategy #" + std::to_string(strategyId) + " \"" + name + "\"]"; }

}
