#pragma once

#include "core/Forward.h"
#include "runtime/Value.h"

namespace core {

// The versions of files, and the names under which a host keeps each version.
class URLVersionManager {
public:
    // Replaces all versions by these, which have the files' paths as keys, nested or flat. The functions below put the
    // prefix before a `uri` to get the path.
    void setVersions(const Value& versions, std::string prefix = {});
    const Value& versions() const { return _versions; }

    // Returns 0 for a file without a version.
    std::uint32_t getVersion(const std::string& uri) const;
    void updateVersion(const std::string& uri, std::uint32_t version);
    // Turns images/logo.png at version 12 into images/logo_12.png. A name without a version stays as it is.
    std::string formatURL(std::string uri) const;

private:
    std::string _prefix;
    Value _versions = Value::record();
};

}
