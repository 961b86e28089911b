/*
 * Compares the versions of the legal texts in the configuration with those stored on the device,
 * and opens a dialog where the stored one is older or was marked as deleted. The constructor
 * completes the stored data, init() the configuration, and promptConsent() then chooses the
 * dialogs by `mode`. Each accepted dialog ends in consent(), which writes the version, clears the
 * marks of a deletion and saves.
 */
#include "services/privacy/PrivacyAPI.h"

#include "core/Await.h"
#include "core/Lang.h"
#include "core/ObjectUtils.h"
#include "core/TimeUtils.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "runtime/display/Stage.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/network/NetworkAPI.h"

namespace services {

constexpr double WIDTH = 400, HEIGHT = 180, POLICY_HEIGHT = 280;

PrivacyAPI::PrivacyAPI(double initialTouVersion, double initialPPVersion)
    : _shared(make<LocalData>("privacy"))
{
    const auto never = Value::record({ { "version", 0 }, { "date", 0 } });
    const auto first = Value::record({ { "both", never }, { "tou", never }, { "pp", never } });
    // Gives each text a record even on a first start, because consent() and deleteData() write
    // into these records. It must come before the initial consents below.
    _shared->data() = ObjectUtils::extendDeep(first, _shared->data());
    if (initialTouVersion > 0)
        initialConsent("tou", initialTouVersion);
    if (initialPPVersion > 0)
        initialConsent("pp", initialPPVersion);
}

void PrivacyAPI::init(const Value& cfg)
{
    if (!cfg.isRecord())
        return;
    const auto page = [&](const char* path) { return Value::record({ { "version", 0 }, { "url", site + path } }); };
    const auto usual = Value::record({ { "mode", "both" }, { "buttons", false }, { "both", page("/tou.php") },
        { "tou", page("/tou.php") }, { "pp", page("/policy.php") } });
    // The configuration is laid over the defaults, so a block that names only a version still gets
    // a page and a mode.
    _config = ObjectUtils::extendDeep(usual, cfg);
}

double PrivacyAPI::isDeleted() const { return _shared->data()["deleted"].number(0); }

bool PrivacyAPI::isUpdated(const std::string& type) const
{
    // With version 2 stored, a configured 3 counts as an update, but a configured 1 doesn't.
    return _shared->data()[type]["version"].number(0) < _config[type]["version"].number(0);
}

bool PrivacyAPI::isAccepted(const std::string& type) const
{
    // There are two marks of deletion, one for all the data and one for each text. Accepting "tou"
    // clears the common mark, and the text's own mark then still keeps "pp" unaccepted.
    return !isDeleted() && !_shared->data()[type]["deleted"] && !isUpdated(type);
}

bool PrivacyAPI::requiresConsent() const
{
    if (!_config.isRecord())
        return false;
    // This comes before the look at `mode`, so that deleted data stops the game offline even when
    // no consent is configured.
    if (isDeleted() && !external()->network->isConnected())
        return true;
    return _config["mode"] && !isAccepted("both");
}

bool PrivacyAPI::consent(const std::string& type, double version)
{
    // Accepting both also counts for each single text, so a later change of `mode` to "separate"
    // doesn't ask again for the same version.
    if (type == "both") {
        consent("tou", version);
        consent("pp", version);
    }
    log<PrivacyAPI>().info("consent:", type, version);
    auto& data = _shared->data();
    data.remove("deleted");
    auto& accepted = data.at(type);
    accepted.remove("deleted");
    // A lower version never replaces a higher one: with 3 stored, a consent to 2 leaves 3. The
    // date is renewed all the same.
    accepted.set("version", std::max(accepted["version"].number(0), version));
    accepted.set("date", TimeUtils::now());
    log<PrivacyAPI>().info("consent: written", type, accepted["version"], accepted["date"]);
    _shared->save();
    return true;
}

bool PrivacyAPI::initialConsent(const std::string& type, double version)
{
    // consent() would clear the mark of the deletion, so versions handed to the constructor at a
    // later start would undo it.
    if (!isDeleted())
        return consent(type, version);
    log<PrivacyAPI>().info("initialContent: was revoked");
    return false;
}

void PrivacyAPI::deleteData()
{
    auto& data = _shared->data();
    data.set("deleted", TimeUtils::now());
    // The accepted versions stay; the marks alone make isAccepted() false.
    for (const auto* type : { "both", "tou", "pp" })
        data.at(type).set("deleted", TimeUtils::now());
    _shared->save();
}

Promise<bool> PrivacyAPI::promptConsent(Game game)
{
    _game = std::move(game);
    const auto mode = _config["mode"].text();
    // The dialogs are awaited inside the try block, so a failure in them ends in the log and in
    // false. If the first of two separate dialogs fails, the second isn't shown.
    try {
        if (isDeleted() && !external()->network->isConnected()) {
            showSupport(_game, make<Alert>(WIDTH, HEIGHT), _game.lang->t("lib.privacy.deleted.textOffline"));
            // The message can lead to the support, but the caller goes on waiting, so the game
            // doesn't start with deleted data.
            co_return co_await _never.promise();
        }
        if (mode == "separate") {
            co_await prompt("tou");
            co_return co_await prompt("pp");
        }
        if (mode == "both")
            co_return co_await prompt("both");
    } catch (const Failure& failure) {
        log<PrivacyAPI>().error("promptConsent: failed", failure);
    }
    co_return false;
}

Promise<bool> PrivacyAPI::checkLegacy(const Value& privacySettings, Game game)
{
    init(privacySettings);
    return promptConsent(std::move(game));
}

Promise<bool> PrivacyAPI::prompt(std::string type)
{
    return isAccepted(type) ? resolvedWith(false) : openDialog(std::move(type));
}

// Takes the type by value, as the coroutine still needs it after the manager has answered.
Promise<bool> PrivacyAPI::openDialog(std::string type)
{
    const auto& lang = *_game.lang;
    const auto key = "lib.privacy." + type;
    const auto alert = make<Alert>(WIDTH, type == "pp" ? POLICY_HEIGHT : HEIGHT);
    alert->addTo(*_game.stage, life());
    auto message = lang.t(key + ".message", { { "developer", _game.developer }, { "game", _game.name } });
    if (_config["buttons"]) {
        for (const std::string page : { "tou", "pp" }) {
            // "both" gets a button for each page, a single text just its own.
            if (type == page || type == "both")
                alert->addButton(lang.t("lib.privacy." + page + ".button"), [this, page] { openPage(page); });
        }
    } else {
        // Without buttons the whole message is the link, and for "both" it opens the one page
        // configured under that name.
        message = "<a>" + message + "</a>";
        alert->labelMessage().setHandCursor(true);
        onClick(alert->life(), alert->labelMessage(), [this, type] { openPage(type); });
    }
    co_await alert->show(message, lang.t(key + (isUpdated(type) ? ".titleUpdate" : ".titleFirst")),
        { lang.t(key + ".accept"), Palette::INK, Palette::GRASS });
    // Reached only after show() has succeeded; if it fails, nothing is stored and the dialog comes
    // again. Storing the configured version makes isUpdated() false.
    co_return consent(type, _config[type]["version"].number(0));
}

void PrivacyAPI::openPage(const std::string& type) { external()->device->openPage(_config[type]["url"].toText()); }

void PrivacyAPI::showDeleted(const Game& game, Millis time, Fn<void()> restore)
{
    const auto alert = make<Alert>(WIDTH, HEIGHT);
    if (!restore || time <= 0ms)
        return showSupport(game, alert, game.lang->t("lib.privacy.deleted.textPermanent"));
    // This button must be added before showSupport(), which shows the alert. It holds a plain
    // pointer, since a Ref kept by the alert's own button would keep the alert alive. The
    // restoring starts once the alert is hidden.
    alert->addButton(game.lang->t("lib.privacy.deleted.restore"),
        [alert = alert.get(), restore] { alert->hide().then([restore] { restore(); }); });
    // The time is written into the text once and doesn't count down while the alert is open.
    const auto left = TimeUtils::time(time, "{d}" + game.lang->st("d", "lib.time.d") + " {h}:{m}:{s}");
    showSupport(game, alert, game.lang->t("lib.privacy.deleted.textRestorable", { { "time", left } }));
}

// Shows a message whose last button leads to the support.
void PrivacyAPI::showSupport(const Game& game, const Ref<Alert>& alert, const std::string& text)
{
    alert->addTo(*game.stage, life());
    // The callback keeps its own copy of goSupport, because `game` is the caller's and may be gone
    // when the manager answers.
    alert->show(text, game.lang->t("lib.privacy.deleted.title"), game.lang->st("Support", "lib.general.support"))
        .then([goSupport = game.goSupport] { goSupport(); });
}

}
