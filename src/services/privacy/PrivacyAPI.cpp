#include "services/privacy/PrivacyAPI.h"

#include "core/Deferred.h"

namespace services {

Promise<bool> PrivacyAPI::promptConsent(const Game&) { return resolvedWith(false); }

}
