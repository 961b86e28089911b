#include "services/analytics/AttributionFile.h"

#include "core/ObjectUtils.h"
#include "core/TimeUtils.h"
#include "runtime/Json.h"

namespace services {

void AttributionFile::addParameter(const std::string& name, const std::string& value)
{
    // The server accepts the device id as a log-in, so it must not stand in a file.
    if (name != "deviceId")
        _parameters.set(name, value);
}

void AttributionFile::write(Value event) const
{
    event.set("date", TimeUtils::now());
    const auto former = _file.exists() ? _file.readText() : std::string();
    _file.write(former + writeJson(ObjectUtils::extendDeep(event, _parameters)) + "\n");
}

}
