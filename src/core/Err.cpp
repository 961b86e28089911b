#include "core/Err.h"

namespace core {

bool Err::isIgnored(const Failure& failure)
{
    const auto text = failure.toString();
    return text == CANCELLED || text.find("NSURLErrorDomain") != std::string::npos;
}

}
