#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The remote configuration: settings and tables that the game's makers change without a new build. This base class
// loads an empty configuration.
class ConfigAPI : public ExternalBaseAPI {
public:
    // Returns the content of each file under its path without the extension, and under `versions` the versions of all
    // files on the host.
    virtual Promise<Value> load();
    // Deletes the files stored on this device.
    virtual void clear() { }

    // The versions of the configuration's files, by path.
    const Value& getVersions() const { return _versions; }
    // Accepts a table that is nested by folder.
    void setVersions(const Value& table);

protected:
    // Loads the given files (path to version) and adds the table of all versions to the result.
    Promise<Value> loadFiles(Value files, Value table);
    // Rejected unless overridden.
    virtual Promise<Value> loadFile(std::string path, double version);

private:
    Value _versions = Value::record();
};

}
