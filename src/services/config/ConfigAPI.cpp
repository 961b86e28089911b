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

}
