#include "services/config/ConfigAPI.h"

#include "core/Deferred.h"
#include "core/ObjectUtils.h"

namespace services {

Promise<Value> ConfigAPI::load()
{
    Log::using_<ConfigAPI>().warn("load: not using any config");
    return resolvedWith(Value::record({ { "config", Value::record() } }));
}

void ConfigAPI::setVersions(const Value& table) { _versions = ObjectUtils::flatten(table); }

std::string ConfigAPI::formatUriWithVersion(const std::string& uri, std::uint32_t version)
{
    const auto point = uri.rfind('.');
    if (point == std::string::npos)
        return uri;
    return uri.substr(0, point) + "_" + std::to_string(version) + uri.substr(point);
}

}
