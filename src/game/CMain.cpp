/*
 * Sets up the game and connects its parts. The framework asks the create methods for its
 * components, and many of these are also kept under their own type for the game's code.
 * loadConnected() then creates the controllers and links their signals to the UI, and ready()
 * starts the reloads, the polling and the listeners for links, reconnects and returns. From there
 * welcome() leads the manager through news, naming of the club and tutorial. Controllers reach
 * each other through the members set here, so none may be used before createControllers() has run.
 */
#include "game/CMain.h"

#include "core/LangUtils.h"
#include "core/Log.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGamePayments.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/CController.h"
#include "game/CDisplay.h"
#include "game/CErrors.h"
#include "game/CMember.h"
#include "game/CPolling.h"
#include "game/CPush.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Version.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/challenge/CChallenge.h"
#include "game/cup/CHCup.h"
#include "game/facebook/CFacebook.h"
#include "game/field/CField.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/league/CLeague.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/CPayments.h"
#include "game/match/CMatch.h"
#include "game/match/CStatistics.h"
#include "game/player/Player.h"
#include "game/ranking/CRanking.h"
#include "game/ranking/CRecords.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"
#include "game/tutorial/CAdvisor.h"
#include "game/tutorial/CTutorial.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookAPI.h"
#include "services/rating/RatingAPI.h"
#include "ui/Button.h"
#include "ui/SelectSettings.h"

#include <algorithm>

namespace game {

CMain::CMain(Ref<ExternalAPI> hub)
    : MiniGame(Version::version, std::move(hub))
{
    buildHash = Version::buildHash;
    options.networkRequired = true;
    options.languages = { "af", "de", "en", "es", "fa", "fr", "pt", "ar" };
    // The filters keep a pointer to this object and read the language when they are applied, not
    // now.
    options.langFilters = langFilters();
    options.countries.push_back("EN");
    // "EN" was appended at the end, so the list is sorted again.
    std::ranges::sort(options.countries);
    config.set("gearRemoveAuctions", true);
    // This setting and the next are static, so they hold for the whole program and not just for
    // this object.
    Button::MIN_CLICK_DISABLED_TIME = 0ms;
    MiniGameBoot::LOG_CONFIG = false;
}

CMain::~CMain() = default;

void CMain::onDispose()
{
    MiniGame::onDispose();
    // Only controllers in this list are disposed here, so a new one must be registered with
    // addController().
    for (const auto& controller : _controllers)
        controller->dispose();
}

Lang::Filters CMain::langFilters() const
{
    // Builds a filter that picks the wording for a number: count("fans") uses the key
    // "team.count.fans". The name is kept as a bare pointer, so pass only literals.
    const auto count = [this](const char* name) {
        return [=, this](const Value& value) {
            return LangUtils::count(lang, std::string("team.count.") + name, value.toNumber());
        };
    };
    // "Percent" takes a fraction and keeps one decimal: 0.1234 becomes 123.4, is rounded to 123
    // and shown as 12.3.
    return {
        { "Percent",
            [this](const Value& value) { return LangUtils::percent(lang, nearest(value.toNumber() * 1000) / 10); } },
        { "Time", [](const Value& value) { return Player::timeString(value.toNumber()); } },
        { "Place", [this](const Value& value) { return LangUtils::place(lang, value.toNumber()); } },
        { "Premium", count("premium") },
        { "Money", [this](const Value& value) { return LangUtils::money(lang, value.toNumber()); } },
        { "Fans", count("fans") },
        { "Heals", count("heals") },
        { "RecruiterPoints", count("recruiterPoints") },
    };
}

Ref<MiniGameTheme> CMain::createTheme(const std::string& language) { return make<Theme>(*this, language); }
Ref<MiniGameMember> CMain::createMember() { return make<CMember>(*this); }
Ref<MiniGameDisplay> CMain::createDisplay() { return make<CDisplay>(*this); }
// The assignment keeps the game's own type in a member, while the framework receives the base
// type. Without it, code that uses cerrors would find null.
Ref<MiniGameErrors> CMain::createErrors() { return cerrors = make<CErrors>(*this); }
// The object comes from a method of its own, so cassets is set whichever kind of assets that
// method makes.
Ref<MiniGameAssets> CMain::createAssets() { return cassets = createCAssets(); }
Ref<CAssets> CMain::createCAssets() { return make<CAssets>(*this); }
Ref<MiniGamePayments> CMain::createPayments() { return cpayments = make<CPayments>(*this); }
Ref<MiniGameFacebook> CMain::createFacebook() { return cfacebook = make<CFacebook>(*this); }
Ref<MiniGamePush> CMain::createPush() { return cpush = make<CPush>(*this); }
Ref<MiniGameSound> CMain::createSounds() { return csounds = make<CSound>(*this); }
Ref<MiniGameServer> CMain::createServer() { return cserver = createCServer(); }
Ref<CServer> CMain::createCServer() { return make<CServer>(*this); }

Ref<MiniGameTutorial> CMain::createTutorial() { return ctutorial = make<CTutorial>(*this); }
Ref<MiniGameUI> CMain::createUI() { return cui = make<CUI>(*this); }

Ref<CField> CMain::createField() { return make<CField>(*this); }
Ref<CMessage> CMain::createMessage() { return make<CMessage>(*this); }
Ref<CStatistics> CMain::createStatistics() { return make<CStatistics>(*this); }
Ref<CStrategy> CMain::createStrategy() { return make<CStrategy>(*this); }
Ref<CTeam> CMain::createTeam() { return make<CTeam>(*this); }

void CMain::createControllers()
{
    // The club's controller is created first: the other controllers tell it how to merge their records.
    cteam = createTeam();
    cachievements = addController(make<CAchievement>(*this));
    cadvisor = addController(make<CAdvisor>(*this));
    cauction = addController(make<CAuction>(*this));
    cbuilding = addController(make<CBuilding>(*this));
    cchallenge = addController(make<CChallenge>(*this));
    cchat = addController(make<CChat>(*this));
    cfield = addController(createField());
    cgears = addController(make<CGears>(*this));
    cguild = addController(make<CGuild>(*this));
    chcup = addController(make<CHCup>(*this));
    cleague = addController(make<CLeague>(*this));
    cmatch = addController(make<CMatch>(*this));
    cmessage = addController(createMessage());
    cpolling = addController(make<CPolling>(*this));
    cranking = addController(make<CRanking>(*this));
    crecords = addController(make<CRecords>(*this));
    creload = addController(make<CReload>(*this));
    cstatistics = addController(createStatistics());
    cstrategy = addController(createStrategy());
    // Already created above, but registered only here, together with the others.
    addController(cteam);
    ctournament = addController(make<CTournament>(*this));
    cwar = addController(make<CWar>(*this));
    // The world cup gets a second strategy controller, separate from cstrategy, so the two don't
    // share their state.
    cworldcup = addController(make<CWorldCup>(*this, createStrategy()));
}

// Warns of missing sections of the configuration without which nobody can train, build or win.
void CMain::setConfig(Value cfg)
{
    for (const auto* section : { "data", "buildingTypes", "trainableCaracs", "leagueRewards", "tournamentRewards" })
        if (!cfg.has(section))
            log<CMain>().warn("setConfig: missing", section);
    // The checks come first because this moves the configuration away. A missing section doesn't
    // stop it from being used.
    MiniGame::setConfig(std::move(cfg));
}

Promise<> CMain::loadConnected()
{
    log<CMain>().info("loadConnected");
    G::setGame(*this);
    // CAssets::loadConnected() uses cteam and cbuilding, so this has to happen before it.
    createControllers();
    payments->premiumLangKey = "team.carac.premium";
    // Both listeners are attached before cteam->init(), so that no signal sent from there is lost.
    cteam->signalSalaries.listen(
        life(), [this](double left, int days, double sponsor) { cui->showSalariesPayed(left, days, sponsor); });
    cteam->signalQualityIncreased.listen(
        life(), [this](const Ref<Player>& player) { cui->stackPlayerQualityIncreased(player); });
    cteam->init();
    cbuilding->init();
    cgears->init();
    C::FACEBOOK_ENABLED = external().facebook->isAvailable();
    return resolvedWith();
}

void CMain::ready()
{
    // From now on CErrors reloads what an error shows to be out of date.
    loadCompleted = true;
    loadDeferred.resolve();
    cui->init();
    log<CMain>().telemetry("ready");
    cadvisor->init();
    ctutorial->init();
    cpush->init();
    cstrategy->init();
    // The club and its buildings are not in this list, as CAssets::loadConnected() asks for them
    // while loading.
    creload->reload(Area::Matches | Area::League | Area::Players | Area::Gears, Side::of(*this));
    cpolling->startPolling(false);
    // The device updates its deeplinking() before it sends this signal.
    external().device->system().signalInvoked.listen(life(), [this] { showLinkedMatch().silent(); });
    // While the connection was down, changes may have been missed. The club is reloaded, and also
    // the national team if the manager has one.
    server->signalReconnected.listen(life(), [this] {
        creload->reload(Area::Team | Area::Buildings | Area::Plans | Area::Matches, Side::of(*this));
        if (const auto& nation = cworldcup->team)
            creload->reload(Area::Team | Area::Plans, Side::of(*this, nation));
    });
    // A manager who comes back from another device finds what he has changed there.
    external().device->signalActivated.listen(life(), [this] { cpolling->startPolling(false); });
    // Not awaited: the call for an ad doesn't wait until the manager has answered the dialogs.
    welcome();
    external().ads->getAd();
}

static Promise<> lastClosed(ViewStack& dialogs, Scope& life)
{
    // The listener holds a copy that shares its state with this one, so the promise can still be
    // resolved after the function has returned. Call this only while a dialog is open, since an
    // empty stack has no last view to remove.
    const Deferred<> closed;
    dialogs.signalLastViewRemoved.listenOnce(life, [closed] { closed.resolve(); });
    return closed.promise();
}

// The manager names a new club after he has read the news, and before the first lesson, which hides all dialogs.
Promise<> CMain::welcome()
{
    // A failure anywhere in this block is logged and skips the remaining steps, but the tutorial's
    // welcome() below still runs.
    try {
        if (!ctutorial->isComplete("welcome"))
            co_await cui->announced;
        // The code below reads team, so it has to be loaded first.
        co_await cteam->getMyTeam();
        if (team->guild && team->guild->loadWar)
            cserver->inBackground([this] { cwar->getMyWar().silent(); });
        if (team->country.empty()) {
            auto* const root = display->root();
            // Signing out of an account hides this dialog, and asks questions of its own first.
            while (!co_await cui->changeTeamInfo() && root && !root->layerDialogs.views.empty())
                co_await lastClosed(root->layerDialogs, life());
        } else {
            showLinkedMatch().silent();
            if (external().rating && external().rating->canRate()
                && cbuilding->stadiumLevel() >= int(C::RATING_STADIUM_LEVEL()))
                Loop::current().after(life(), 0ms, [this] { cui->showRating(); });
        }
    } catch (const Failure& failure) {
        log<CMain>().warn("welcome:", failure);
    }
    ctutorial->welcome();
}

// Shows the match whose address opened the game, unless the manager still has to name his club.
Promise<> CMain::showLinkedMatch()
{
    // Without a "matchId" this is 0, which counts as no match.
    const int id = toInt(external().device->deeplinking().params["matchId"].toNumber());
    if (!id || team->country.empty())
        co_return;
    Value replay;
    try {
        replay = co_await cserver->loadReplay(id);
    } catch (const Failure& failure) {
        // Shown here and then thrown on, so that the promise fails as well. Both callers silence
        // it, which avoids a second message.
        errors->handleError(failure);
        throw;
    }
    // The replay is handled inside the function given to leavePage(), so the open page can be
    // dealt with before the summary replaces it.
    co_await cui->leavePage([this, replay] { return cui->showMatchSummary(cmatch->handleMatch(replay), replay); })
        .value();
}

}
