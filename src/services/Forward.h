/*
 * Declares the service types by name, so that headers can point to them without including each
 * other, and opens the core names to this namespace.
 */
#pragma once

#include "core/Forward.h"

namespace services {

using namespace core;

class AdsAPI;
class AnalyticsAPI;
class AppleSignInAPI;
class BannersAPI;
class ConfigAPI;
class DeviceAPI;
class ErrorAPI;
class ExternalAPI;
class FacebookAPI;
class FacebookFriend;
class GameCenterAPI;
class NetworkAPI;
class OfferWallAPI;
class PaymentAPI;
class PaymentItem;
class PrivacyAPI;
class PushAPI;
class RatingAPI;
class ShareAPI;
class TwitterAPI;
class VideosAPI;
struct FacebookRequest;
struct GameCenterPlayer;

}
