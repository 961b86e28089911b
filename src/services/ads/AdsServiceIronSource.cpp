/*
 * Turns the mediation's signals into the promises of AdsService. getAd() listens in `_loading`
 * until an ad is ready or has failed to load, and showAd() listens in `_showing` until the ad is
 * clicked, closed or fails. `_ready` links the two: a successful load sets it, and showAd() uses
 * it up. Each first outcome ends its scope, so later signals of the same ad are not heard.
 */
#include "services/ads/AdsServiceIronSource.h"

#include "core/Err.h"

namespace services {

AdsServiceIronSource::AdsServiceIronSource(Ref<IronSourceInstance> ironSource)
    : AdsService("IronSource")
    , _ironSource(std::move(ironSource))
{
    placementPrefix = _ironSource->placementPrefix();
}

std::string AdsServiceIronSource::getPlacement(const std::string& placement) const
{
    // The default name is chosen before the prefix is added, so an empty placement with the prefix
    // "a" becomes "a.DefaultInterstitial".
    return AdsService::getPlacement(placement.empty() ? "DefaultInterstitial" : placement);
}

Promise<bool> AdsServiceIronSource::getAd(const std::string& placement)
{
    log<AdsServiceIronSource>().info("getAd:", getPlacement(placement));
    // No search is under way here, so searchComplete() returns a promise that is already resolved
    // to true.
    if (_ready)
        return searchComplete(true);
    // Callers during a load share its promise; a second searchStart() would leave the first caller
    // without an answer.
    if (_search)
        return _search->promise();
    auto& network = _ironSource->instance();
    const auto end = [this](bool isReady) {
        _ready = isReady;
        _loading.end();
        searchComplete(isReady);
    };
    _loading.end();
    network.signalInterstitialReady.listen(_loading, [end] { end(true); });
    network.signalInterstitialLoadFailed.listen(_loading, [end](const std::string& error) {
        IronSourceInstance::logError(log<AdsServiceIronSource>(), "getAd: failed", error);
        end(false);
    });
    network.loadInterstitial();
    return searchStart();
}

Promise<bool> AdsServiceIronSource::showAd(const std::string& placement)
{
    const auto name = getPlacement(placement);
    log<AdsServiceIronSource>().info("showAd:", name);
    // Clears the flag even if showing fails later, so each loaded ad is tried once and the next
    // showAd() needs another getAd().
    if (!std::exchange(_ready, false)) {
        log<AdsServiceIronSource>().error("showAd: not ready");
        return rejectedWith(Err::NOT_READY);
    }
    auto& network = _ironSource->instance();
    const auto end = [this](bool isClicked) {
        _showing.end();
        showComplete(isClicked);
    };
    // Ends listeners left from an earlier showing, which would otherwise answer for this one as
    // well.
    _showing.end();
    network.signalInterstitialOpened.listen(_showing, [] { log<AdsServiceIronSource>().info("showAd: opened"); });
    network.signalInterstitialShown.listen(_showing, [] { log<AdsServiceIronSource>().info("showAd: shown"); });
    network.signalInterstitialClosed.listen(_showing, [end] { end(false); });
    // A click resolves to true at once and stops listening, so the closing that follows can't turn
    // the result into false.
    network.signalInterstitialClicked.listen(_showing, [end] { end(true); });
    network.signalInterstitialShowFailed.listen(_showing, [this](const std::string& error) {
        IronSourceInstance::logError(log<AdsServiceIronSource>(), "showAd: failed", error);
        _showing.end();
        showFailed();
    });
    // The promise must exist before the ad is shown, as a signal sent during showInterstitial()
    // ends whatever `_show` holds at that moment.
    const auto shown = showStart();
    network.showInterstitial(name);
    return shown;
}

}
