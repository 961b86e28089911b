/*
 * Keeps the guild's chat room up to date by polling and by sending, and turns the server's JSON
 * into messages. Loading and sending both go through stackRequest(), which runs one request at a
 * time, because each asks for what came after room.lastMessageDate and each answer moves that
 * date. handleMessages() adds the answer to the room, and callers get the whole room, not only
 * what is new. Gifts of heals don't become messages of their own but change the request that they
 * answer.
 */
#include "game/guild/CChat.h"

#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/guild/CGuild.h"
#include "game/match/Match.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "runtime/Json.h"

#include <algorithm>
#include <ranges>

namespace game {

// The part of the messages that stays when the room is full.
constexpr double KEPT = 0.9;

CChat::CChat(CMain& root)
    : CPolling(root)
{
    milliseconds = Millis(C::CHAT_POLLING_DELAY());
}

void CChat::handleNewMessages(int count)
{
    // Only a rise counts as news: from 2 to 3 the guild is marked for reloading, while the 0 after
    // a load just resets the counter.
    const auto former = std::exchange(room.nbNewMessages, unsigned(count));
    if (const auto& team = cmain.team) {
        // A message may announce a new member.
        if (room.nbNewMessages > former && team->guild)
            cmain.cguild->resetUpdateTimeItem(team->guild->guildId);
        team->newChatMessages = count;
        team->signalNewMessage.dispatch();
    }
    cmain.csounds->notification("chat", count);
}

template <class F> Promise<CChat::Messages> CChat::stackRequest(F request)
{
    const Deferred<Messages> answered;
    // The request is built only when its turn comes, so it reads the date that the previous answer
    // has left. The guild may have changed during the wait, so that is checked here again.
    _pendingRequestPromise.after(life(), [this, answered, request] {
        clearAfterGuildChange();
        request()
            .then(life(), [this, answered](const Value& json) { answered.resolve(handleMessages(json)); })
            .otherwise(life(), [answered](const Failure& failure) { answered.reject(failure); });
    });
    // From now on this request is the end of the queue, and the next one waits for its answer.
    _pendingRequestPromise = answered.promise();
    return answered.promise();
}

// Before the first request, the room holds only the number of messages that wait, which stays.
void CChat::clearAfterGuildChange()
{
    const auto& club = cmain.team;
    const int guildId = club && club->guild ? club->guild->guildId : 0;
    // Guild 0 means none. Going from guild 7 to 0 or to 8 clears the room, going from 0 to 7
    // doesn't.
    const int former = std::exchange(room.guildId, guildId);
    if (former && former != guildId)
        clear();
}

Promise<CChat::Messages> CChat::getMessages()
{
    clearAfterGuildChange();
    // The stored messages do only if there are some, none are waiting and nothing has been sent
    // since the last load began.
    return room.messages.empty() || room.nbNewMessages || _isUnread ? loadMessages() : resolvedWith(room.messages);
}

Promise<CChat::Messages> CChat::loadMessages()
{
    const auto messages = co_await stackRequest([this] {
        _isUnread = false;
        return server().loadChatMessages(room.lastMessageDate);
    });
    handleNewMessages(0);
    co_return messages;
}

// Takes the strings by value, because the coroutine goes on after the caller's own strings may be
// gone.
Promise<CChat::Messages> CChat::sendMessage(std::string message, std::string type)
{
    if (!cmain.obscenity.check(message, true)) {
        log<CChat>().info("sendMessage", "rejected by ObscenityFilter");
        throw Failure(Failure::Kind::Refused, CGuild::OBSCENE);
    }
    // A copy of the list from before, by which an equal text sent earlier is told from this one.
    const Messages former = room.messages;
    std::optional<Failure> failure;
    _isUnread = true;
    try {
        co_return co_await stackRequest(
            [=, this] { return server().sendChatMessages(room.lastMessageDate, message, type); });
    } catch (const Failure& caught) {
        // A catch block can't contain co_await, so the failure is kept and dealt with below.
        failure = caught;
    }
    // The server may have received the message although the call failed.
    co_await cmain.creload->reload(Area::Chat, Side::of(cmain));
    const auto isSent = [&](const auto& line) {
        return line->team->me && line->type == type && line->text == message && !std::ranges::count(former, line);
    };
    if (std::ranges::none_of(room.messages, isSent))
        throw *failure;
    co_return room.messages;
}

Promise<CChat::Messages> CChat::askHeals()
{
    if (cmain.team->guildHealRemainingTime() > 0)
        throw Failure(Failure::Kind::Refused);
    // A failed call throws here, so the waiting time below starts only after the request has been
    // sent.
    const auto messages = co_await sendMessage({}, ChatMessage::TYPE_HEALS);
    cmain.team->guildHealTime = TimeUtils::now() + C::GUILD_HEAL_TIME();
    cmain.team->signalUpdated.dispatch();
    co_return messages;
}

Promise<CChat::Messages> CChat::sendHeals(Ref<ChatMessage> message)
{
    // The text of a gift is the id of the club that asked: "42" for club 42, which handleMessage()
    // parses again to find the request. The heal is paid only after sending has succeeded.
    const auto messages = co_await sendMessage(std::to_string(message->team->teamId), ChatMessage::TYPE_HEALS);
    cmain.team->pay({ .heals = 1 });
    co_return messages;
}

Promise<CChat::Messages> CChat::sendMatch(Ref<Match> match)
{
    return sendMessage(writeJson(match->toJSON()), ChatMessage::TYPE_MATCH);
}

void CChat::showMatch(const Ref<ChatMessage>& message)
{
    // The match is null if its JSON couldn't be read.
    if (message->match)
        cmain.cui->showMatchSummary(message->match);
}

const CChat::Messages& CChat::handleMessages(const Value& json)
{
    const double now = TimeUtils::now();
    room.lastMessageDate = json["d"].toNumber();
    auto& messages = room.messages;
    for (const Value& item : json["list"].items())
        if (const auto message = handleMessage(item, now))
            messages.push_back(message);
    const double most = C::CHAT_CACHE_LENGHT();
    // Drops the oldest messages, and more than needed, so that this doesn't happen with each new
    // message. With a limit of 100, the 101st message removes 11 and leaves 90.
    if (double(messages.size()) > most)
        messages.erase(messages.begin(), messages.begin() + toInt(double(messages.size()) - KEPT * most));
    return messages;
}

Ref<ChatMessage> CChat::openRequest(int teamId) const
{
    // Searches from the newest message back and skips requests that have all their heals. Gifts
    // have the same type but aren't kept in the room, so they can't be found here.
    for (const auto& message : room.messages | std::views::reverse)
        if (message->type == ChatMessage::TYPE_HEALS && message->team->teamId == teamId
            && message->heals() < C::GUILD_MAX_HEALS())
            return message;
    return nullptr;
}

// The JSON was written by another manager's game and can't be trusted, so it doesn't update the clubs of this game:
// only names and scores are read.
static Ref<MatchTeam> readSide(const Value& json)
{
    const auto side = make<MatchTeam>();
    side->team = make<Team>();
    side->team->teamId = idIn(json, "teamId");
    side->team->setName(std::string(json["name"].text()));
    side->score = toUint(json["score"].toNumber());
    return side;
}

static Ref<Match> readMatch(const std::string& text)
{
    Value json;
    try {
        json = readJson(text);
    } catch (const std::exception&) {
        return nullptr;
    }
    // Valid JSON may still be something other than a match, such as a number or a list.
    if (!json["dom"].isRecord() || !json["ext"].isRecord())
        return nullptr;
    const auto match = make<Match>();
    match->matchId = idIn(json, "matchId");
    match->type = toInt(json["type"].toNumber());
    match->startTime = json["startTime"].toNumber();
    match->dom = readSide(json["dom"]);
    match->ext = readSide(json["ext"]);
    return match;
}

Ref<ChatMessage> CChat::handleMessage(const Value& item, double now)
{
    const auto message = make<ChatMessage>();
    const int teamId = idIn(item, "id");
    message->team = cmain.cteam->handleTeam({ { "teamId", teamId }, { "name", item["n"] } }, false);
    message->type = item["type"].text();
    message->text = item["m"].isNothing() ? "" : item["m"].toText();
    // The server's time is an offset, counted from one "now" for the whole answer.
    message->time = now + item["t"].toNumber();

    if (message->type == ChatMessage::TYPE_MATCH) {
        message->match = readMatch(message->text);
    } else if (message->type == ChatMessage::TYPE_HEALS && !message->text.empty()) {
        // A text marks a gift, an empty text a request. If the request is no longer in the room or
        // is full, the gift is dropped.
        if (const auto request = openRequest(parseInt(message->text))) {
            request->healsContributors.push_back(message->team);
            // Reloads the manager's club, so that he sees the received heals immediately.
            if (request->team->me)
                server().inBackground([this] { cmain.cteam->loadTeam(cmain.team->teamId).silent(); });
            request->signalUpdated.dispatch();
        }
        return nullptr;
    } else if (message->type == ChatMessage::TYPE_HEALS) {
        // The new message isn't in the room yet, so this finds an earlier request of the same
        // club. Its list of contributors is filled up to the maximum, since the new request takes
        // its place.
        if (const auto former = openRequest(teamId)) {
            former->healsContributors.resize(std::size_t(C::GUILD_MAX_HEALS()));
            former->signalUpdated.dispatch();
        }
    } else if (message->isEvent() && cmain.team && cmain.team->guild) {
        cmain.cguild->resetUpdateTimeItem(cmain.team->guild->guildId);
    }
    return message;
}

void CChat::startPollingWith(Fn<void(const Messages&)> callback)
{
    // The callback replaces the former one and gets the whole room after each successful poll.
    _callback = std::move(callback);
    startPolling();
}

// Skips this poll if the server hasn't answered the last one yet.
Promise<> CChat::loadPolling()
{
    if (std::exchange(_isLoading, true))
        co_return;
    try {
        const auto messages = co_await loadMessages();
        // Cleared before the callback runs, so that an exception from there can't block later
        // polls.
        _isLoading = false;
        _callback(messages);
    } catch (const Failure& failure) {
        _isLoading = false;
        // Without a guild, further polls would fail as well. After other failures, the polling
        // goes on.
        if (failure.code() == CGuild::NO_GUILD)
            stopPolling();
        throw;
    }
}

void CChat::clear()
{
    handleNewMessages(0);
    room.messages.clear();
    // With the date at 0, the next request starts from the beginning and not from the former
    // guild's last message.
    room.lastMessageDate = 0;
}

}
