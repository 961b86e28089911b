/*
 * Answers requests for ads by opening its own windows, and translates the promise of each window
 * into the signals that a caller of an ad network listens to.
 */
#include "app/TrailerNetwork.h"

#include "app/Trailer.h"
#include "framework/MiniGame.h"
#include "framework/Roots.h"
#include "runtime/display/Stage.h"

namespace app {

template <class T> Ref<T> TrailerNetwork::open()
{
    const auto window = make<T>();
    // Bound to the life of the running game, so a game must be running here.
    window->addTo(_system->stage(), Roots::current().running()->life());
    return window;
}

// Real ad networks answer after the call has returned, and so does this one.
void TrailerNetwork::loadInterstitial()
{
    Loop::current().after(life(), 0ms, [this] { signalInterstitialReady.dispatch(); });
}

void TrailerNetwork::showInterstitial(const std::string&)
{
    open<Poster>()->show().then(life(),
        [this](bool isTapped) { (isTapped ? signalInterstitialClicked : signalInterstitialClosed).dispatch(); });
}

void TrailerNetwork::showVideo(const std::string&)
{
    open<Trailer>()->play().then(life(), [this](bool isWatched) {
        // A watched video sends two signals, the reward first; one that was closed early sends
        // only the second.
        if (isWatched)
            signalVideoRewarded.dispatch();
        signalVideoClosed.dispatch();
    });
}

}
