#pragma once

#include "core/Deferred.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves full-screen advertisements.
class AdsService : public ExternalBaseService<AdsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    // Share of the ads that this network serves, relative to the others; with rate 0 it serves none.
    double rate = 0;
    // Grows by the rate at each selection. The network with the highest count is selected and starts again.
    double count = 0;
    bool forPayer = false; // true to serve managers who have paid, too
    std::string placementPrefix; // getPlacement() puts it before each name, with a point between them

    // Sets those of the fields above that a configuration entry has.
    void extend(const Value& entry);

    virtual void setUserId(const std::string&) { }
    // True while an ad is loaded and not shown yet.
    bool isPreloaded() const { return _isPreloaded; }
    // Loads an ad. Returns false when the network has none.
    virtual Promise<bool> getAd(const std::string& placement) = 0;
    // Shows the loaded ad and returns true when the manager clicked it.
    virtual Promise<bool> showAd(const std::string& placement) = 0;

protected:
    // Returns the network's name for a placement in the game.
    virtual std::string getPlacement(const std::string& placement) const;

    // For getAd() and showAd() of derived classes: each start function creates the promise that they return, and the
    // functions after it end that promise.
    Promise<bool> searchStart();
    Promise<bool> searchComplete(bool available);
    Promise<bool> showStart();
    void showComplete(bool clicked) { _show.resolve(clicked); }
    void showFailed(const Failure& failure = Failure::Kind::Refused) { _show.reject(failure); }

    // The search under way. Meanwhile return its promise instead of calling searchStart(), which would abandon it.
    std::optional<Deferred<bool>> _search;

private:
    bool _isPreloaded = false;
    Deferred<bool> _show;
};

}
