#include "game/strategy/CStrategy.h"

#include "core/Log.h"
#include "core/MathUtils.h"
#include "core/ObjectUtils.h"
#include "core/Promises.h"
#include "game/CServer.h"
#include "runtime/Sort.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace game {

// By then, a device that saves a new plan has saved the first of its plays, unless the manager has put it to sleep.
constexpr Millis LONGEST_SAVING = 10min;

[[noreturn]] static void refuse() { throw Failure(Failure::Kind::Refused); }

static Ref<StrategyGroup> find(const CStrategy::Groups& groups, int groupId)
{
    const auto found = std::ranges::find(groups, groupId, [](const auto& group) { return group->groupId; });
    return found == groups.end() ? nullptr : *found;
}

void CStrategy::sort(Strategies& strategies)
{
    const auto order
        = [](const Strategy& play) { return std::tuple(!play.isBase(), play.editable, play.type, play.name); };
    sortStable(strategies, [&](const auto& a, const auto& b) { return order(*a) < order(*b); });
}

void CStrategy::sort(Groups& groups)
{
    const auto order = [](const StrategyGroup& plan) {
        return std::tuple(plan.name != StrategyGroup::FIRST, plan.editable, plan.name);
    };
    sortStable(groups, [&](const auto& a, const auto& b) { return order(*a) < order(*b); });
}

// Returns the present plans, which may have changed while they were loaded.
Promise<CStrategy::Groups> CStrategy::getStrategies()
{
    co_await getData([this] { return loadStrategies(); });
    co_return groups;
}

Promise<CStrategy::Strategies> CStrategy::getBaseStrategies()
{
    Strategies bases;
    const Groups loaded = co_await getStrategies();
    for (const auto& group : loaded)
        if (group->base)
            bases.push_back(group->base);
    co_return bases;
}

Ref<StrategyGroup> CStrategy::getEnabledFormation() const
{
    const auto found = std::ranges::find(groups, true, [](const auto& group) { return group->enabled; });
    return found == groups.end() ? nullptr : *found;
}

Promise<CStrategy::Groups> CStrategy::loadStrategies()
{
    log<CStrategy>().info("loadStrategies");
    resetUpdateTime();
    Value json;
    unsigned changes = 0;
    // The reply may be older than a change that was shown meanwhile, so it is requested again.
    do {
        changes = _changeCount;
        json = co_await server().loadStrategies(teamId);
    } while (changes != _changeCount);
    merge(json);
    setCache(groups);
    co_return groups;
}

// Returns the plays of the plans by their ids. When the server has stored a play that it only offered before, the same
// object is also found under the new id.
static std::map<int, Ref<Strategy>> playsById(const CStrategy::Groups& groups, const Value& loaded)
{
    const auto items = loaded.items();
    std::map<int, Ref<Strategy>> plays;
    for (const auto& group : groups)
        for (const auto& play : group->strategies) {
            plays.emplace(play->strategyId, play);
            const auto isOffered = [&](const Value& item) { return idIn(item, "strategyId") == play->strategyId; };
            const auto isStored = [&](const Value& item) {
                return idIn(item, "strategyId") > 0 && idIn(item, "groupId") == play->groupId
                    && item["name"].text() == play->name;
            };
            if (play->strategyId >= 0 || std::ranges::any_of(items, isOffered))
                continue;
            if (const auto stored = std::ranges::find_if(items, isStored); stored != items.end())
                plays.emplace(idIn(*stored, "strategyId"), play);
        }
    return plays;
}

void CStrategy::merge(const Value& json)
{
    const auto known = playsById(groups, json["strategies"]);
    const Groups former = std::exchange(groups, {});
    for (const auto& group : former) {
        group->base = nullptr;
        group->strategies.clear();
    }
    for (const Value& item : json["groups"].items()) {
        const auto group = find(former, idIn(item, "groupId"));
        groups.push_back(JSONUtils::fromJSON(group ? group : make<StrategyGroup>(), item));
    }
    sort(groups);

    Strategies plays, lost;
    for (const Value& item : json["strategies"].items()) {
        const auto found = known.find(idIn(item, "strategyId"));
        const auto play = found == known.end() ? make<Strategy>() : found->second;
        update(*play, item);
        plays.push_back(play);
    }
    sort(plays);
    for (const auto& play : plays) {
        if (const auto group = find(groups, play->groupId))
            group->addStrategy(play);
        else if (!known.contains(play->strategyId))
            lost.push_back(play);
        play->signalUpdated.dispatch();
    }
    server().inBackground([&] {
        sendUnsaved();
        // An incomplete reply must not delete the club's plans.
        if (!groups.empty() && !plays.empty())
            deleteLeftovers(lost);
    });
}

void CStrategy::update(Strategy& play, const Value& json) const
{
    const bool shown = play.enabled;
    play.fromJSON(json, {});
    if (std::ranges::count(_waiting, &play, &Ref<Strategy>::get))
        play.enabled = shown;
}

void CStrategy::sendUnsaved()
{
    for (const auto& group : std::exchange(_unsaved, {}))
        if (group->isChanged() && find(groups, group->groupId) == group)
            // A failure loads the plans again, and then they must not be sent once more.
            saveGroup(group).silent().after(life(), [this, group] { std::erase(_unsaved, group); });
}

void CStrategy::deleteLeftovers(const Strategies& lost)
{
    for (const auto& play : lost)
        deleteStrategy(play).silent();
    const auto now = Loop::current().clock().elapsed();
    const auto former = std::exchange(_withoutPlays, {});
    for (const auto& group : Groups(groups))
        if (isUseless(*group) && !std::ranges::count(_plansBeingSaved, group) && groups.size() > 1) {
            const auto known = former.find(group->groupId);
            const auto since = known == former.end() ? now : known->second;
            if (!group->strategies.empty() || now - since > LONGEST_SAVING)
                deleteGroup(group).silent();
            else
                _withoutPlays[group->groupId] = since;
            std::erase(groups, group); // hidden even if the plan stays on the server
        }
}

void CStrategy::renumber(int offeredId, int strategyId)
{
    for (const auto& group : groups)
        for (const auto& play : group->strategies)
            if (play->strategyId == offeredId)
                play->strategyId = strategyId;
}

Promise<> CStrategy::reload()
{
    Promise<> loaded = resolvedWith();
    server().inBackground([&] { loaded = loadStrategies(); });
    // If this fails, the plans are loaded the next time they are shown.
    return loaded.silent();
}

Promise<Ref<Strategy>> CStrategy::saveStrategy(Ref<Strategy> strategy)
{
    const int formerId = strategy->strategyId;
    update(*strategy, co_await server().saveStrategy(*strategy, teamId));
    const bool wasOffered = formerId < 0 && strategy->strategyId != formerId;
    if (wasOffered)
        renumber(formerId, strategy->strategyId);
    auto group = strategy->group.lock();
    if (const auto next = find(groups, strategy->groupId); group && next && next != group) {
        group->removeStrategy(strategy);
        group->signalUpdated.dispatch();
        group = next;
    }
    if (group) {
        group->addStrategy(strategy);
        strategy->signalUpdated.dispatch();
        sort(group->strategies);
        group->signalUpdated.dispatch();
    }
    if (wasOffered)
        co_await reload();
    co_return strategy;
}

Promise<Ref<Strategy>> CStrategy::enableStrategy(Ref<Strategy> strategy, bool enabled)
{
    if (!strategy->editable || strategy->isBase())
        refuse();
    const auto sent = sendEnabled(strategy, enabled, _enableQueue);
    // The call of a stored play doesn't wait, and may end before earlier ones.
    _enableQueue = _enableQueue.then(life(), [sent] { return sent.silent(); });
    co_return co_await sent;
}

static void show(Strategy& strategy, bool enabled)
{
    strategy.enabled = enabled;
    strategy.signalUpdated.dispatch();
}

Promise<Ref<Strategy>> CStrategy::sendEnabled(Ref<Strategy> strategy, bool enabled, Promise<> previous)
{
    const bool former = strategy->enabled;
    show(*strategy, enabled);
    // Enabling or disabling a play that is only offered stores the play under a new id, so such calls wait for each
    // other. Those for a play that is being saved wait for its id. Once it is stored, no call may overtake those that
    // still wait.
    if (strategy->strategyId <= 0 || std::ranges::count(_waiting, strategy)) {
        _waiting.push_back(strategy);
        co_await previous;
        _waiting.erase(std::ranges::find(_waiting, strategy));
        if (!std::ranges::count(_waiting, strategy)) // else it was switched again meanwhile
            show(*strategy, enabled);
    }
    Value reply;
    ++_changeCount;
    try {
        reply = co_await server().enableStrategy(strategy->strategyId, enabled, teamId);
    } catch (const Failure&) {
        show(*strategy, former);
        throw;
    }
    if (reply["strategyId"] && idIn(reply, "strategyId") != strategy->strategyId) {
        renumber(strategy->strategyId, idIn(reply, "strategyId"));
        co_await reload();
    }
    co_return strategy;
}

Promise<> CStrategy::deleteStrategy(Ref<Strategy> strategy)
{
    // The play may be about to get its id, or to be switched.
    if (strategy->strategyId <= 0 || std::ranges::count(_waiting, strategy))
        co_await _enableQueue;
    const auto group = strategy->group.lock();
    if (group && group->strategies == Strategies { strategy }) {
        co_await deleteGroup(group);
        co_return;
    }
    co_await server().deleteStrategy(strategy->strategyId, teamId);
    if (!group)
        co_return;
    group->removeStrategy(strategy);
    group->signalUpdated.dispatch();
}

Promise<Ref<StrategyGroup>> CStrategy::saveGroup(Ref<StrategyGroup> group)
{
    // This call also sends `savedData`, by which the server sees what the manager has changed, so it comes before
    // `savedData` changes.
    const auto reply = server().saveStrategyGroup(*group, teamId);
    const Value sent = group->data, former = std::exchange(group->savedData, sent);
    ++_changeCount;
    try {
        const Value kept = co_await reply;
        if (group->savedData == sent) {
            group->fromJSON(kept, {});
        } else if (group->isChanged()) {
            // An earlier save has failed, or the manager has changed more since. No error shows, as he may also have
            // deleted the plan.
            server().inBackground([&] { saveGroup(group).silent(); });
        }
    } catch (const Failure&) {
        // Takes back only this save, as others may have failed, too, or be under way.
        ObjectUtils::applyPatch(group->savedData, ObjectUtils::diff(sent, former));
        _unsaved.push_back(group);
        throw;
    }
    if (std::ranges::find(groups, group) == groups.end()) {
        groups.push_back(group);
        sort(groups);
    }
    co_return group;
}

Promise<Value> CStrategy::enableStrategyGroup(Ref<StrategyGroup> group, bool enabled)
{
    const auto former = getEnabledFormation();
    const auto enableOnly = [this](const Ref<StrategyGroup>& only) {
        for (const auto& each : groups)
            each->enabled = each == only;
    };
    enableOnly(enabled ? group : nullptr);
    ++_changeCount;
    try {
        co_return co_await server().enableStrategyGroup(group->groupId, enabled, teamId);
    } catch (const Failure&) {
        enableOnly(former);
        throw;
    }
}

Promise<> CStrategy::deleteGroup(Ref<StrategyGroup> group)
{
    if (groups.size() <= 1)
        refuse();
    co_await server().deleteStrategyGroup(group->groupId, teamId);
    std::erase(groups, group);
    if (group->enabled)
        co_await reload(); // the manager may have enabled another plan on another device
    if (group->enabled && !groups.empty() && !getEnabledFormation())
        enableStrategyGroup(groups.front(), true).silent();
}

Promise<Ref<StrategyGroup>> CStrategy::registerStrategyGroup(Ref<StrategyGroup> group)
{
    // A plan whose plays aren't saved yet must not be deleted as useless.
    _plansBeingSaved.push_back(group);
    return saveWithPlays(group).always(life(), [this, group] { std::erase(_plansBeingSaved, group); });
}

Promise<Ref<StrategyGroup>> CStrategy::saveWithPlays(Ref<StrategyGroup> group)
{
    const bool hadOnlyOffered
        = groups.size() == 1 && !groups[0]->strategies.empty() && groups[0]->strategies[0]->strategyId < 0;
    co_await saveGroup(group);
    std::vector<Promise<Ref<Strategy>>> saved;
    for (const auto& play : Strategies(group->strategies)) {
        play->groupId = group->groupId;
        saved.push_back(saveStrategy(play));
        _enableQueue = _enableQueue.then(life(), [sent = saved.back()] { return sent.silent(); });
    }
    co_await all(saved);
    if (hadOnlyOffered)
        co_await reload();
    co_return group;
}

Promise<Value> CStrategy::test(Ref<Strategy> strategy)
{
    constexpr std::size_t DEFENSE = 21;
    std::size_t carrier = DEFENSE;
    if (strategy->offensive && !strategy->me.empty()) {
        const auto last = strategy->me.end() - 1;
        const auto found = std::find_if(strategy->me.begin(), last, [](const auto& way) { return way->ball; });
        carrier = std::size_t(found - strategy->me.begin());
    }
    return server().testStrategy(*strategy, double(carrier));
}

Ref<Strategy> CStrategy::createStrategy(Ref<StrategyGroup> group) const
{
    const auto play = JSONUtils::fromJSON(make<Strategy>(), C::DEFAULT_STRATEGY()["strategies"][0]);
    play->group = group;
    play->groupId = group ? group->groupId : 0;
    play->name.clear();
    play->type = group && group->base ? "" : Strategy::TYPE_BASE;
    play->opponent.clear();
    for (const auto& way : play->me)
        play->opponent.push_back(make<StrategyPlayer>(C::FIELD_WIDTH() - way->x0, way->y0));
    if (group && group->base)
        JSONUtils::fromJSONArray(play->me, group->base->toShortJSON()["me"]);
    return play;
}

// Returns the name of the next copy: "Blitz", "Blitz 2", "Blitz 3".
static std::string nextName(const std::string& name)
{
    const auto end = name.find_last_not_of("0123456789");
    if (end == std::string::npos || name[end] != ' ' || end + 1 == name.size())
        return name + " 2";
    return name.substr(0, end + 1) + toText(Value(name.substr(end + 1)).toNumber() + 1);
}

Ref<Strategy> CStrategy::createCopy(const Ref<Strategy>& strategy) const
{
    const auto copy = strategy->clone();
    copy->strategyId = 0;
    copy->name = nextName(strategy->name);
    return copy;
}

Ref<Strategy> CStrategy::createNext(const Ref<Strategy>& strategy) const
{
    const auto next = createStrategy(strategy->group.lock());
    next->name = nextName(strategy->name);
    next->offensive = strategy->offensive;
    for (std::size_t place = 0; place < std::min(next->me.size(), strategy->me.size()); ++place) {
        const auto& former = *strategy->me[place];
        const bool stood = MathUtils::isNaN(former.xf);
        const double dx = stood ? 0 : former.xf - former.x0, dy = stood ? 0 : former.yf - former.y0;
        next->me[place] = make<StrategyPlayer>(former.x0 + dx, former.y0 + dy, dx, dy);
    }
    return next;
}

Ref<StrategyGroup> CStrategy::createStrategyGroup() const
{
    const Value& standard = C::DEFAULT_STRATEGY();
    const auto group = JSONUtils::fromJSON(make<StrategyGroup>(), standard);
    for (const Value& item : standard["strategies"].items())
        group->addStrategy(JSONUtils::fromJSON(make<Strategy>(), item));
    return group;
}

void CStrategy::resetToDefault(const Ref<StrategyGroup>& group) const
{
    for (const auto& [name, value] : C::DEFAULT_STRATEGY()["data"].entries())
        group->data.set(name, value);
    if (group->data["substitutions"])
        group->data.set("substitutions", "");
    group->signalUpdated.dispatch();
}

}
