/*
 * Finds the version of a file under its prefixed path and builds the versioned name from it.
 * Nested versions are flattened when they are set, so a lookup needs a single key.
 */
#include "core/loading/URLVersionManager.h"

#include "core/ObjectUtils.h"
#include "runtime/Numbers.h"

namespace core {

void URLVersionManager::setVersions(const Value& versions, std::string prefix)
{
    _prefix = std::move(prefix);
    _versions = versions.isRecord() ? ObjectUtils::flatten(versions) : Value::record();
}

std::uint32_t URLVersionManager::getVersion(const std::string& uri) const
{
    return toUint(_versions[_prefix + uri].toNumber());
}

void URLVersionManager::updateVersion(const std::string& uri, std::uint32_t version)
{
    _versions.set(_prefix + uri, version);
}

std::string URLVersionManager::formatURL(std::string uri) const
{
    const auto version = getVersion(uri);
    // The version goes before the last point: lib.min.js at version 3 becomes lib.min_3.js. A name
    // without a point stays as it is.
    const auto point = uri.rfind('.');
    if (version && point != uri.npos)
        uri.insert(point, "_" + std::to_string(version));
    return uri;
}

}
