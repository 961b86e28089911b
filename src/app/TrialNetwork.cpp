/*
 * Plays a social network by combining dialogs of the shared account with calls to its server.
 * Identity and token come from the account; only the list of granted permissions is kept here.
 * Each dialog comes before the call that it is about, and declining throws, so that call is never
 * made.
 */
#include "app/TrialNetwork.h"

#include "core/ArrayUtils.h"
#include "core/Await.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "runtime/Numbers.h"

namespace app {

constexpr auto FRIENDS_SERVICE = "facebook";
// The time after which friends have answered a request.
constexpr Millis ANSWERED = 4s;

TrialNetwork::TrialNetwork(Ref<TrialAccount> account)
    : _account(std::move(account))
    , _granted(make<LocalData>("network"))
{
}

bool TrialNetwork::isLoggedIn() const { return _account->isLoggedIn(FRIENDS_SERVICE); }

FacebookExtension::Token TrialNetwork::token() const
{
    Token token { .text = _account->token(), .userId = _account->id() };
    for (const Value& permission : _granted->data()["permissions"].items())
        token.permissions.emplace_back(permission.text());
    return token;
}

// A manager who is logged in already is only asked for the additional permissions.
Promise<> TrialNetwork::login(std::vector<std::string> permissions)
{
    if (isLoggedIn()) {
        const auto& lang = TrialAccount::lang();
        co_await _account->ask(FRIENDS_SERVICE, lang.t("lib.trial.friends"), lang.t("lib.trial.allow"));
        // The list stored below replaces the old one, so earlier permissions have to be merged in
        // or they would be lost.
        permissions = ArrayUtils::merge(permissions, token().permissions);
    } else {
        co_await _account->logIn(FRIENDS_SERVICE);
    }
    // The server comes first: if this call fails, the exception leaves the local list unchanged.
    co_await _account->graph(
        "/me/permissions", { { "method", "post" }, { "permissions", StringUtils::join(permissions, ",") } });
    _granted->data().set("permissions", std::vector<Value>(permissions.begin(), permissions.end()));
    _granted->save().silent();
}

void TrialNetwork::logout()
{
    _account->logOut(FRIENDS_SERVICE);
    _granted->clear();
}

Promise<> TrialNetwork::showRequest(std::vector<std::string> recipients, std::string message, std::string data)
{
    // The same joined ids serve twice, to look up the people and to address the request.
    const auto ids = StringUtils::join(recipients, ",");
    // The recipients are only ids, so the names for the question have to be fetched before it is
    // asked.
    const Value people = co_await _account->graph("/", { { "ids", ids } });
    std::vector<std::string> names;
    for (const auto& [id, person] : people.entries())
        names.emplace_back(person["name"].text());
    const auto& lang = TrialAccount::lang();
    co_await _account->ask(FRIENDS_SERVICE,
        lang.t("lib.trial.request", { { "names", StringUtils::join(names, ", ") }, { "message", message } }),
        lang.t("lib.fb.requests.send"));
    const Value sent
        = co_await _account->graph("/me/apprequests", { { "method", "post" }, { "to", ids }, { "data", data } });
    // The server decides whether friends answer. The signal then follows after the delay, and
    // showRequest() doesn't wait for it.
    if (sent["isAnswered"])
        Loop::current().after(life(), ANSWERED, [this] { signalRequested.dispatch(); });
}

Promise<std::string> TrialNetwork::share(std::string, std::string, std::vector<std::string>)
{
    const auto& lang = TrialAccount::lang();
    co_await _account->ask(FRIENDS_SERVICE, lang.t("lib.trial.share"), lang.t("lib.fb.share"));
    // The made-up id joins the account's id and the current time, so shares at different times get
    // different ids.
    co_return _account->id() + "_" + toText(TimeUtils::now());
}

}
