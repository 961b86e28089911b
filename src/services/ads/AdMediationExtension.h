#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// The system's ad mediation, a network that chooses among others. Every call may throw. Results arrive later as
// signals; failures are described in JSON. This base class never has an ad.
class AdMediationExtension : public Object {
public:
    // Tells who watches. Called before start() if he is known by then, and before each search for a video.
    virtual void setDynamicUserId(const std::string& /*userId*/) { }
    virtual void start(const std::string& /*appKey*/, const std::vector<std::string>& /*adUnits*/) { }
    // Writes a report about the integration into the device's log.
    virtual void checkIntegration() { }
    virtual void resume() { }
    virtual void pause() { }

    virtual void loadInterstitial() { }
    Signal<> signalInterstitialReady;
    Signal<std::string> signalInterstitialLoadFailed;

    virtual void showInterstitial(const std::string& /*placement*/) { }
    Signal<> signalInterstitialOpened; // only logged
    Signal<> signalInterstitialClosed;
    Signal<> signalInterstitialShown; // only logged
    Signal<std::string> signalInterstitialShowFailed;
    Signal<> signalInterstitialClicked;

    // Rewarded videos load without being asked for.
    virtual bool isVideoAvailable() const { return false; }
    // True when the manager has seen as many videos as this placement allows.
    virtual bool isPlacementCapped(const std::string& /*placement*/) const { return false; }
    virtual void showVideo(const std::string& /*placement*/) { }
    Signal<> signalVideoClosed;
    Signal<> signalVideoRewarded; // may arrive after signalVideoClosed
    Signal<std::string> signalVideoShowFailed;
    Signal<> signalVideoClicked;
};

}
