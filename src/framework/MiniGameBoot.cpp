/*
 * Runs the boot as a chain of coroutines: basic setup and configuration, the network and build
 * checks, then language, login and assets side by side, and last the game's own setup. A failure
 * that a step doesn't handle itself travels up to load(), which shows a dialog and reboots. A step
 * that must hold the boot for good awaits the promise of _never, which is not resolved anywhere in
 * this class. loadLanguage() is called from several steps that may overlap, so it has to cope with
 * results that arrive late.
 */
#include "framework/MiniGameBoot.h"

#include "core/Err.h"
#include "core/LangUtils.h"
#include "core/ObjectUtils.h"
#include "core/Program.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "core/windows/Palette.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePayments.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameSound.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/Roots.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/config/ConfigAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/offerwall/OfferWallAPI.h"
#include "services/privacy/PrivacyAPI.h"
#include "services/videos/VideosAPI.h"

#include <algorithm>
#include <numeric>

namespace framework {

// The share of each step in the loading bar.
constexpr std::array WEIGHTS { 0.2, 0.5, 0.1, 0.2 };

void MiniGameBoot::construct()
{
    if (!Roots::current().boot)
        throw Failure(Failure::Kind::Exception, "MiniGameBoot: MiniGame.boot cannot be null");
    auto& device = *game.external().device;
    device.signalDeactivated.listen(life(), [this] { _left = TimeUtils::now(); });
    device.signalActivated.listen(life(), [this] {
        // The limit is compared in milliseconds. Because the difference is taken as absolute, a
        // clock that was set back by at least the limit in the meantime also leads to a reboot.
        const auto limit = game.options.rebootAfterInactivity;
        if (limit && game.external().device->isAir() && std::abs(TimeUtils::now() - _left) >= limit->count())
            reboot();
    });
}

Promise<> MiniGameBoot::load()
{
    log<MiniGameBoot>().info("load");
    _started = TimeUtils::now();
    warnOfTesting();
    game.external().analytics->event("boot", "load");

    // C++ allows no co_await inside a catch handler, so the failure is copied out and dealt with
    // afterwards. onLoadError() ends by awaiting a promise that never completes, so onAuthReady()
    // is reached only after a successful load.
    std::optional<Failure> failure;
    try {
        co_await loadAll();
    } catch (const Failure& caught) {
        failure = caught;
    }
    if (failure)
        co_await onLoadError(*failure);
    onAuthReady();
}

void MiniGameBoot::warnOfTesting()
{
    std::string names;
    for (const auto& name : game.testing->getUnsafeValues())
        names += (names.empty() ? "" : ", ") + name;
    // The alert isn't awaited; the boot goes on behind it.
    if (!names.empty())
        game.external().device->showAlert("WARNING: release build with dangerous testing values: " + names).silent();
}

Promise<> MiniGameBoot::loadAll()
{
    co_await loadInit();
    co_await withNetwork();
    co_await validateBuild();
    // loadLogged() is chained to the login alone, so it can begin while assets are still loading.
    // The game's own setup starts after all three branches.
    co_await all(loadLanguage(), login().then(life(), [this] { return loadLogged(); }), loadAssets());
    log<MiniGameBoot>().time("setup");
    co_await game.loadSetup();
    log<MiniGameBoot>().timeEnd("setup");
    co_await onLoadComplete();
}

void MiniGameBoot::progress(Step step, double progress)
{
    // A step finds its weight by its position, so Step and WEIGHTS must keep the same order. With
    // configuration and login finished and half of the assets loaded, the bar gets 0.2 + 0.5 * 0.5
    // + 0.1 = 0.55, whichever of them came first.
    _progress[step] = progress;
    game.ui->progressSplash(std::inner_product(WEIGHTS.begin(), WEIGHTS.end(), _progress.begin(), 0.0));
}

Promise<> MiniGameBoot::loadInit()
{
    // The parameter is removed from the query once it has been read. A testing value is assigned
    // after it and therefore wins.
    if (const auto code = game.config["query"]["c"]; code) {
        game.options.loginC = code.toText();
        game.config.at("query").remove("c");
    }
    if (!game.testing->loginC.empty())
        game.options.loginC = game.testing->loginC;
    // Comes this early because the authentificator may start work of its own here: with Game
    // Center the sign-in runs while display and configuration load, and its login() waits for the
    // rest.
    game.server->authentificator->init();

    game.display->init();
    game.assets->init();
    game.sounds->init();
    game.ui->setup();
    game.ui->showSplash();
    game.external().analytics->launch(game.build);
    game.external().device->preventSystemIdle();

    // Only display and configuration are awaited, not the immediate assets. configureServices()
    // has to come after the wait, since it reads what initConfig() has merged.
    const auto started = all(initDisplay(), initConfig());
    game.assets->loadImmediate().silent();
    co_await started;
    configureServices();
    progress(Config, 1);
}

Promise<> MiniGameBoot::initDisplay()
{
    try {
        co_await game.display->setup();
        game.sounds->initDisplay();
    } catch (...) {
        // Whatever was thrown is turned into an Err with a code of its own, from which
        // onLoadError() can tell the step that failed.
        const auto failure = Failure::caught();
        log<MiniGameBoot>().error("loadInit: init display failed", failure);
        throw Err(Err::LOAD_DISPLAY_FAILED, failure.toString());
    }
}

Promise<> MiniGameBoot::initConfig()
{
    try {
        const auto& service = game.external().config;
        // Without a config service an empty record is merged, so the server's address must then
        // come from values set by code.
        mergeConfig(service ? co_await service->load() : Value::record());
        initServer();
    } catch (const Failure& failure) {
        log<MiniGameBoot>().error("loadInit: init config/server failed", failure);
        throw Err(Err::LOAD_CONFIG_INIT_FAILED, failure.toString());
    }
    // Kept apart from the block above so that a failure here gets a different code. showSupport()
    // takes LOAD_CONFIG_INIT_FAILED as a sign that the server can't be reached, which doesn't hold
    // for this one.
    try {
        co_await game.member->initShared();
    } catch (const Failure& failure) {
        throw Err(Err::LOAD_FILE_FAILED, failure.toString());
    }
}

// Merges the top levels of all files into the configuration. Values set by code take precedence.
void MiniGameBoot::mergeConfig(Value files)
{
    // The versions belong to the assets and are taken out, or the loop would merge them into the
    // configuration like any other file.
    game.assets->setVersions(files["versions"]);
    files.remove("versions");
    auto merged = files["config"].isRecord() ? files["config"] : Value::record();
    for (const auto& [name, content] : files.entries())
        if (content.isRecord())
            merged = ObjectUtils::extendDeep(merged, content);
    // The second argument of extendDeep() wins. If code has set "lang" to "de", a file with "lang"
    // "en" can't change it. addConfig() passes the two the other way round, so there the new
    // values win.
    game.setConfig(ObjectUtils::extendDeep(merged, game.config));
}

void MiniGameBoot::addConfig(const Value& json)
{
    game.setConfig(ObjectUtils::extendDeep(game.config, json));
    if (json.has("items"))
        game.payments->init();
}

void MiniGameBoot::initServer()
{
    // The two addresses don't stand in for each other: a device that can't handle HTTPS fails here
    // without "restUrlHttp", even if "restUrl" is given. initConfig() turns this failure into
    // LOAD_CONFIG_INIT_FAILED.
    const std::string key = game.external().device->handlesHTTPS() ? "restUrl" : "restUrlHttp";
    const std::string address(game.config[key].text());
    if (address.empty())
        throw Failure(Failure::Kind::Exception, "initServer: missing " + key + " in config");
    game.server->initHttpServer(address);
}

void MiniGameBoot::configureServices()
{
    const auto& config = game.config;
    auto& external = game.external();
    if (LOG_CONFIG)
        log<MiniGameBoot>().info("config:", config);

    // Folders are chained through their fallback. Only the last one gets the static address, and
    // those before it keep their paths.
    if (auto folder = game.options.assetsCustomFolder; folder && config["staticUrl"]) {
        while (folder->fallback)
            folder = folder->fallback;
        folder->path = config["staticUrl"].toText();
    }
    external.facebook->appId = config["fbAppId"].text();
    external.facebook->appName = config["fbAppName"].text();
    external.facebook->graphPrefix = config["fbGraphPrefix"].text();
    // Without a record for videos the API keeps its own settings. Inside the record, missing
    // entries mean enabled, a cooldown of 0 and a minimum time of 14 seconds.
    if (const auto& videos = config["videos"]; videos.isRecord()) {
        external.videos->enabled = videos["enabled"].flag(true);
        external.videos->cooldown = Millis(videos["cooldown"].number(0));
        external.videos->creditOnCloseMinTime = Millis(videos["minDuration"] ? videos["minDuration"].number() : 14000);
    }
    if (const auto& providers = config["offerwall"]["providers"][external.device->subType()]; providers.isList()) {
        std::vector<std::string> names;
        std::ranges::transform(providers.items(), std::back_inserter(names), &Value::toText);
        external.offerwall->setProviders(names);
    }
    game.errors->init();
    game.payments->init();
    game.facebook->init();
}

std::string MiniGameBoot::text(std::string_view key, std::string_view usual) const { return game.lang.st(usual, key); }

Promise<> MiniGameBoot::withNetwork()
{
    auto& external = game.external();
    while (game.options.networkRequired && !external.network->isConnected()) {
        // The alert needs its texts, and loadLanguage() logs a failed download instead of
        // throwing, so without a connection the default texts serve.
        co_await loadLanguage();
        co_await external.device->showAlert(text("lib.error.network.notConnected", "Internet is required to continue."),
            "", text("lib.general.ok", "Ok"));
        // Once there is a connection, the game starts over instead of going on. reboot() never
        // completes, so the loop isn't resumed; while still offline, the alert appears again.
        if (external.network->isConnected())
            co_await reboot();
    }
}

Promise<> MiniGameBoot::validateBuild()
{
    const auto& builds = game.config["builds"];
    const auto& device = game.external().device->subType();
    // A missing entry counts as 0 and asks for nothing. Build 120 with 100 required and 130
    // recommended passes the first check, as 130 is above 120, and gets the recommendation; with
    // 125 required the update would be compulsory.
    const auto required = builds["required"][device].number(0), recommended = builds["recommended"][device].number(0);
    if (std::max(required, recommended) <= game.build)
        co_return;
    log<MiniGameBoot>().info("validateBuild: build", game.build, "required", required, "recommended", recommended);
    co_await loadLanguage();
    if (required > game.build)
        co_await requireUpdate(" (v" + textOf(game.build) + " / v" + textOf(required) + ")");
    else
        co_await recommendUpdate();
}

Promise<> MiniGameBoot::requireUpdate(std::string versions)
{
    auto& device = *game.external().device;
    const bool canUpdate = device.isAir(); // nobody can install a newer web page
    co_await device.showAlert(text("lib.update.required.text", "Update required to continue.") + versions,
        text("lib.update.required.title", "Update required"),
        canUpdate ? text("lib.update.button", "Update") : text("lib.general.support", "Support"));
    if (!canUpdate)
        co_return game.goSupport();
    // goUpdate() may leave the program running, for instance after opening the store. The splash
    // therefore covers the game, and the boot waits here without end.
    goUpdate();
    game.ui->showSplash(text("lib.update.required.text", "Update required"));
    co_await _never.promise();
}

Promise<> MiniGameBoot::recommendUpdate()
{
    const auto update = text("lib.update.button", "Update now");
    const auto chosen = co_await game.external().device->showSelect(
        { { update, Palette::INK, Palette::GRASS }, text("lib.general.continue", "Continue") },
        text("lib.update.recommended.text", "A new version is available"),
        text("lib.update.recommended.title", "Update available"), 200);
    // The buttons are told apart by their text alone, so their translations must differ. Any
    // answer but the update continues the boot.
    if (chosen.text != update)
        co_return;
    goUpdate();
    co_await _never.promise();
}

void MiniGameBoot::goUpdate()
{
    auto& device = *game.external().device;
    // An address configured for this kind of device takes the place of the store. Only on that
    // path does the program quit, if the device allows it.
    const auto address = game.config["builds"]["urls"][device.subType()];
    if (!address)
        return device.goToStore();
    game.goUrl(address.toText());
    if (device.canExit())
        device.exit();
}

bool MiniGameBoot::isValidLang(std::string_view language) const
{
    return std::ranges::find(game.options.languages, language) != game.options.languages.end();
}

std::string MiniGameBoot::getLangFallback() const
{
    const auto& options = game.options;
    if (!options.langFallback.empty())
        return options.langFallback;
    // Reached only without a configured fallback. If the game offers "de" and "fr", the result is
    // "de", the first in the list; if it offers "en" too, or nothing at all, it is "en".
    return isValidLang("en") || options.languages.empty() ? "en" : options.languages.front();
}

std::string MiniGameBoot::getMemberLanguage() const
{
    // The first source that exists decides, even if the game doesn't offer its language. With "en"
    // and "de" on offer, a configured "it" leads to options.langFallback, although the member may
    // have chosen "de". A testing value replaces whatever was found, and is checked in the same
    // way.
    std::string language;
    if (game.config["lang"])
        language = game.config["lang"].toText();
    else if (const auto& me = game.member->me)
        language = me->data["language"] ? me->data["language"].toText() : me->language;
    else
        language = Member::firstLanguage();
    if (!game.testing->memberLanguage.empty())
        language = game.testing->memberLanguage;
    return isValidLang(language) ? language : game.options.langFallback;
}

Promise<> MiniGameBoot::loadLanguage(std::string language, bool canFallback)
{
    if (language.empty())
        language = getMemberLanguage();
    if (!isValidLang(language))
        language = getLangFallback();
    // Noted before the wait, so that a call still loading can notice a later one. Say "en" is
    // loading when the login asks for "de". If "de" arrives first, the call for "en" finds it in
    // place and drops its own texts; if "en" arrives first, it is used until "de" replaces it.
    _language = language;
    if (game.lang.language() == language)
        co_return;
    std::optional<Value> texts;
    try {
        // A Failure is logged and not passed on. onLoadError() depends on this, as it calls
        // loadLanguage() before its dialog even when the language was the cause.
        texts = co_await game.assets->loadLanguage(language);
    } catch (const Failure& failure) {
        log<MiniGameBoot>().error(Err(Err::LOAD_LANG_FAILED, "lang/" + language + ".json"), failure);
    }
    // The log-in may have told that the manager has chosen another one, which has arrived before.
    if (game.lang.language() == _language)
        co_return;
    if (texts) {
        game.lang.change(language, *texts);
        game.lang.setFilters(game.options.langFilters);
        auto& device = *game.external().device;
        device.language = language;
        // The present text is passed as the default, so a language that lacks the key leaves it as
        // it was. The same holds for the page title and the texts of the long sign-in.
        device.exitNotice = game.lang.st(device.exitNotice, "lib.general.exitNotice");
        device.pageTitle = game.lang.st(device.pageTitle, "lib.general.pageTitle");
        auto& signIn = game.external().gamecenter->longSignIn;
        signIn = { game.lang.st(signIn.text, "lib.gamecenter.long.text"),
            game.lang.st(signIn.title, "lib.gamecenter.long.title"),
            game.lang.st(signIn.abort, "lib.gamecenter.long.abort") };
    } else if (canFallback && language != getLangFallback()) {
        // Passing false limits the recursion to one further attempt.
        co_await loadLanguage(getLangFallback(), false);
    }
}

Promise<> MiniGameBoot::login()
{
    co_await askConsent();
    co_await connect();
    // Not awaited: only the analytics depend on the device id, and the login is complete without
    // it.
    game.external().device->getDeviceId().then(life(), [this](const std::string& deviceId) {
        game.external().analytics->login(game.serverId(), game.memberId(), deviceId);
    });
    progress(Login, 1);
}

Promise<> MiniGameBoot::askConsent()
{
    auto& external = game.external();
    external.privacy->init(game.config["privacy"]);
    if (!external.privacy->requiresConsent())
        co_return;
    // The login runs beside the loadLanguage() of loadAll(), so the texts for the prompt may not
    // have arrived yet.
    co_await loadLanguage();
    co_await external.privacy->promptConsent({ .stage = &external.device->system().stage(),
        .lang = &game.lang,
        .goSupport = [this] { game.goSupport(); },
        .name = game.name,
        .developer = game.developer });
}

Promise<> MiniGameBoot::connect()
{
    try {
        co_await game.server->connection();
    } catch (const Failure& failure) {
        // If the game needs the network, the failure ends the boot, and a device without a
        // connection gets the code for which onLoadError() skips the report. Otherwise the login
        // counts as done, and loadLogged() follows although the server wasn't reached.
        if (game.options.networkRequired)
            throw game.external().network->isConnected() ? failure : Failure(Err::NETWORK_NOT_CONNECTED);
        log<MiniGameBoot>().warn("relogin: connection failed but network not required", failure);
    }
}

Promise<> MiniGameBoot::loadLogged()
{
    initAfterLogin();
    // The login may have brought another language than the one loadAll() began with. If the right
    // one is already in place, the call returns at once. It is repeated below because
    // game.loadConnected() may change the choice again.
    co_await loadLanguage();
    co_await game.loadConnected();
    co_await all(loadLanguage(), game.assets->loadConnected());
    progress(Logged, 1);
}

void MiniGameBoot::initAfterLogin()
{
    auto& external = game.external();
    // The member must exist by now, even when connect() has let a failed connection pass.
    auto& me = *game.member->me;
    const auto& testing = *game.testing;
    AdsAPI::Player player { game.serverId(), me.memberId, me.isPayer, me.country, Millis(me.registrationTime) };
    // The override exchanges the player's traits here and the ads configuration below together,
    // while the ids stay those of the real member.
    if (testing.adsOverrideConfig) {
        player.isPayer = testing.adsIsPayer;
        player.country = testing.adsCountry;
        player.age = Millis(testing.adsRegistrationTime);
    }
    external.ads->init(testing.adsOverrideConfig ? testing.adsConfig : game.config["ads"], player,
        external.device->subType(), game.build);
    external.videos->init(game.serverId(), me.memberId);
    external.ads->testing = testing.adsTesting;
    game.payments->initAfterConnect();

    // From here on the member carries the language that getMemberLanguage() settles on. The theme
    // depends on it as well and is created anew only if it was made for another.
    me.language = getMemberLanguage();
    if (game.theme().lang != me.language)
        game.setTheme(game.createTheme(me.language));
}

Promise<> MiniGameBoot::loadAssets()
{
    const auto loaded = game.assets->loadRequired();
    // Progress may still be reported after the booter is gone, so the callback holds it weakly and
    // checks that it hasn't been disposed.
    loaded.progress([self = WeakRef<MiniGameBoot>(this)](double part) {
        if (const auto booter = self.lock(); booter && !booter->disposed())
            booter->progress(Assets, part);
    });
    co_await loaded;
    co_await game.ui->initDisplay();
}

Promise<> MiniGameBoot::onLoadComplete()
{
    game.ui->initAllAssets();
    game.ui->hideSplash();
    auto& analytics = *game.external().analytics;
    analytics.event("boot", "ready");
    if (analytics.isFirstLaunch())
        analytics.event("install", "ready");
    // loadAll() waits for this promise, so game.ready() isn't called before the authentificator
    // has finished, though the splash is already hidden.
    return game.server->authentificator->onReady();
}

void MiniGameBoot::onAuthReady()
{
    // Reaching this point proves that the last reboot helped, so rebootOnDemand() may reboot once
    // more.
    Roots::current().rebootedOnDemand = false;
    game.ui->showPendingPopups().silent();
    try {
        game.ready();
    } catch (...) {
        scheduleRethrowError(Failure::caught()); // reported like any uncaught error; the boot continues
    }
    game.push->start();
    game.polling->release();
    game.external().analytics->time("ready", TimeUtils::now() - _started);
}

Promise<> MiniGameBoot::onLoadError(Failure error)
{
    // The error is taken by value and so lives in the coroutine, which keeps it valid through the
    // waits below.
    const auto& code = error.code();
    // A reboot is already on its way, so the boot stops here without showing an error.
    if (code == Err::REBOOTING)
        co_await _never.promise();
    if (code != Err::NETWORK_NOT_CONNECTED && code != Err::REQUEST_FAILED && code != Err::CONNECT_BAD_LOGIN) {
        Log::setErrorMessage(error.isError() ? error.toString() : code);
        game.errors->reportLog().silent();
    }
    co_await loadLanguage();
    const auto message = game.errors->formatErrorMessage(error);
    auto& external = game.external();
    const auto event = Value::record({ { "type", code }, { "message", message } });
    external.analytics->event("boot", "error", event);
    if (external.analytics->isFirstLaunch())
        external.analytics->event("install", "error", event);

    // Default texts are given here because the language may be what failed to load.
    const auto& lang = game.lang;
    game.ui->showSplash(lang.st("Error loading game", "lib.error.boot.splash"));
    const auto id = game.memberId();
    const auto support = lang.st("Help & Support", "lib.error.boot.support");
    const auto chosen = co_await external.device->showSelect(
        { support, { lang.st("Try again", "lib.general.retry"), Palette::INK, Palette::GRASS } },
        (id.empty() ? "" : LangUtils::titled(lang, "ID", id) + "\n") + lang.st("Error: ", "lib.error.boot.error")
            + message,
        lang.st("Loading error", "lib.error.boot.title"), 250);
    // Whatever the answer, the game reboots; the support page only comes before it.
    if (chosen.text == support)
        co_await showSupport(code);
    co_await reboot();
}

// The support page lies on the server. If that hasn't answered, the page from the program's own files shows.
Promise<> MiniGameBoot::showSupport(std::string code)
{
    const auto page = Program::current().files.install().file("pages/support.html");
    // Any other code, such as LOAD_DISPLAY_FAILED, counts as answered and leads to the server's
    // page.
    const bool isAnswered
        = code != Err::REQUEST_FAILED && code != Err::NETWORK_NOT_CONNECTED && code != Err::LOAD_CONFIG_INIT_FAILED;
    if (isAnswered || !page.exists())
        co_return game.goSupport();
    // For two of the three codes onLoadError() has skipped the report, so it is made up for here.
    game.errors->reportLog().silent();
    co_await game.external().device->showPage(page);
}

Promise<> MiniGameBoot::shutdown() { return Roots::current().shutdown(); }

Promise<> MiniGameBoot::reboot()
{
    // The first call starts the reboot and later ones only log. Each caller gets a promise that
    // never completes, so code that awaits it doesn't run on in a game about to be replaced.
    if (std::exchange(_rebooting, true))
        log<MiniGameBoot>().info("reboot already started");
    else
        Roots::current().reboot().done();
    return _never.promise();
}

Promise<> MiniGameBoot::rebootOnDemand(Failure cause)
{
    // The flag lies in Roots, so the next run still finds it. A first demand sets it and reboots;
    // a second one before onAuthReady() has cleared it is rejected with its cause, which keeps the
    // game from rebooting in circles. While a reboot is under way the flag is neither read nor
    // set, and the caller just waits.
    if (!_rebooting && std::exchange(Roots::current().rebootedOnDemand, true))
        return rejectedWith(std::move(cause));
    return reboot();
}

}
