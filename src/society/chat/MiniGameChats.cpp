/*
 * Keeps a chat room in step with the server by polling. Each request passes from send() through a
 * queue to request(), and merge() turns the reply into items and signals; posts take the same path
 * and so bring in new items, too. poll() repeats load() with pauses from getDelay(). The newest
 * item seen is saved locally, so that unseen messages can be recognized after a restart.
 */
#include "society/chat/MiniGameChats.h"

#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "society/SocietyGame.h"
#include "society/SocietyMember.h"

#include <algorithm>

namespace society {

constexpr Millis VISIBLE_MIN = 1s, VISIBLE_MAX = 5s;
constexpr Millis HIDDEN_MIN = 3s, HIDDEN_MAX = 15s;
constexpr Millis FAILURE_DELAY = 5s;
constexpr auto LAST_SEEN = "lastSeenDate", LAST_SEEN_ID = "lastSeenId";

MiniGameChats::MiniGameChats(SocietyGame& root)
    : SocietyController(root)
    , chat(make<MiniGameChat>())
{
}

void MiniGameChats::construct() { _localData = make<LocalData>("chat"); }

void MiniGameChats::reset()
{
    // The new room starts with latestId 0, so the next request asks from the beginning.
    chat = make<MiniGameChat>();
    _localData->clear();
}

void MiniGameChats::setVisible(bool visible)
{
    _isVisible = visible;
    chat->markAllRead();
    chat->signalNew.dispatch(false);
    if (!visible)
        return;
    // Starts over to cut short the current pause, which can last 15 seconds in a hidden chat.
    // Polling that was stopped stays stopped.
    if (_isPolling)
        startPolling();
    if (!chat->items.empty())
        saveSeen(*chat->items.back());
}

double MiniGameChats::lastSeenDate() const { return _localData->data()[LAST_SEEN].number(); }

bool MiniGameChats::hasUnseenMessages() const
{
    if (chat->items.empty() || chat->hasNew())
        return chat->hasNew();
    // After a restart, the date of the same message may be a little later.
    const auto& newest = *chat->items.back();
    // Without a saved date, the comparison is with NaN and fails, so nothing counts as unseen.
    return newest.date > lastSeenDate() && _localData->data()[LAST_SEEN_ID] != Value(newest.id);
}

void MiniGameChats::saveSeen(const MiniGameChatItem& newest)
{
    _localData->data().set(LAST_SEEN, newest.date);
    _localData->data().set(LAST_SEEN_ID, newest.id);
    _localData->save().silent();
}

void MiniGameChats::startPolling()
{
    stopPolling();
    _isPolling = true;
    poll().silent();
}

void MiniGameChats::stopPolling()
{
    _isPolling = false;
    _polling.end();
}

Promise<> MiniGameChats::poll()
{
    co_await _polling;
    for (;;) {
        bool success = true;
        try {
            co_await load();
        } catch (const Failure& failure) {
            // Another try would not help in these two cases, so the loop ends. After other
            // failures, it goes on with a fixed pause.
            if (failure.isCancelled() || failure.code() == "guild.noGuild") {
                stopPolling();
                throw;
            }
            success = false;
        }
        co_await delay(getDelay(success));
    }
}

// Returns the time until the next request, which is shorter in a busy room.
Millis MiniGameChats::getDelay(bool success) const
{
    if (!success)
        return FAILURE_DELAY;
    // The quiet time itself is the pause, within limits. After 2 seconds of quiet, a visible chat
    // waits 2 seconds and a hidden one 3; after a minute, or in an empty room, they wait 5 and 15.
    const Millis quiet(chat->timeSinceLastItem());
    return _isVisible ? std::clamp(quiet, VISIBLE_MIN, VISIBLE_MAX) : std::clamp(quiet, HIDDEN_MIN, HIDDEN_MAX);
}

Promise<Value> MiniGameChats::post(std::string message) { return send({ { "m", std::move(message) } }); }

Promise<Value> MiniGameChats::load()
{
    const Value reply = co_await send();
    // isLoaded changes only after the reply has been merged, so handleItem() doesn't mark the
    // items of the first load as new.
    if (!std::exchange(chat->isLoaded, true)) {
        chat->signalLoaded.dispatch();
        chat->signalNew.dispatch(hasUnseenMessages());
    }
    co_return reply;
}

Promise<Value> MiniGameChats::send(Value params)
{
    // Each request waits for the one before, because request() reads latestId when it runs. Two at
    // the same time would ask for the same items.
    const auto reply = _sendPromise.after(life(), [this, params = std::move(params)] { return request(params); });
    _sendPromise = reply;
    return reply;
}

Promise<Value> MiniGameChats::request(Value params)
{
    if (!params.isRecord())
        params = Value::record();
    const bool isPost = params.has("m");
    params.set("id", chat->latestId);
    const Value reply = co_await game.server->post("/chats", params, { .timeout = 5s, .showNetworkError = isPost });
    merge(reply);
    co_return reply;
}

void MiniGameChats::merge(const Value& reply)
{
    for (const Value& json : reply["list"].items()) {
        const auto item = handleItem(json);
        // Deletion is checked first, since a known item that gets deleted has isUpdate set as
        // well. An unknown one is not added, and removeItem() ignores it.
        if (item->isDelete)
            removeItem(item->id);
        else if (item->isUpdate)
            updateItem(item);
        else
            addItem(item);
    }
    if (const double askTime = reply["guildAskTime"].number(0); isSet(askTime))
        game.me()->guildAskTime = askTime;
}

static Ref<MiniGameChatItem> createItem(std::string_view type)
{
    if (type.empty())
        return make<MiniGameChatMessage>();
    if (type.starts_with("guild."))
        return make<MiniGameChatEventGuild>();
    return make<MiniGameChatEvent>();
}

Ref<MiniGameChatItem> MiniGameChats::handleItem(const Value& json)
{
    auto item = chat->getItem(toUint(json["id"].toNumber()));
    if (item) {
        item->isUpdate = true;
    } else {
        item = createItem(json["type"].text());
        item->isNew = chat->isLoaded && !_isVisible;
    }
    item->isDelete = json.has("delete");
    item->fromJSON(json, {});
    // A change to an old item counts by its id2: if item 12 changes with id2 51 while latestId is
    // 50, latestId becomes 51. Otherwise the next request would ask for that change again.
    chat->latestId = std::max({ chat->latestId, item->id, item->id2 });
    if (item->m.has("nb")) {
        // Turns the remaining wait into a point in time, which stays right as the item ages.
        // Without a wait, that point lies just before the present.
        const double wait = item->m["waitTime"].toNumber();
        item->m.set("waitDate", TimeUtils::now2() + (isSet(wait) ? wait : -1));
    }
    return item;
}

void MiniGameChats::addItem(const Ref<MiniGameChatItem>& item)
{
    chat->items.push_back(item);
    chat->signalItemAdded.dispatch(item);
    // Items of the first load take neither branch in a hidden chat; load() reports them once,
    // after all have been added.
    if (_isVisible)
        saveSeen(*item);
    else if (item->isNew)
        chat->signalNew.dispatch(hasUnseenMessages());
}

void MiniGameChats::updateItem(const Ref<MiniGameChatItem>& item) { chat->signalItemUpdated.dispatch(item); }

void MiniGameChats::removeItem(std::uint32_t id)
{
    const auto item = chat->getItem(id);
    if (!item)
        return;
    std::erase(chat->items, item);
    chat->signalItemRemoved.dispatch(item);
}

}
