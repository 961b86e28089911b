#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

namespace services {

// An ad network that chooses among others, as the system offers it. Every call may throw; what comes of it is reported
// later. A failure is told as JSON.
class AdMediationExtension : public Object {
public:
    // Comes before the start when it is known by then.
    virtual void setDynamicUserId(const std::string& userId) = 0;
    virtual void start(const std::string& appKey, const std::vector<std::string>& adUnits) = 0;
    // Writes what it finds into the device's log.
    virtual void checkIntegration() = 0;
    virtual void resume() = 0;
    virtual void pause() = 0;

    virtual void loadInterstitial() = 0;
    Signal<> signalInterstitialReady;
    Signal<std::string> signalInterstitialLoadFailed;

    virtual void showInterstitial(const std::string& placement) = 0;
    Signal<> signalInterstitialOpened;
    Signal<> signalInterstitialClosed;
    Signal<> signalInterstitialShown;
    Signal<std::string> signalInterstitialShowFailed;
    Signal<> signalInterstitialClicked;

    // These load by themselves.
    virtual bool isVideoAvailable() const = 0;
    // The player has seen as many as he may.
    virtual bool isPlacementCapped(const std::string& placement) const = 0;
    virtual void showVideo(const std::string& placement) = 0;
    Signal<> signalVideoClosed;
    Signal<> signalVideoRewarded; // may come after the end
    Signal<std::string> signalVideoShowFailed;
    Signal<> signalVideoClicked;
};

}
