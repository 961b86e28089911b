/*
 * Fills the hub's slots with services when the hub is made and disposes what they hold when it
 * ends. Each assignment to a slot also hands the service a pointer to this hub, through which one
 * service reaches another, such as the analytics.
 */
#include "services/ExternalAPI.h"

#include "services/ads/AdsAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/apple/AppleSignInAPI.h"
#include "services/banners/BannersAPI.h"
#include "services/config/ConfigAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/errors/ErrorAPI.h"
#include "services/facebook/FacebookAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/offerwall/OfferWallAPI.h"
#include "services/payment/PaymentAPI.h"
#include "services/privacy/PrivacyAPI.h"
#include "services/push/PushAPI.h"
#include "services/rating/RatingAPI.h"
#include "services/share/ShareAPI.h"
#include "services/twitter/TwitterAPI.h"
#include "services/videos/VideosAPI.h"

namespace services {

ExternalAPI::ExternalAPI(Ref<System> system)
    : _system(std::move(system))
{
}

// Leaves config, banners and rating empty, so code that uses those slots has to test them first. A
// build may replace the other services later by assigning to the same slots.
void ExternalAPI::construct()
{
    device = make<DeviceAPI>(_system);
    network = make<NetworkAPI>();
    payment = make<PaymentAPI>();
    push = make<PushAPI>();
    analytics = make<AnalyticsAPI>();
    ads = make<AdsAPI>();
    offerwall = make<OfferWallAPI>();
    videos = make<VideosAPI>();
    appleSignIn = make<AppleSignInAPI>();
    facebook = make<FacebookAPI>();
    twitter = make<TwitterAPI>();
    gamecenter = make<GameCenterAPI>();
    privacy = make<PrivacyAPI>();
    share = make<ShareAPI>();
    error = make<ErrorAPI>();
}

void ExternalAPI::onDispose()
{
    // Calls dispose() from left to right in the order of the arguments and passes over empty
    // slots.
    const auto end = [](const auto&... slots) { ((slots ? slots->dispose() : void()), ...); };
    end(payment, appleSignIn, facebook, network, push, device, analytics, ads, banners, offerwall, videos, twitter,
        rating, privacy, config, gamecenter, share, error);
}

}
