/*
 * Creates the game's controllers, holds them and ends them. construct() must run first, as it
 * makes the controllers that the other methods use; init() then leaves the loading to the booter,
 * and onDispose() ends what construct() made, apart from the assets and the theme. Most other
 * methods answer from the config and the current member, or open the support and forum pages with
 * parameters that identify the manager and his server.
 */
#include "framework/MiniGame.h"

#include "core/StringUtils.h"
#include "framework/Member.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePayments.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameSound.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameTutorial.h"
#include "framework/MiniGameUI.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "framework/facebook/MiniGameRanking.h"
#include "runtime/Form.h"
#include "runtime/System.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "ui/Button.h"
#include "ui/SyncClickListener.h"

#include <algorithm>

namespace framework {

// Gives the report of the log time to be sent before the page opens.
constexpr Millis PAGE_DELAY = 500ms;

// Makes no controllers yet: they stay unset until construct() is called.
MiniGame::MiniGame(double buildNumber, Ref<ExternalAPI> hub, std::string gameName)
    : name(std::move(gameName))
    , build(buildNumber)
    , testing(MiniGameTesting::read())
    , _external(std::move(hub))
{
    log<MiniGame>().telemetry("build:", build, "debugger:", System::isDebugged());
}

MiniGame::~MiniGame() = default;

// Polling comes first, since the other controllers register for its messages when they are made.
void MiniGame::construct()
{
    polling = createPolling();
    member = createMember();
    booter = createBooter();
    display = createDisplay();
    assets = createAssets();
    sounds = createSounds();
    ui = createUI();
    // The English theme serves until setTheme() replaces it.
    _theme = createTheme("en");
    ranking = createRanking();
    payments = createPayments();
    facebook = createFacebook();
    push = createPush();
    tutorial = createTutorial();
    errors = createErrors();
    server = createServer();
    // The listener is a static member of Button, so it serves all buttons and not just those of
    // one view.
    if (_external->secureClicksEnabled)
        Button::syncClickListener = make<SyncClickListener>(_external->device->system().stage());
}

// The assets are disposed later, when the display has stopped.
void MiniGame::onDispose()
{
    // Disposes its arguments from left to right and skips those that are null, such as a tutorial
    // that the game doesn't have. The order of the arguments below is therefore the order in which
    // things end.
    const auto end = [](const auto&... ended) { ((ended ? ended->dispose() : void()), ...); };
    end(_external, booter, display, sounds, ui, ranking, payments, facebook, push, polling, tutorial, errors, member,
        server);
    // Being static, it would otherwise outlive this game and keep the listener for its stage.
    Button::syncClickListener = nullptr;
    log<MiniGame>().info("dispose");
}

// Needs the booter, so construct() must have been called.
Promise<> MiniGame::init() { return booter->load(); }

void MiniGame::ready() { log<MiniGame>().warn("ready: ABSTRACT, override me!"); }

ExternalAPI& MiniGame::external() const { return *_external; }
MiniGameTheme& MiniGame::theme() const { return *_theme; }

void MiniGame::setTheme(Ref<MiniGameTheme> theme)
{
    // If the old theme was already initialized, the new one is initialized at once, and it must
    // not be null then. Otherwise it is just stored.
    const bool initialized = _theme && _theme->initialized;
    _theme = std::move(theme);
    if (initialized)
        _theme->initialize();
}

Promise<> MiniGame::save()
{
    log<MiniGame>().info("save");
    return member->save();
}

// Empty if the config names no server; openPage() then leaves the parameter out.
std::string MiniGame::serverId() const { return config["serverId"].isNothing() ? "" : config["serverId"].toText(); }

// Empty as long as no member is known.
std::string MiniGame::memberId() const { return member->me ? member->me->memberId : ""; }

bool MiniGame::isTestingAllowed() const
{
    const auto members = config["testing"]["members"];
    // Ids are compared as text, so it doesn't matter whether the config holds them as numbers or
    // as strings.
    const auto isMine = [&](const Value& id) { return id.toText() == memberId(); };
    // ENABLED allows testing for everyone, whatever the list says.
    return std::ranges::any_of(members.items(), isMine) || MiniGameTesting::ENABLED;
}

static std::string pageOf(const Value& configured, const std::string& makers)
{
    // A page from the config takes precedence over the one in the options.
    return configured ? configured.toText() : makers;
}

void MiniGame::goSupport()
{
    log<MiniGame>().info("goSupport");
    // Started before the page is opened but not waited for, so a slow or failing report can't keep
    // the page from opening.
    errors->reportLog().silent();
    openPage(pageOf(config["supportUrl"], options.supportUrl), true);
}

void MiniGame::goForum()
{
    log<MiniGame>().info("goForum");
    openPage(pageOf(config["forumUrl"], options.forumUrl), false);
}

// The page identifies the manager by his login code, which is sent over HTTPS only.
void MiniGame::openPage(std::string url, bool withServer)
{
    auto parameters = Value::record();
    // A page with another protocol, or one opened before a login, still opens, but without the
    // code.
    if (member->me && !member->me->c.empty() && url.starts_with("https://"))
        parameters.set("c", member->me->c);
    if (withServer && !serverId().empty())
        parameters.set("server", serverId());
    url = StringUtils::addParametersToUrl(url, parameters, encodeUri);
    // Without isAir() the page opens within this call. Otherwise a timer opens it after
    // PAGE_DELAY, and the timer holds its own Ref to the device because `_external` may be gone by
    // then.
    if (!_external->device->isAir())
        return goUrl(url);
    // The timer belongs to no object of the game, so the page opens even if the game reboots meanwhile.
    Loop::current().after(PAGE_DELAY, [url, device = Ref<DeviceAPI>(_external->device)] { device->openPage(url); });
}

// Opens the address as it stands, without parameters or delay.
void MiniGame::goUrl(const std::string& url) { _external->device->openPage(url); }

Ref<MiniGameTheme> MiniGame::createTheme(const std::string& language) { return make<MiniGameTheme>(*this, language); }

// construct() calls these functions in its own order, so a controller can rely on others while it
// is being made just if they come earlier there: createUI() finds display and assets set, but
// payments not yet.
Ref<MiniGamePolling> MiniGame::createPolling() { return make<MiniGamePolling>(*this); }
Ref<MiniGameMember> MiniGame::createMember() { return make<MiniGameMember>(*this); }
Ref<MiniGameBoot> MiniGame::createBooter() { return make<MiniGameBoot>(*this); }
Ref<MiniGameDisplay> MiniGame::createDisplay() { return make<MiniGameDisplay>(*this); }
Ref<MiniGameAssets> MiniGame::createAssets() { return make<MiniGameAssets>(*this); }
Ref<MiniGameSound> MiniGame::createSounds() { return make<MiniGameSound>(*this); }
Ref<MiniGameUI> MiniGame::createUI() { return make<MiniGameUI>(*this); }
Ref<MiniGameRanking> MiniGame::createRanking() { return make<MiniGameRanking>(*this); }
Ref<MiniGamePayments> MiniGame::createPayments() { return make<MiniGamePayments>(*this); }
Ref<MiniGameFacebook> MiniGame::createFacebook() { return make<MiniGameFacebook>(*this); }
Ref<MiniGamePush> MiniGame::createPush() { return make<MiniGamePush>(*this); }
// There is no tutorial by default, so code that uses `tutorial` must expect null.
Ref<MiniGameTutorial> MiniGame::createTutorial() { return nullptr; }
Ref<MiniGameErrors> MiniGame::createErrors() { return make<MiniGameErrors>(*this); }
Ref<MiniGameServer> MiniGame::createServer() { return make<MiniGameServer>(*this); }

}
