#include "framework/MiniGameMember.h"

#include "core/ObjectUtils.h"
#include "core/TimeUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameServer.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "runtime/Tween.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookFriend.h"

#include <algorithm>

namespace framework {

constexpr Millis ACTION_DELAY = 2s;

// Marks the changed values as unknown in the confirmed data until the server has answered. NaN stands for an unknown
// value. It equals nothing, so the next save sends the value again, even if the manager has changed it back.
static void markUnknown(Value& confirmed, const Value& patch)
{
    constexpr auto UNKNOWN = std::numeric_limits<double>::quiet_NaN();
    if (patch.isNothing())
        return;
    if (patch.has(ObjectUtils::LIST)) {
        for (const auto& [position, change] : patch.entries())
            if (position != ObjectUtils::LIST)
                markUnknown(confirmed.at(std::stoul(position)), change);
    } else if (patch.isRecord()) {
        if (!confirmed.isRecord())
            confirmed = Value::record();
        for (const auto& [key, change] : patch.entries())
            markUnknown(confirmed.at(key), change);
        if (!patch.size())
            confirmed.set("", UNKNOWN);
    } else if (confirmed.isRecord()) {
        // The server may keep the former record's keys when another record replaces it, so each of them is unknown,
        // too.
        confirmed.set("", UNKNOWN);
        const auto former = confirmed;
        for (const auto& [key, value] : former.entries())
            markUnknown(confirmed.at(key), ObjectUtils::DELETED);
    } else {
        confirmed = UNKNOWN;
    }
}

void MiniGameMember::openShared()
{
    auto& device = *game.external().device;
    if (!_shared && device.isUnlimitedSharedObject())
        _shared = device.getLocalData("game_" + textOf(game.config["sharedVersion"].number(1)));
}

Promise<> MiniGameMember::initShared()
{
    if (!me)
        me = createMember();
    openShared();
    // Set again when it is loaded: until then, onDispose() would save an empty member over it.
    const auto shared = std::exchange(_shared, nullptr);
    if (!shared)
        co_return;
    co_await shared->load();
    // The server also knows the manager by his device. With neither a log-in nor the device's id, a new club would
    // begin, now or at the next start. So this save fails if the log-in can't be read or stored.
    if (!shared->data().size() && (co_await game.external().device->getDeviceId()).empty())
        co_await shared->saveNow();
    _shared = shared;
    me->fromJSON(_shared->data()["member"], {});
    me->dataSaveTime = TimeUtils::now() - _shared->data()["dataSaveDate"].toNumber();
    if (!me->data.isRecord())
        me->data = Value::record();
}

void MiniGameMember::fromJSON(Value json, bool dispatch)
{
    mergeConfig(json);
    // These fields exist only on this device.
    json.remove("actions");
    json.remove("oldData");
    json.remove("signedOut");
    for (const auto& [service, isOut] : me->signedOut.entries())
        json.remove(service);
    if (canUseLocalDataOnConnect && isOlderThanLocal(json))
        json.remove("data");
    if (json.has("data"))
        mergeData(json);
    me->fromJSON(json, {});
    openShared();
    saveLocal();
    if (dispatch)
        me->signalChanged.dispatch();
}

void MiniGameMember::mergeConfig(Value& json)
{
    try {
        const auto config = json["config"].isText() ? readJson(json["config"].text()) : json["config"];
        if (config.isRecord())
            game.booter->addConfig(config);
    } catch (const DataError& corrupt) {
        log<MiniGameMember>().error("fromJSON: overriding config is corrupt", corrupt.what());
    }
    json.remove("config");
}

bool MiniGameMember::isOfOther(const Value& json) const
{
    return !me->memberId.empty() && json.has("memberId") && json["memberId"].toText() != me->memberId;
}

bool MiniGameMember::isOlderThanLocal(const Value& json) const
{
    constexpr double CLEARLY = 3000; // milliseconds
    // After a change of account, this device has no data yet that could be kept.
    const bool hasData = _shared && !me->oldData.isNothing() && !isOfOther(json);
    return hasData && me->dataSaveTime + CLEARLY < json["dataSaveTime"].toNumber(); // both are ages, not dates
}

// Applies the unsaved changes to the server's data, if it belongs to the same member.
void MiniGameMember::mergeData(Value& json)
{
    auto& data = json.at("data");
    if (data.isText())
        data = readJson(data.text());
    if (!data.isRecord())
        data = Value::record();
    if (me->oldData.isNothing())
        log<MiniGameMember>().info("fromJSON: init member old data:", data);
    const auto changes = isOfOther(json) ? Value() : unsaved();
    me->oldData = data;
    // The server's data may not contain the changes yet that are being sent.
    markUnknown(me->oldData, _sent);
    ObjectUtils::applyPatch(data, changes);
}

Value MiniGameMember::unsaved() const
{
    return ObjectUtils::diff(me->oldData.isRecord() ? me->oldData : Value::record(), getMemberData());
}

Promise<> MiniGameMember::saveLocal()
{
    if (!_shared)
        return resolvedWith();
    _shared->data() = { { "sharedVersion", game.config["sharedVersion"] }, { "dataSaveDate", TimeUtils::now() },
        { "member", me->toJSON() } };
    return _shared->save();
}

Promise<> MiniGameMember::save()
{
    _actionSave.end();
    _delayedSave.end();
    if (!me)
        return resolvedWith();
    if (_saving) {
        _saveWanted = true;
        saveLocal();
        return *_saving;
    }
    _saving = saveRequest().always(life(), [this] {
        _saving.reset();
        if (std::exchange(_saveWanted, false))
            save();
    });
    return *_saving;
}

Promise<> MiniGameMember::saveRequest()
{
    co_await _account;
    const auto patch = unsaved();
    const auto actions = datedActions();
    if (patch.isNull() && !actions.size()) {
        log<MiniGameMember>().info("saveRequest: not sending, nothing changed in me.data");
        co_return co_await saveLocal().silent();
    }
    // Saved before the request, since the program may end before the server answers.
    markUnknown(me->oldData, _sent = patch);
    saveLocal();
    try {
        co_await game.server->post("/save",
            { { "data", patch.isNull() ? patch : writeJson(patch) }, { "dataTime", 0 },
                { "actions", actions.size() ? writeJson(actions) : Value() } });
    } catch (const Failure& failure) {
        _sent = nullptr;
        log<MiniGameMember>().info("saveRequest: failed");
        if (failure.code() == "dataMofidied")
            dropUnsavedData(failure);
        throw;
    }
    _sent = nullptr;
    ObjectUtils::applyPatch(me->oldData, patch);
    removeActions(actions.size());
    // A failed local save doesn't matter now: the server has the data.
    co_await saveLocal().silent();
}

Value MiniGameMember::datedActions() const
{
    auto actions = Value::list();
    for (auto action : me->actions.items()) {
        action.set("_t", TimeUtils::now() - action["_d"].number());
        // This secret is never stored on the device, so it is added when the action is sent.
        if (action.has("facebookAuth"))
            action.set("facebookAuth", me->facebookAuth);
        actions.push(action);
    }
    return actions;
}

// Keeps the actions that were added while the save was under way.
void MiniGameMember::removeActions(std::size_t sent)
{
    auto left = Value::list();
    for (const auto& action : me->actions.items().subspan(sent))
        left.push(action);
    me->actions = left;
}

// Drops changes that the server has refused, since it would refuse them again after each reboot. The server's data then
// replaces them.
void MiniGameMember::dropUnsavedData(const Failure& refusal)
{
    me->oldData = me->data;
    saveLocal();
    game.errors->handleError(refusal, game.lang.st("Invalid member data", "lib.error.member.invalid"), true);
}

void MiniGameMember::saveDelayed(Millis delay)
{
    const auto date = TimeUtils::now() + delay.count();
    if (_delayedSave.live() && _delayedDate <= date)
        return;
    _delayedDate = date;
    _delayedSave = Loop::current().after(life(), delay, [this] { save(); });
}

Promise<Value> MiniGameMember::reload()
{
    co_await _account;
    co_await save();
    while (_saving)
        co_await *_saving;
    fromJSON(co_await game.server->post("/load"));
    co_return me->data;
}

void MiniGameMember::addAction(const std::string& action, Value data, bool optional)
{
    if (!me) {
        log<MiniGameMember>().warn("addAction: no member");
        return;
    }
    // The server treats actions with the same name and date as one.
    _lastAction = std::max(TimeUtils::now(), _lastAction + 1);
    data.set("_a", action);
    data.set("_d", _lastAction);
    me->actions.push(std::move(data));
    saveLocal();
    if (!optional)
        _actionSave = delayedCall(life(), ACTION_DELAY, [this] { save(); });
}

void MiniGameMember::reset()
{
    cleanShared();
    game.push->forget();
    game.server->authentificator->reset();
}

// Also ends the save under way, which would otherwise store the data again.
void MiniGameMember::cleanShared()
{
    log<MiniGameMember>().info("cleanShared");
    _account.end();
    _sent = nullptr;
    _saveWanted = false;
    openShared();
    if (const auto shared = std::exchange(_shared, nullptr)) {
        shared->clear();
        // dispose() also completes a write that is still pending.
        shared->dispose();
    }
}

Promise<> MiniGameMember::changeAccount(std::string memberId, std::string c)
{
    reset();
    me = createMember();
    me->memberId = std::move(memberId);
    me->c = std::move(c);
    game.options.loginC.clear();
    openShared();
    saveLocal();
    return game.booter->reboot();
}

void MiniGameMember::onDispose()
{
    _account.close();
    if (!_shared)
        return;
    saveLocal();
    _shared->dispose();
}

void MiniGameMember::setAccount(const std::string& service, const std::string& id)
{
    me->set(service, id);
    if (id.empty())
        me->signedOut.set(service, true);
    else
        me->signedOut.remove(service);
}

Ref<FacebookFriend> MiniGameMember::getFacebookFriend(const std::string& fbId) const
{
    if (fbId == "me" || (!fbId.empty() && fbId == me->facebookId))
        return make<FacebookFriend>(Value { { "uid", me->facebookId }, { "name", "me" }, { "is_app_user", true } });
    const auto& friends = me->facebookFriends;
    const auto found = std::ranges::find(friends, fbId, [](const auto& each) { return each->id; });
    return found == friends.end() ? nullptr : *found;
}

std::string MiniGameMember::getAccountDisplay(const Value& account) const
{
    return account["name"].toText() + "\n" + game.lang.number(account["value"].number(0)) + "pts";
}

Value MiniGameMember::getRemoteAccount(const Value& json) const
{
    return { { "name", json["name"].text("!Unknown player!") }, { "value", json["value"].number(0) } };
}

Value MiniGameMember::getLocalAccount() const { return { { "name", me->pseudo }, { "value", 0 } }; }

Promise<> MiniGameMember::saveTime(std::string name, Millis left)
{
    me->setTime(name, left.count());
    me->setTimes(co_await game.server->post(
        "/times", { { "keys", name }, { "time", left.count() ? Value(left.count()) : Value() } }));
}

void MiniGameMember::setTimesDate(const Value& dates)
{
    for (const auto& [name, date] : dates.entries())
        me->setTimeDate(name, date.toNumber());
}

Promise<> MiniGameMember::updateTimes() { me->setTimes(co_await game.server->get("/times")); }

}
