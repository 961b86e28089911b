#pragma once

#include "core/Deferred.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves full-screen advertisements.
class AdsService : public ExternalBaseService<AdsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    // Weight in the rotation; a provider with rate 0 never serves.
    double rate = 0;
    // Sum of the rates since this provider was last selected.
    double count = 0;
    bool forPayer = false;
    std::string placementPrefix;

    // Sets the fields that a configuration entry has.
    void extend(const Value& entry);

    virtual void setUserId(const std::string&) { }
    bool isPreloaded() const { return _isPreloaded; }
    // Loads an ad and returns true when it can be shown.
    virtual Promise<bool> getAd(const std::string& placement) = 0;
    // Shows the loaded ad and returns true when the manager clicked it.
    virtual Promise<bool> showAd(const std::string& placement) = 0;

protected:
    // Returns the network's name for a placement in the game.
    virtual std::string getPlacement(const std::string& placement) const;

    Promise<bool> searchStart();
    Promise<bool> searchComplete(bool available);
    Promise<bool> showStart();
    void showComplete(bool clicked) { _show.resolve(clicked); }
    void showFailed(const Failure& failure = Failure::Kind::Refused) { _show.reject(failure); }

    std::optional<Deferred<bool>> _search; // the search under way

private:
    bool _isPreloaded = false;
    Deferred<bool> _show;
};

}
