#pragma once

#include "core/Deferred.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves full-screen advertisements.
class AdsService : public ExternalBaseService<AdsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    // Its weight in the rotation; without one it never serves.
    double rate = 0;
    // What it has gathered of that since its last turn.
    double count = 0;
    bool forPayer = false;
    std::string placementPrefix;

    // With an entry of the configuration.
    void extend(const Value& entry);

    virtual void setUserId(const std::string&) { }
    bool isPreloaded() const { return _isPreloaded; }
    // True when one is ready to show.
    virtual Promise<bool> getAd(const std::string& placement) = 0;
    // True when the manager clicked it.
    virtual Promise<bool> showAd(const std::string& placement) = 0;

protected:
    // The network's name for a place in the game.
    virtual std::string getPlacement(const std::string& placement) const;

    Promise<bool> searchStart();
    Promise<bool> searchComplete(bool available);
    Promise<bool> showStart();
    void showComplete(bool clicked) { _show.resolve(clicked); }
    void showFailed(const Failure& failure = Failure::Kind::Refused) { _show.reject(failure); }

    std::optional<Deferred<bool>> _search; // the one under way

private:
    bool _isPreloaded = false;
    Deferred<bool> _show;
};

}
