/*
 * Handles requests between friends, sharing, stories and the list of friends. Incoming requests go
 * from getPendingRequests() through a dialog to acceptRequests(), which answers questions by
 * sending a gift, has the server credit received gifts, and deletes from the network what it has
 * dealt with. The promises in _accepting, _friendsDialog and _requestsDialog let overlapping
 * callers share one run, and each is reset when that run ends. The times kept in _shared decide
 * how soon the next gift of a type from the same friend is acceptable.
 */
#include "framework/facebook/MiniGameFacebook.h"

#include "core/Err.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"
#include "framework/facebook/VMiniGameFacebookShareDialog.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/twitter/TwitterAPI.h"

#include <algorithm>

namespace framework {

// Only the first underscore separates the prefix from the type, so typeIn() turns "ask_extra_life"
// into "extra_life". In a text without an underscore, find() returns npos, npos + 1 wraps to 0,
// and the whole text comes back.
constexpr std::string_view ASK = "ask_", SEND = "send_";
constexpr auto NOBODY = "!Player";
// Whoever closes the requests sooner than this hasn't read them: his key was meant for what he saw before.
constexpr Millis READING = 800ms;

// Returns the type without "ask_" or "send_".
static std::string typeIn(std::string_view kind) { return std::string(kind.substr(kind.find('_') + 1)); }

void MiniGameFacebook::construct() { _shared = make<LocalData>("facebook"); }

void MiniGameFacebook::init()
{
    // If the manager is still busy with earlier requests, showAcceptRequests() returns the promise
    // of that run, so a new arrival doesn't open a second dialog.
    game.external().facebook->signalRequestReceived.listen(life(), [this] { showIncomingRequests(); });
}

// By default no type is known, so isAcceptableRequest() refuses every request until a subclass
// overrides this. An override must return a map that outlives the call, since typeOf() hands out
// pointers into it.
const MiniGameFacebook::RequestTypes& MiniGameFacebook::requestTypes()
{
    static const RequestTypes none;
    return none;
}

// Expects the type without its prefix. An unknown type gives an empty text, not a failure.
std::string MiniGameFacebook::getRequestAskMessage(const std::string& type)
{
    const auto found = requestTypes().find(type);
    return found == requestTypes().end() ? "" : found->second.ask;
}

std::string MiniGameFacebook::getRequestSendMessage(const std::string& type)
{
    const auto found = requestTypes().find(type);
    return found == requestTypes().end() ? "" : found->second.send;
}

const MiniGameFacebook::RequestType* MiniGameFacebook::typeOf(const FacebookRequest& request)
{
    const auto found = requestTypes().find(typeIn(request.data));
    return found == requestTypes().end() ? nullptr : &found->second;
}

std::string MiniGameFacebook::publicUrl() const
{
    // Whichever setting is used must end with a slash, because paths such as "facebook/share/" are
    // appended directly.
    const Value& own = game.config["fbPublicUrl"];
    return std::string((own ? own : game.config["publicUrl"]).text());
}

std::string MiniGameFacebook::publicParams() const
{
    const Value& version = game.config["fbPublicVersion"];
    return version ? "?v=" + version.toText() : "";
}

Promise<> MiniGameFacebook::facebookReconnection() { return game.server->authentificator->linkFacebook(true); }

Promise<> MiniGameFacebook::checkIsConnected()
{
    // Checked before the account, so that without a connection the caller gets this error and no
    // log-in is started.
    if (!game.external().network->isConnected())
        return rejectedWith(Err::NETWORK_NOT_CONNECTED);
    // A linked account isn't enough: its session can have become invalid, and then the manager
    // logs in again. The caller gets the promise of the log-in, so it fails if that fails.
    if (game.member->me->facebookId.empty() || !game.external().facebook->isSessionValid())
        return facebookReconnection();
    return resolvedWith();
}

bool MiniGameFacebook::isAcceptableRequest(const FacebookRequest& request)
{
    const auto* const type = typeOf(request);
    if (request.data.empty() || request.fromId.empty() || !type)
        return false;
    // Questions are never limited, nor are gifts of a type whose limit is 0.
    const bool isLimited = type->limit > 0ms && request.data.starts_with(SEND);
    // The stored time is the earliest one for the next gift of this type from this friend. With a
    // limit of 1000 ms and a gift accepted at 5000, 6000 is stored: a gift at 5999 is refused, one
    // at 6000 accepted. As the comparison is negated, a stored value that reads as NaN doesn't
    // block anything.
    const Value& next = _shared->data()["requests"][request.fromId][typeIn(request.data)];
    return !isLimited || !(next.number() > TimeUtils::now());
}

void MiniGameFacebook::saveConfirmRequest(const FacebookRequest& request)
{
    const auto* const type = typeOf(request);
    // The order of the conditions matters: isAcceptableRequest() is false for an unknown type, so
    // a null `type` is never dereferenced. It also keeps a running limit from being extended: of
    // two gifts of one type from the same friend, only the first sets the time.
    if (!isAcceptableRequest(request) || type->limit == 0ms)
        return;
    _shared->data().at("requests").at(request.fromId).set(typeIn(request.data), TimeUtils::now() + type->limit.count());
    _shared->save().silent();
}

// The parameters are taken by value because the coroutine still needs them after the caller's own
// strings may be gone.
Promise<MiniGameFacebook::Ids> MiniGameFacebook::sendRequest(std::string type, std::string message, Ids ids)
{
    co_await checkIsConnected();
    const Ids sentTo = co_await game.external().facebook->request(message, type, ids);
    // Without recipients nothing is recorded, and the caller gets an empty list, not a failure.
    if (!sentTo.empty()) {
        // A single recipient is recorded by his id, several as "0": for the ids "12" and "34",
        // `total` is 2 and `to` is "0".
        const auto to = sentTo.size() == 1 ? sentTo.front() : "0";
        game.member->addAction("/facebook/request", { { "total", sentTo.size() }, { "to", to }, { "type", type } });
        game.external().analytics->event("facebook", "request_" + type, { { "to", to } });
    }
    co_return sentTo;
}

Promise<MiniGameFacebook::Ids> MiniGameFacebook::showSendRequest(std::string type, std::string message)
{
    if (message.empty())
        message = getRequestAskMessage(typeIn(type));
    Ids ids;
    // If the manager closes the selection, the failure leaves this function here, and no request
    // is sent.
    for (const auto& friend_ : co_await showSelectFriends())
        ids.push_back(friend_->id);
    co_return co_await sendRequest(type, message, ids);
}

Promise<MiniGameFacebook::Requests> MiniGameFacebook::getPendingRequests()
{
    if (!game.external().network->isConnected())
        throw Failure(Err::NETWORK_NOT_CONNECTED);
    Requests requests = co_await game.external().facebook->getRequests();
    // acceptPending() dereferences each request, so null entries must be gone before the list is
    // returned.
    std::erase(requests, nullptr);
    addURIRequests(requests);
    co_return requests;
}

// Removes the requests from the address, so that each is offered only once.
void MiniGameFacebook::addURIRequests(Requests& requests)
{
    if (!game.config["query"].isRecord())
        return;
    Value& query = game.config.at("query");
    for (const auto& [type, texts] : requestTypes()) {
        // For a type "life", the sender is read from "life_from" and his name from
        // "life_fromName".
        const auto id = type + "_from", name = type + "_fromName";
        if (!query.has(id))
            continue;
        // A request that names the manager himself as the sender isn't offered, but its parameters
        // are removed all the same.
        if (query[id].toText() != game.member->me->facebookId) {
            const auto request = make<FacebookRequest>();
            // The prefix makes it a question, so accepting it sends a gift to the sender.
            request->data = std::string(ASK) + type;
            request->fromId = query[id].toText();
            request->fromName = query[name].text();
            requests.push_back(request);
        }
        query.remove(id);
        query.remove(name);
    }
}

Promise<> MiniGameFacebook::showAcceptRequests(bool showIfNone)
{
    // While a run is under way, the showIfNone of later callers has no effect.
    if (!_accepting)
        _accepting = acceptPending(showIfNone).always(life(), [this] { _accepting.reset(); });
    return *_accepting;
}

Promise<> MiniGameFacebook::acceptPending(bool showIfNone)
{
    // Without showIfNone the manager isn't asked to log in. If there is no connection,
    // getPendingRequests() throws, and the failure is passed on without a message.
    if (showIfNone)
        co_await checkIsConnected();
    Requests requests;
    try {
        requests = co_await getPendingRequests();
    } catch (const Failure& failure) {
        if (showIfNone)
            game.errors->handleError(failure, game.lang.t("lib.fb.requests.loadFailed"));
        throw;
    }
    // Unacceptable requests are marked, not dropped. They stay in the list, so they are deleted
    // with the others when the manager declines.
    for (const auto& request : requests)
        request->enabled = isAcceptableRequest(*request);
    if (requests.empty() && !showIfNone)
        co_return;
    Requests selected;
    const auto& clock = Loop::current().clock();
    // Measures how long the dialog was open. If the manager closes it after 500 ms, the requests
    // stay for the next time; after 800 ms or more, they are deleted.
    const auto opened = clock.elapsed();
    try {
        selected = co_await showRequests(requests);
    } catch (const Failure& failure) {
        // Closing the dialog declines all requests.
        if (failure.isCancelled() && clock.elapsed() - opened >= READING)
            consumeRequests(requests);
        throw;
    }
    try {
        co_await acceptRequests(selected);
    } catch (const Failure& failure) {
        // A cancellation is the manager's own decision, so he gets no error message, but the
        // caller still gets the failure.
        if (!failure.isCancelled())
            game.errors->handleError(failure, game.lang.t("lib.fb.requests.acceptFailed"));
        throw;
    }
}

// Shows a dialog and returns what the manager has selected, when the dialog has closed.
template <class Items, class Dialog> static Promise<Items> choose(MiniGame& game, Ref<Dialog> dialog, Items offered)
{
    const Deferred<Items> chosen;
    // The callback holds a plain pointer, so it doesn't itself keep the dialog alive.
    dialog->setup({ std::move(offered), [&game, chosen, shown = dialog.get()](const Items& selected) {
                       // Must come before hideDialog(): the closing leads to the rejection below,
                       // which may only take effect if nothing has been selected.
                       chosen.resolve(selected);
                       game.ui->hideDialog(shown, true);
                   } });
    return game.ui->showOnce(dialog).then([chosen](bool closed) {
        // If the game closes the dialog, that is no decision of the manager, so the requests are kept.
        chosen.reject(closed ? Failure(Err::CANCELLED) : Failure(Failure::Kind::Refused));
        return chosen.promise();
    });
}

Promise<MiniGameFacebook::Requests> MiniGameFacebook::showRequests(Requests requests)
{
    if (!_requestsDialog)
        _requestsDialog
            = choose(game, game.theme().createFacebookRequestsDialog(), std::move(requests)).always(life(), [this] {
                  _requestsDialog.reset();
              });
    return *_requestsDialog;
}

// Returns the first fault found. If "life" is a known type, "send_life" is valid, while
// "gift_life" and a bare "life" both give "prefix", because typeIn() finds the type in either.
const char* MiniGameFacebook::faultOf(const FacebookRequest& request)
{
    if (request.data.empty() || request.fromId.empty())
        return "data";
    if (!typeOf(request))
        return "type";
    return request.data.starts_with(ASK) || request.data.starts_with(SEND) ? nullptr : "prefix";
}

// Requests that could not be answered or credited are kept by the network for another attempt.
Promise<> MiniGameFacebook::acceptRequests(Requests requests)
{
    std::erase(requests, nullptr);
    log<MiniGameFacebook>().info("acceptRequests:", requests.size());
    // Each request goes into one of three groups: invalid ones are deleted at once, questions are
    // collected by type, and gifts are confirmed together.
    Requests gifts, useless;
    std::map<std::string, Requests> questions;
    for (const auto& request : requests) {
        if (const char* const fault = faultOf(*request)) {
            log<MiniGameFacebook>().warn(std::string("acceptRequests: invalid request ") + fault, request->data);
            useless.push_back(request);
        } else if (request->data.starts_with(ASK)) {
            questions[typeIn(request->data)].push_back(request);
        } else {
            gifts.push_back(request);
        }
    }
    consumeRequests(useless);

    // A failure in one group doesn't stop the others. The last one is kept and thrown at the end,
    // when the groups that succeeded have already been deleted from the network.
    std::optional<Failure> failed;
    const auto remember = [&failed](const Failure& failure) { failed = failure; };
    for (const auto& [type, asked] : questions)
        co_await answer(type, asked).otherwise(life(), remember);
    if (!gifts.empty())
        co_await confirm(gifts).otherwise(life(), remember);
    if (failed)
        throw *failed;
    // Reached only if no group has failed. It gets the whole selection, including the requests
    // found invalid above.
    co_await handleAcceptedRequests(requests);
}

Promise<> MiniGameFacebook::answer(std::string type, Requests questions)
{
    Ids ids;
    for (const auto& question : questions)
        ids.push_back(question->fromId);
    // If sending fails or is cancelled, the function ends here, before the questions are deleted,
    // so they can be answered later.
    co_await sendRequest(std::string(SEND) + type, getRequestSendMessage(type), ids);
    consumeRequests(questions);
}

// The server credits the gifts and returns the member's new data.
Promise<> MiniGameFacebook::confirm(Requests gifts)
{
    for (const auto& gift : gifts)
        game.member->addAction("/facebook/confirm",
            { { "id", gift->id }, { "from", gift->fromId }, { "type", "confirm_" + typeIn(gift->data) },
                { "facebookAuth", nullptr } });
    // The actions must be added before this call, and the limits saved and the gifts deleted after
    // it. If it fails, neither happens, and the gifts can be confirmed again.
    co_await game.member->reload();
    for (const auto& gift : gifts)
        saveConfirmRequest(*gift);
    consumeRequests(gifts);
}

void MiniGameFacebook::consumeRequests(const Requests& requests)
{
    game.external().facebook->consumeRequests(requests);
}

Promise<MiniGameFacebook::Friends> MiniGameFacebook::showSelectFriends()
{
    if (!_friendsDialog)
        _friendsDialog = selectFriends().always(life(), [this] { _friendsDialog.reset(); });
    return *_friendsDialog;
}

Promise<MiniGameFacebook::Friends> MiniGameFacebook::selectFriends()
{
    // Turns every Failure of the log-in, the permission or the loading into a cancellation, so
    // callers treat it like a closed dialog. The real cause is only in the log.
    try {
        co_await checkIsConnected();
        co_await checkFriendsPermission();
    } catch (const Failure& failure) {
        log<MiniGameFacebook>().info("selectFriends:", failure);
        throw Failure(Err::CANCELLED);
    }
    // The dialog gets its own copy of the list, so replacing the member's friends meanwhile
    // doesn't change what it offers.
    co_return co_await choose(game, game.theme().createFacebookFriendsDialog(), friends());
}

Promise<> MiniGameFacebook::checkFriendsPermission()
{
    if (!friends().empty())
        co_return;
    auto& facebook = *game.external().facebook;
    // Must succeed before the friends are loaded; if it fails, the list stays empty and the
    // failure goes to the caller.
    co_await facebook.withPermissions({ "user_friends" });
    game.member->me->facebookFriends = co_await facebook.getFriends();
}

Ref<VMiniGameFacebookShareDialog> MiniGameFacebook::getShareDialog()
{
    return game.ui->getDialog<VMiniGameFacebookShareDialog>(
        [&theme = game.theme()] { return theme.createFacebookShareDialog(); });
}

Promise<Ref<Texture>> MiniGameFacebook::getShareTexture(const std::string& type)
{
    return game.assets->loadTexture("fb/" + type);
}

Promise<bool> MiniGameFacebook::showShare(Share options)
{
    const auto& type = options.type;
    // Refers to the local `options`, so it must not be called after showShare() has returned. For
    // this reason the tweet's text is fetched when tweetFn is created. For a type "win",
    // ".postTitle" reads "fb.share.win.postTitle".
    const auto text = [&](const char* part) { return game.lang.t("fb.share." + type + part, options.textParams); };
    // The post has no link when the game has no public address.
    const std::string home(game.config["mainUrl"].text());
    // Without a picture of its own, a post of type "win" at version 3 uses
    // "facebook/share/win.jpg?v=3" below publicUrl().
    const FacebookAPI::Post post {
        .title = text(".postTitle"),
        .message = text(".postText"),
        .url = home.empty() ? home : home + options.uri,
        .picture
        = options.picture.empty() ? publicUrl() + "facebook/share/" + type + ".jpg" + publicParams() : options.picture,
        .to = options.to,
        .ref = options.ref,
    };
    const auto dialog = getShareDialog();
    dialog->showTitle(text(".dialogTitle"));
    dialog->message->setText(text(".dialogText"));
    dialog->addImageLoader(getShareTexture(type));

    const Deferred<bool> shared;
    // Resolves before hiding the dialog, because the closing resolves the same promise with false,
    // and the first result must count.
    const auto end = [this, shared, shown = dialog.get()] {
        shared.resolve(true);
        game.ui->hideDialog(shown);
    };
    // The manager may have to log in first. If he closes the dialog meanwhile, nothing is shared.
    const Action shareFn = [=, this] {
        const auto ask = [=, this] {
            return shared.promise().completed() ? Promise<>(rejectedWith(Err::CANCELLED))
                                                : share(type, post).then(life(), end);
        };
        // `end` runs only after a successful share(), so a failure is handled without closing the
        // dialog from here.
        return checkIsConnected().then(life(), ask).otherwise(game.errors->getHandleError());
    };
    dialog->setup({
        .shareFn = game.external().facebook->isAvailable() ? shareFn : nullptr,
        .tweetFn = [=, this, message = text(".tweet")] { return tweet(type, message, post.url).then(life(), end); },
    });
    game.ui->showDialog(dialog, false);
    dialog->promise().after([shared] { shared.resolve(false); });
    return shared.promise();
}

Promise<Value> MiniGameFacebook::share(std::string type, FacebookAPI::Post post)
{
    // Checked here too, because share() can also be called without the dialog.
    co_await checkIsConnected();
    const Value result = co_await game.external().facebook->share(post);
    // Here `total` is the number of the manager's known friends, not of the recipients.
    game.member->addAction("/facebook/share", { { "total", friends().size() }, { "type", type } });
    // The recipients "12" and "34" become "12,34"; without recipients the value is empty.
    const Value to = post.to.empty() ? Value() : Value(StringUtils::join(post.to, ","));
    game.external().analytics->event("facebook", "share_" + type, { { "to", to } });
    co_return result;
}

// The result is unknown, so the tweet counts as sent.
Promise<> MiniGameFacebook::tweet(const std::string& type, const std::string& message, const std::string& url)
{
    game.external().twitter->tweet({ .text = message, .url = url });
    game.external().analytics->event("twitter", "tweet_" + type);
    return resolvedWith();
}

Promise<Value> MiniGameFacebook::openGraph(FacebookAPI::Story story)
{
    // Must precede checkIsConnected(), which would start a log-in to link an account. With a
    // linked account whose session is invalid, that log-in still takes place.
    if (game.member->me->facebookId.empty())
        throw Failure(Err::FACEBOOK_SESSION_REQUIRED);
    co_await checkIsConnected();
    co_return co_await game.external().facebook->openGraph(story);
}

Promise<Value> MiniGameFacebook::openGraphType(
    const std::string& type, std::string action, std::string object, Value textParams, std::string path)
{
    // For a type "win", the texts are "fb.og.win.title" and "fb.og.win.text", and the picture is
    // "facebook/opengraph/win.jpg".
    return openGraph({
        .title = game.lang.t("fb.og." + type + ".title", textParams),
        .image = publicUrl() + "facebook/opengraph/" + type + ".jpg" + publicParams(),
        .description = game.lang.t("fb.og." + type + ".text", textParams),
        .action = std::move(action),
        .object = std::move(object),
        .path = std::move(path),
    });
}

const MiniGameFacebook::Friends& MiniGameFacebook::friends() const { return game.member->me->facebookFriends; }

// Keeps the known friends when the network doesn't report any.
Promise<bool> MiniGameFacebook::updateFriends()
{
    auto& facebook = *game.external().facebook;
    if (!facebook.withFriends)
        co_return true;
    try {
        // A failure leaves before the assignment, so the former list stays, and the caller gets
        // false instead of an exception.
        game.member->me->facebookFriends = co_await facebook.getFriends();
    } catch (const Failure& failure) {
        log<MiniGameFacebook>().warn("updateFriends: failed", failure);
        co_return false;
    }
    co_return true;
}

const Ref<FacebookFriend>& MiniGameFacebook::me()
{
    if (_self)
        return _self;
    const auto& member = *game.member->me;
    if (!member.facebookId.empty()) {
        // The list of friends can contain the manager himself, under his id or as "me". That entry
        // is preferred to a new one.
        const auto isMe = [&](const auto& each) { return each->id == "me" || each->id == member.facebookId; };
        if (const auto found = std::ranges::find_if(friends(), isMe); found != friends().end())
            return _self = *found;
    }
    // Without a linked account and a pseudo, he gets the id "me" and the name "!Player".
    _self = make<FacebookFriend>();
    _self->id = member.facebookId.empty() ? "me" : member.facebookId;
    _self->name = member.pseudo.empty() ? NOBODY : member.pseudo;
    return _self;
}

Ref<FacebookFriend> MiniGameFacebook::getFriend(const std::string& friendId) const
{
    return game.member->getFacebookFriend(friendId);
}

}
