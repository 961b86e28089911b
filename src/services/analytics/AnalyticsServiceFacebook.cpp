/*
 * Forwards the install event to the game's Facebook API, which it reaches through the parent, so
 * the service must first be added to an AnalyticsAPI.
 */
#include "services/analytics/AnalyticsServiceFacebook.h"

#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/facebook/FacebookAPI.h"

namespace services {

void AnalyticsServiceFacebook::trackInstall() { parentAPI()->external()->facebook->trackInstall(); }

}
