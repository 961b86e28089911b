#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// An ad network that chooses among others, as the system offers it. Every call may throw; what comes of it is reported
// later. A failure is told as JSON. By itself it has nothing to show.
class AdMediationExtension : public Object {
public:
    // Comes before the start when it is known by then.
    virtual void setDynamicUserId(const std::string& /*userId*/) { }
    virtual void start(const std::string& /*appKey*/, const std::vector<std::string>& /*adUnits*/) { }
    // Writes what it finds into the device's log.
    virtual void checkIntegration() { }
    virtual void resume() { }
    virtual void pause() { }

    virtual void loadInterstitial() { }
    Signal<> signalInterstitialReady;
    Signal<std::string> signalInterstitialLoadFailed;

    virtual void showInterstitial(const std::string& /*placement*/) { }
    Signal<> signalInterstitialOpened;
    Signal<> signalInterstitialClosed;
    Signal<> signalInterstitialShown;
    Signal<std::string> signalInterstitialShowFailed;
    Signal<> signalInterstitialClicked;

    // These load by themselves.
    virtual bool isVideoAvailable() const { return false; }
    // The manager has seen as many as he may.
    virtual bool isPlacementCapped(const std::string& /*placement*/) const { return false; }
    virtual void showVideo(const std::string& /*placement*/) { }
    Signal<> signalVideoClosed;
    Signal<> signalVideoRewarded; // may come after the end
    Signal<std::string> signalVideoShowFailed;
    Signal<> signalVideoClicked;
};

}
