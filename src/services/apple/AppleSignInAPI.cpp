/*
 * Rejects each log-in with Err::ABSTRACT, so a platform that supports signing in has to override
 * login().
 */
#include "services/apple/AppleSignInAPI.h"

#include "core/Err.h"

namespace services {

Promise<AppleSignInAPI::Login> AppleSignInAPI::login(bool force)
{
    log<AppleSignInAPI>().error("login: ABSTRACT", force);
    return rejectedWith(Err::ABSTRACT);
}

}
