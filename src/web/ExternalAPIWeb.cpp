/*
 * Chooses the services of a game in a web page from the page's parameters, the settings and the
 * given configuration. The constructor reads these values and makes the bridge. Then construct()
 * creates default services, replaces some of them if the page embeds the game, picks the source of
 * the configuration and merges the options. The order matters, since later steps overwrite
 * `payment` and `facebook`.
 */
#include "web/ExternalAPIWeb.h"

#include "core/Log.h"
#include "core/ObjectUtils.h"
#include "core/StringUtils.h"
#include "core/loading/LoaderFolder.h"
#include "runtime/Form.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/config/ConfigAPILocal.h"
#include "services/config/ConfigAPIWeb.h"
#include "web/AnalyticsServiceWeb.h"
#include "web/DeviceAPIWeb.h"
#include "web/FacebookAPIWeb.h"
#include "web/NetworkAPIWeb.h"
#include "web/PaymentAPIFacebook.h"
#include "web/PaymentAPIKongregate.h"
#include "web/PaymentAPIPaypal.h"
#include "web/TwitterAPIWeb.h"

namespace web {

constexpr auto PAGE_ELEMENT = "flash-embed";

// Returns an empty record when the query can't be decoded.
static Value readQuery(const Value& query)
{
    try {
        return readForm(query.text());
    } catch (...) {
        log<ExternalAPIWeb>().error("parsing query failed", query, Failure::caught());
        return Value::record();
    }
}

// Members are initialized in the order of their declarations in the class, which must stay as it
// is: `_bridge` needs `_page`, while `_query` and `_embedded` need `_parameters`.
ExternalAPIWeb::ExternalAPIWeb(Ref<System> system, Ref<PageExtension> page, Start start)
    : ExternalAPI(system)
    , _system(std::move(system))
    , _page(std::move(page))
    , _bridge(make<JSBridge>(_page))
    , _settings(std::move(start.settings))
    , _config(std::move(start.config))
    , _localPath(std::move(start.localPath))
    , _localVersions(std::move(start.localVersions))
    , _parameters(_page->parameters())
    , _query(readQuery(_parameters["query"]))
    , _embedded(_parameters["embedded"].text() == "true")
{
}

void ExternalAPIWeb::construct()
{
    ExternalAPI::construct();
    device = make<DeviceAPIWeb>(_system, _embedded ? _bridge : nullptr, _query);
    network = make<NetworkAPIWeb>();
    payment = make<PaymentAPIPaypal>(_settings->makerUrl);
    if (_embedded)
        embed();
    allowOnlyMainPage();
    createConfig();
    readOptions();
    // This setting can come from the page or from the configuration, so the check must follow
    // readOptions(). It has to come after embed() too, as it overrules the services chosen there.
    if (_options["kongregate"]) {
        payment = make<PaymentAPIKongregate>(_bridge);
        facebook = make<FacebookAPI>(); // the portal allows no other social network
    }
    analytics->addService(make<AnalyticsServiceWeb>(_bridge));
}

void ExternalAPIWeb::embed()
{
    if (_parameters["inFacebook"].text() == "true") {
        facebook = make<FacebookAPIWeb>(_bridge, std::string(_parameters["appId"].text()),
            std::string(_parameters["appName"].text()), std::string(_parameters["graphPrefix"].text()),
            _settings->graphUrl);
        payment = make<PaymentAPIFacebook>(_bridge);
    }
    twitter = make<TwitterAPIWeb>(_bridge, _settings->tweetUrl, _settings->tweetAccount, _settings->tweetHashtags);
    Log::settings().globalLogLevel = Log::LOG_LEVEL_INFO;
    // The listener belongs to the global log settings and may outlive this object, so it holds the
    // bridge and not `this`.
    Log::settings().logListener = [bridge = _bridge](const std::string& line) { bridge->asyncLog("ex.log", { line }); };
    _page->captureWheel(PAGE_ELEMENT);
    _bridge->asyncCall("ex.flash.show");
    secureClicksEnabled = true;
}

void ExternalAPIWeb::showLike() { _bridge->asyncCall("ex.facebook.like.show"); }

// Lets only the main page's host call into the game.
void ExternalAPIWeb::allowOnlyMainPage()
{
    // The page's parameter goes before the configuration. The parsed path is expected to begin
    // with the host, so "host/game/" allows "host", and a path without a slash is taken whole. If
    // it is empty, no host is allowed.
    const auto& url = _parameters["mainUrl"] ? _parameters["mainUrl"] : _config["mainUrl"];
    const auto page = StringUtils::parseUrl(url.text()).path;
    if (!page.empty())
        _page->allowHost(page.substr(0, page.find('/')));
}

void ExternalAPIWeb::createConfig()
{
    if (_parameters["configUrl"]) {
        config = make<ConfigAPIWeb>(_parameters["configUrl"].toText(), _parameters["versionUrl"].toText());
        return;
    }
    // Changes `_localPath` for readOptions() as well, which derives the address of the assets from
    // it. So createConfig() must run first.
    if (_parameters["localPath"])
        _localPath = _parameters["localPath"].text();
    if (_localPath.empty()) {
        log<ExternalAPIWeb>().warn("not using any config");
        config = make<ConfigAPI>();
        return;
    }
    const auto versions = _localVersions ? _localVersions : Value { { "config.json", 0 } };
    config = make<ConfigAPILocal>(make<LoaderFolder>(_localPath + "config/"), Value { { "config", versions } });
}

void ExternalAPIWeb::readOptions()
{
    // Without a "staticUrl" from the page, the assets lie beside the local configuration: the path
    // "game/" gives "game/assets/".
    Value own { { "embedded", _embedded }, { "inFacebook", _parameters["inFacebook"].text() == "true" },
        { "query", _query },
        { "staticUrl", _parameters["staticUrl"] ? _parameters["staticUrl"] : Value(_localPath + "assets/") } };
    // The raw text of the query is removed, so that only its decoded record from `own` gets into
    // the options.
    auto given = _parameters;
    given.remove("query");
    _options = ObjectUtils::extendDeep(given, own, _config);
}

}
