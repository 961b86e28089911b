#pragma once

#include "core/Forward.h"
#include "runtime/Value.h"

namespace core {

// The versions of files, and the names under which a host keeps each version.
class URLVersionManager {
public:
    // Versions may be nested or flat.
    void setVersions(const Value& versions, std::string prefix = {});
    const Value& versions() const { return _versions; }

    // Returns 0 for a file without a version.
    std::uint32_t getVersion(const std::string& uri) const;
    void updateVersion(const std::string& uri, std::uint32_t version);
    // images/logo.png at version 12 is images/logo_12.png.
    std::string formatURL(std::string uri) const;

private:
    std::string _prefix;
    Value _versions = Value::record();
};

}
