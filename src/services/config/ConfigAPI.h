#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The remote configuration: settings and tables that the game's makers change without a new build. By itself there is
// none.
class ConfigAPI : public ExternalBaseAPI {
public:
    // A record with what each file holds, under its name without the extension, and the `versions` of all files on the
    // host.
    virtual Promise<Value> load();
    virtual void clear() { }

    // Of the configuration's own files: path to version.
    const Value& getVersions() const { return _versions; }
    // Takes a table that may be nested by folder.
    void setVersions(const Value& table);

protected:
    // Those of a table from path to version. The table of all versions goes with them.
    Promise<Value> loadFiles(Value files, Value table);
    virtual Promise<Value> loadFile(std::string path, double version);

private:
    Value _versions = Value::record();
};

}
