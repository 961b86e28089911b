/*
 * Keeps one local record with a name, an id, a token and the services in use, and fills it by
 * logging in to the server. logIn() first gets the manager's consent, by a prompt for the name or
 * a plain confirmation, then exchanges the name for an id and a token. Declining throws, which
 * skips the rest of the calling coroutine, so nothing after the question happens.
 */
#include "app/TrialAccount.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/StringUtils.h"
#include "core/transport/Http.h"
#include "framework/MiniGame.h"
#include "framework/Roots.h"
#include "runtime/display/Stage.h"
#include "services/device/DeviceAPI.h"

namespace app {

constexpr double DIALOG_HEIGHT = 250;

const Lang& TrialAccount::lang() { return Roots::current().running()->lang; }

bool TrialAccount::canAsk()
{
    // No game may be running yet, so the pointer is checked before its texts.
    const auto& root = Roots::current().running();
    return root && root->lang.has("lib.trial.title");
}

std::string TrialAccount::titleOf(const std::string& service)
{
    return lang().t("lib.trial.title", { { "service", lang().t("lib.login.services." + service) } });
}

TrialAccount::TrialAccount(Ref<DeviceAPI> device, std::string graphUrl)
    : _device(std::move(device))
    , _graphUrl(std::move(graphUrl))
    , _stored(make<LocalData>("account"))
{
}

// The coroutines here take their strings by value, because a reference could dangle once they are
// suspended.
Promise<> TrialAccount::logIn(std::string service)
{
    if (name().empty())
        co_await askName(service);
    else
        co_await ask(service, lang().t("lib.trial.known", { { "name", name() } }), lang().t("lib.login.signin"));
    const Value account = co_await graph("/login", { { "name", name() } });
    _stored->data().set("id", account["id"]);
    _stored->data().set("token", account["token"]);
    _stored->data().at("services").set(service, true);
    _stored->save().silent();
}

Promise<> TrialAccount::askName(std::string service)
{
    const AlertField field { lang().t("lib.trial.name"), false,
        [](const std::string& typed) { return !StringUtils::trim(typed).empty(); } };
    const auto typed = co_await _device->showPrompt({ field }, lang().t("lib.trial.text"), titleOf(service),
        DIALOG_HEIGHT, lang().t("lib.login.signin"), lang().t("lib.general.cancel"));
    // Only set in memory: logIn() saves it after the server has answered. If that call fails, the
    // next attempt finds the name and asks for a confirmation instead.
    _stored->data().set("name", StringUtils::trim(typed.at(0)));
}

void TrialAccount::logOut(const std::string& service)
{
    _stored->data().at("services").remove(service);
    // Clearing also drops the name, so the next logIn() prompts for it again. While another
    // service remains, the name, id and token stay.
    if (_stored->data()["services"].size() == 0)
        _stored->clear();
    _stored->save().silent();
}

Promise<> TrialAccount::ask(std::string service, std::string question, std::string accept)
{
    // The question may hold the name that was typed.
    const auto text = StringUtils::htmlspecialchars(question);
    if (!co_await _device->showConfirm(text, titleOf(service), accept, lang().t("lib.general.cancel")))
        throw Failure(Err::CANCELLED);
}

void TrialAccount::show(UIContainer& window) const
{
    window.addTo(_device->system().stage(), Roots::current().running()->life());
}

Promise<Value> TrialAccount::graph(std::string path, Value fields)
{
    co_await _device->life(); // ends with the game, whose texts the callers use afterwards
    // `fields` is this call's own copy, so the token doesn't get into the caller's value.
    fields.set("access_token", token());
    co_return Http::jsonIn(co_await Http::request("POST", _graphUrl + path, fields));
}

}
