#include "services/apple/AppleSignInAPI.h"

#include "core/Err.h"

namespace services {

Promise<AppleSignInAPI::Login> AppleSignInAPI::login(bool force)
{
    Log::using_<AppleSignInAPI>().error("login: ABSTRACT", force);
    return rejectedWith(Err::ABSTRACT);
}

}
