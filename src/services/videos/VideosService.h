#pragma once

#include "core/Deferred.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves rewarded videos.
class VideosService : public ExternalBaseService<VideosAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    std::string placementPrefix;
    // A search that takes longer fails; 0 sets no limit.
    Millis searchTimeout = 5s;

    virtual void setUserId(const std::string&) { }
    // Returns whether a video can start at once. VideosAPI asks this only after getVideos() has found one.
    virtual bool isPreloaded(const std::string& /*placement*/) const { return true; }
    // Returns true when there is a video for the placement.
    virtual Promise<bool> getVideos(const std::string& userId, const std::string& placement) = 0;
    // Fulfilled when the reward is earned; rejects with "cancelled" when the manager leaves before.
    virtual Promise<> showVideo(const std::string& placement) = 0;

    // The result of the last search, false while one is under way.
    bool videosAvailable() const { return _videosAvailable; }
    // Time since the last video started; 0 before the first.
    Millis playbackDuration() const;

protected:
    // Returns the network's name for a placement in the game.
    virtual std::string getPlacement(const std::string& placement) const;

    // For getVideos() and showVideo() of derived classes: each start function creates the promise that they return, and
    // the functions after it end that promise.
    Promise<bool> searchStart();
    void searchComplete(bool available);
    void searchFailed(const Failure& failure) { _search.reject(failure); }
    Promise<> videoStart();
    void videoPlay(); // for a video that starts later than videoStart(): its playing time begins now
    void videoComplete() { _video.resolve(); }
    void videoCancelled();

private:
    bool _videosAvailable = false;
    Deferred<bool> _search;
    Deferred<> _video;
    std::optional<double> _start; // when the last video started, in milliseconds since 1970
};

}
