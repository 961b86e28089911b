#include "app/TrailerNetwork.h"

#include "app/Trailer.h"
#include "framework/MiniGame.h"
#include "framework/Roots.h"
#include "runtime/display/Stage.h"

namespace app {

void TrailerNetwork::showVideo(const std::string&)
{
    const auto trailer = make<Trailer>();
    trailer->addTo(_system->stage(), Roots::current().running()->life());
    trailer->play().then(life(), [this](bool isWatched) {
        if (isWatched)
            signalVideoRewarded.dispatch();
        signalVideoClosed.dispatch();
    });
}

}
