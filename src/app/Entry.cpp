#include "app/Entry.h"

#include "app/TrailerNetwork.h"
#include "app/TrialGames.h"
#include "app/TrialNetwork.h"
#include "app/TrialStore.h"
#include "core/Log.h"
#include "core/Program.h"
#include "edition/US.h"
#include "edition/USCMain.h"
#include "framework/MiniGameAir.h"
#include "framework/Roots.h"
#include "game/Version.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/ads/AdsServiceIronSource.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/analytics/AnalyticsServiceAdjustIO.h"
#include "services/analytics/AnalyticsServiceFacebook.h"
#include "services/analytics/AnalyticsServiceKavrol.h"
#include "services/analytics/AttributionFile.h"
#include "services/config/ConfigAPIAir.h"
#include "services/config/ConfigAPIWeb.h"
#include "services/device/DeviceAPIPlayStore.h"
#include "services/device/DeviceIdProviderPlayStoreAdjust.h"
#include "services/facebook/FacebookAPIAndroid.h"
#include "services/gamecenter/GameCenterAPIPlayStore.h"
#include "services/network/NetworkAPIAndroid.h"
#include "services/payment/PaymentAPIPlayStore.h"
#include "services/privacy/PrivacyAPI.h"
#include "services/push/Banners.h"
#include "services/push/PushAPIAndroid.h"
#include "services/rating/RatingAPIPlayStore.h"
#include "services/twitter/TwitterAPI.h"
#include "services/videos/VideosAPI.h"
#include "services/videos/VideosServiceIronSource.h"

namespace app {

Entry::Entry(Ref<System> system, Host host, Ref<Settings> settings)
    : _system(std::move(system))
    , _host(std::move(host))
    , _settings(std::move(settings))
    , _ads(make<TrailerNetwork>(_system))
{
}

Ref<Settings> Entry::installed() { return Settings::read(Program::current().files.install().file("settings.json")); }

// Loads the configuration from the server with which the program was started. The configuration may name another server
// for the calls.
struct ServerConfig : ConfigAPIAir {
    explicit ServerConfig(const std::string& address)
        : ConfigAPIAir(game::Version::version, address + "/config/")
        , restUrl(address + "/rest")
    {
    }
    Promise<Value> load() override
    {
        return ConfigAPIAir::load().then(life(), [this](Value files) {
            auto& config = files.at("config");
            if (!config.isRecord())
                config = Value::record();
            if (!config["restUrl"])
                config.set("restUrl", restUrl);
            return files;
        });
    }

    const std::string restUrl;
};

// Browsers open the pages of the program's own server without the secret in its address.
static std::string siteOf(const Entry::Host& host)
{
    return host.isOwn ? host.address.substr(0, host.address.find('/', std::string_view("http://").size()))
                      : host.address;
}

void Entry::construct()
{
    Log::hide(_host.address.substr(siteOf(_host).size()));
    _system->signalInvoked.listen(life(), [this](const std::vector<std::string>& arguments) {
        const auto root = static_cast<const CMain*>(Roots::current().running().get());
        const bool isShown = root && root->loadCompleted;
        const bool isAddress = !arguments.empty() && arguments.front().find("://") != std::string::npos;
        _launch = isAddress && !isShown ? arguments : std::vector<std::string>();
    });
    Roots::current().boot = [this] { return boot(); };
    Roots::current().start();
}

// US::init() must come first, because the root reads what it sets.
Ref<MiniGame> Entry::boot()
{
    US::init();
    const auto hub = createHub();
    const auto root = make<USCMain>(hub);
    root->options.supportUrl = hub->privacy->site + "/support.php";
    root->config.set("facebookAllowed", true);
    if (const auto launch = _launch; !launch.empty())
        _system->signalInvoked.dispatch(launch);
    root->loadDeferred.promise().then(root->life(), [this] { _launch.clear(); });
    MiniGameAir::init(*root, _host.isOwn ? "" : _host.address + "/assets/");
    return root;
}

// The program's own server has a new address after each start, so its configuration isn't stored.
Ref<ConfigAPI> Entry::createConfig() const
{
    if (!_host.isOwn)
        return make<ServerConfig>(_host.address);
    return make<ConfigAPIWeb>(_host.address + "/config/", "versions_light.json");
}

// On a desktop, the store is a page whose address stands in the settings.
struct Device : DeviceAPIPlayStore {
    Device(Ref<System> system, const std::string& applicationId, std::string page)
        : DeviceAPIPlayStore(std::move(system), applicationId)
        , storePage(std::move(page))
    {
    }
    void goToStore() override { openPage(storePage); }

    const std::string storePage;
};

// A server on this machine can be reached without a network.
static NetworkAPIAndroid::Server placeOf(const std::string& address)
{
    for (const std::string here : { "://localhost", "://127.", "://[::1]" })
        if (address.find(here) != std::string::npos)
            return NetworkAPIAndroid::Server::OnThisMachine;
    return NetworkAPIAndroid::Server::Remote;
}

// Maps each of the game's names to itself, for services that use the game's names as ids.
static Value byOwnNames(const Value& ids)
{
    Value names = Value::record();
    for (const auto& [name, id] : ids.entries())
        names.set(name, name);
    return names;
}

// Without a token for the external service, its events are written to a file, under their own names.
static Ref<AnalyticsService> createAttribution(Ref<AttributionExtension> outside, const Settings& settings)
{
    if (!settings.attributionToken.empty())
        return make<AnalyticsServiceAdjustIO>(
            std::move(outside), settings.attributionToken, settings.attributionEvents);
    const auto file = make<AttributionFile>(Program::current().files.storage().file("attribution.jsonl"));
    return make<AnalyticsServiceAdjustIO>(file, "", byOwnNames(settings.attributionEvents));
}

static void addAnalytics(ExternalAPI& hub, const Settings& settings)
{
    const auto attribution = make<AttributionExtension>();
    hub.device->setIdProvider(make<DeviceIdProviderPlayStoreAdjust>(
        [attribution](const Fn<void(std::string)>& answer) { attribution->getAdvertisingId(answer); }));
    hub.analytics->addService(make<AnalyticsServiceKavrol>(settings.installTag, hub.privacy->site));
    hub.analytics->addService(make<AnalyticsServiceFacebook>());
    hub.analytics->addService(createAttribution(attribution, settings));
}

static Banners::Question notificationsQuestion()
{
    const Lang& lang = Roots::current().running()->lang;
    return { lang.t("lib.push.request.text"), lang.t("lib.push.request.title"), lang.t("lib.general.yes"),
        lang.t("lib.general.no") };
}

// If the program runs its own server and the keys of an external service are missing, a local substitute takes its
// place.
static void addAccounts(ExternalAPI& hub, const Settings& settings, const Entry::Host& host)
{
    const bool hasNetwork = !host.isOwn || !settings.socialAppId.empty();
    const bool hasGames = !host.isOwn || !settings.leaderboards["fans"].text().empty();
    const auto trialUrl = host.address + "/graph";
    const auto account = make<TrialAccount>(hub.device, trialUrl);

    const auto network = hasNetwork ? make<FacebookExtension>() : make<TrialNetwork>(account);
    hub.facebook = make<FacebookAPIAndroid>(network, settings.socialAppId, settings.socialAppName, settings.graphPrefix,
        hasNetwork ? settings.graphUrl : trialUrl);
    hub.facebook->withFriends = settings.socialFriends;

    if (hasGames)
        hub.gamecenter
            = make<GameCenterAPIPlayStore>(make<GameCenterExtension>(), settings.leaderboards, settings.achievements);
    else
        hub.gamecenter = make<GameCenterAPIPlayStore>(make<TrialGames>(account, settings.achievements),
            byOwnNames(settings.leaderboards), byOwnNames(settings.achievements));
}

// Most extensions of phones don't exist on a desktop. Their classes report that nothing is supported, so the game hides
// these features.
Ref<ExternalAPI> Entry::createHub() const
{
    const auto hub = make<ExternalAPI>(_system);
    const auto site = _settings->makerUrl.empty() ? siteOf(_host) : _settings->makerUrl;
    hub->device = make<Device>(
        _system, _settings->applicationId, _settings->storeUrl.empty() ? site + "/store.php" : _settings->storeUrl);
    addAccounts(*hub, *_settings, _host);
    hub->network = make<NetworkAPIAndroid>(placeOf(_host.address));
    hub->payment = make<PaymentAPIPlayStore>(
        make<TrialStore>(hub->device, _host.isOwn), _settings->billingKey, _settings->makerUrl);
    hub->push = make<PushAPIAndroid>(make<Banners>(hub->device, notificationsQuestion));
    hub->twitter = make<TwitterAPI>(_settings->tweetUrl, _settings->tweetAccount, _settings->tweetHashtags);
    hub->rating = make<RatingAPIPlayStore>(make<RatingExtension>(), _system, _settings->applicationId);
    hub->config = createConfig();
    hub->privacy->site = site;
    addAnalytics(*hub, *_settings);
    const auto ads = make<IronSourceInstance>(_ads, _system, _settings->adsKey);
    hub->ads->addService(make<AdsServiceIronSource>(ads));
    hub->videos->addService(make<VideosServiceIronSource>(ads));
    return hub;
}

}
