#include "app/TrailerNetwork.h"

#include "app/Trailer.h"
#include "runtime/display/Stage.h"

namespace app {

void TrailerNetwork::showVideo(const std::string&)
{
    const auto trailer = make<Trailer>();
    trailer->addTo(_system->stage());
    trailer->play().then(life(), [this](bool isWatched) {
        if (isWatched)
            signalVideoRewarded.dispatch();
        signalVideoClosed.dispatch();
    });
}

}
