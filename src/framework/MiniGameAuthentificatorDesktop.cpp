/*
 * Finds out who plays on a shared computer and keeps the accepted login for the next start.
 * login() tries the program's arguments, the stored login and a code already in the member's
 * record, in this order, and asks only if all are missing. The chosen way fills the member's
 * record, from which getConnectParameters() builds the request. Once the server has accepted it,
 * postLogin() writes the id and the code to the local data that login() reads at the next start.
 */
#include "framework/MiniGameAuthentificatorDesktop.h"

#include "core/Lang.h"
#include "core/transport/Http.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "runtime/text/Characters.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace framework {

MiniGameAuthentificatorDesktop::MiniGameAuthentificatorDesktop(MiniGame& root, std::string accountUrl)
    : MiniGameAuthentificator(root)
    , _accountUrl(std::move(accountUrl))
    , _shared(root.external().device->getLocalData("auth_desktop"))
{
}

std::string MiniGameAuthentificatorDesktop::text(std::string_view key, std::string_view usual) const
{
    return game.lang.st(usual, key);
}

// The id may be empty, since a login by email or code yields only the code; the connect request
// then carries a null id.
void MiniGameAuthentificatorDesktop::setLogin(const std::string& memberId, const std::string& code)
{
    // The code tells whether the manager changes. With the same code, as after a reconnection, his
    // unsaved changes are kept.
    auto& me = *game.member->me;
    // Drops the unsaved changes of the former manager.
    if (me.c != code) {
        me.data = Value::record();
        me.oldData = {};
        me.actions = Value::list();
    }
    me.memberId = memberId;
    me.c = code;
    // Otherwise getConnectParameters() would send the former manager's Facebook account along with
    // the new code.
    me.facebookId.clear();
}

void MiniGameAuthentificatorDesktop::deleteStoredLogin()
{
    _shared->clear();
    // Not awaited: the data in memory is already empty, and the login goes on while the file is
    // written.
    _shared->save().silent();
}

// A login shortcut starts the game with the arguments "m", the member's id, "c" and the login code.
Promise<> MiniGameAuthentificatorDesktop::login()
{
    // The stored data must be loaded before it is read below, or a known manager would be asked
    // again.
    co_await _shared->load();
    const auto& arguments = game.external().device->invokeArguments();
    const Value& known = _shared->data();
    // Only exactly four arguments count, such as "m", "17", "c", "abc". They win over the stored
    // login, and postLogin() replaces it with them once the server accepts.
    if (arguments.size() == 4 && arguments[0] == "m" && arguments[2] == "c") {
        setLogin(arguments[1], arguments[3]);
    } else if (known["memberId"]) {
        setLogin(known["memberId"].toText(), known["c"].toText());
    } else if (game.member->me->c.empty()) { // otherwise the manager has just changed to this account
        // The texts of the dialogs are needed now, before the login.
        co_await game.booter->loadLanguage();
        // A failed way brings the question back, so login() completes only after one has
        // succeeded.
        while (!co_await chooseLogin()) { }
    }
}

Promise<bool> MiniGameAuthentificatorDesktop::chooseLogin()
{
    using Self = MiniGameAuthentificatorDesktop;
    // The shown text is also the key by which the answer is matched to its method, so no two ways
    // may have the same text in a language; the first would be taken for both.
    const std::array<std::pair<std::string, Promise<> (Self::*)()>, 4> ways {
        std::pair { text("lib.login.fb", "Login with Facebook"), &Self::loginWithFacebook },
        std::pair { text("lib.login.email", "Login with email"), &Self::loginWithEmail },
        std::pair { text("lib.login.code", "Login with code"), &Self::loginWithCode },
        std::pair { text("lib.login.new", "New user"), &Self::loginAnew },
    };
    std::vector<AlertOption> options;
    for (const auto& [name, way] : ways)
        options.emplace_back(name);
    try {
        const auto chosen = co_await game.external().device->showSelect(
            options, text("lib.login.options.text", "Select an option"), text("lib.login.title", "Log in"));
        const auto way = std::ranges::find(ways, chosen.text, [](const auto& each) { return each.first; });
        // An answer that matches no way counts as a failed attempt, and the question is shown
        // again.
        if (way == ways.end())
            co_return false;
        // Awaited inside the try block, so that a failure of the chosen way ends in the catch
        // below instead of ending the boot.
        co_await (this->*way->second)();
        co_return true;
    } catch (const Failure& failure) {
        log<MiniGameAuthentificatorDesktop>().info("login: failed", failure);
    }
    co_return false;
}

// Sets no login code. The server recognises the manager by the Facebook id and token, which
// getConnectParameters() adds to the request.
Promise<> MiniGameAuthentificatorDesktop::loginWithFacebook()
{
    deleteStoredLogin();
    auto& network = *game.external().facebook;
    auto& me = *game.member->me;
    // The first round logs in without force. If the profile can't be read, the second round forces
    // a new login. If that doesn't help either, the login still counts, only without name and
    // language.
    for (const bool again : { false, true }) {
        try {
            const auto login = co_await network.login(again);
            me.facebookId = login.id;
            me.facebookAuth = login.token;
        } catch (const Failure&) {
            log<MiniGameAuthentificatorDesktop>().warn("login: facebook connect required");
            // A failed login ends both rounds and returns to the choice in chooseLogin().
            throw;
        }
        if (co_await loadProfile())
            break;
    }
    co_await game.facebook->updateFriends();
}

Promise<bool> MiniGameAuthentificatorDesktop::loadProfile()
{
    try {
        const Value profile = co_await game.external().facebook->getInfo();
        auto& me = *game.member->me;
        me.pseudo = profile["name"].toText();
        // A locale "fr_FR" gives "fr". An empty locale gives an empty text, and a language that
        // the game doesn't offer leaves the present one unchanged.
        const auto language = profile["locale"].toText().substr(0, 2);
        if (std::ranges::count(game.options.languages, language))
            me.language = language;
        co_return true;
    } catch (const Failure& failure) {
        log<MiniGameAuthentificatorDesktop>().info("login: no profile", failure);
    }
    co_return false;
}

// The limit itself is too short: with 4, "abcd" is refused and "abcde" passes. It counts
// characters rather than bytes, so an accented letter doesn't count twice.
static Fn<bool(const std::string&)> longerThan(std::size_t length)
{
    return [length](const std::string& typed) { return toCharacters(typed).size() > length; };
}

// The request is not logged, since it contains the password.
Promise<> MiniGameAuthentificatorDesktop::loginWithEmail()
{
    constexpr std::size_t SHORTEST = 4;
    const std::vector<AlertField> fields {
        { text("lib.login.options.emailField", "Email"), false, longerThan(SHORTEST) },
        { text("lib.login.options.passwordField", "Password"), true, longerThan(SHORTEST) },
    };
    const auto typed = co_await game.external().device->showPrompt(fields,
        text("lib.login.options.credentials", "Credentials"), text("lib.login.title", "Log in"), 200,
        text("lib.login.button", "Ok"), text("lib.general.cancel", "Cancel"));
    // The answers come in the order of the fields: first the email, then the password.
    const Value form { { "email", typed.at(0) }, { "mdp", typed.at(1) }, { "server", game.config["serverId"] } };
    const Value reply
        = Http::jsonIn(co_await Http::request("POST", _accountUrl + "generate_c.php", form, false, 0ms, false));
    // A reply without a code is a refusal. Its error text goes to the log in chooseLogin(), and
    // the manager can choose again.
    if (!reply["c"])
        throw Failure(reply["error"].toText());
    // Deleted only now, so that a refused password changes nothing. The service returns no member
    // id, so it stays empty.
    deleteStoredLogin();
    setLogin("", reply["c"].toText());
}

Promise<> MiniGameAuthentificatorDesktop::loginWithCode()
{
    // A code needs at least 21 characters to pass. This is the only check here; whether the code
    // is valid shows when the game connects.
    constexpr std::size_t SHORTEST = 20;
    const std::vector<AlertField> fields {
        { text("lib.login.options.codeField", "Code"), false, longerThan(SHORTEST) },
    };
    const auto typed = co_await game.external().device->showPrompt(
        fields, text("lib.login.options.code", "Enter code"), text("lib.login.title", "Log in"));
    deleteStoredLogin();
    setLogin("", typed.at(0));
}

Promise<> MiniGameAuthentificatorDesktop::postLogin()
{
    const auto& me = *game.member->me;
    // The id and the code must be stored together: login() recognises a stored login by the id but
    // needs the code to connect.
    _shared->data().set("memberId", me.memberId);
    _shared->data().set("c", me.c);
    return _shared->save();
}

Value MiniGameAuthentificatorDesktop::getConnectParameters(bool isFirstConnection)
{
    auto parameters = MiniGameAuthentificator::getConnectParameters(isFirstConnection);
    const auto& me = *game.member->me;
    // A login by code or email has emptied the id through setLogin(), so its request goes out
    // without these fields.
    if (!me.facebookId.empty()) {
        parameters.set("facebookId", me.facebookId);
        parameters.set("facebookAuth", me.facebookAuth);
        parameters.set("facebookRef", game.config["query"]["fb_source"]);
    }
    return parameters;
}

}
