/*
 * Supplies the empty default configuration and the shared way to load a set of files. Derived
 * classes override loadFile() to fetch one file, and loadFiles() calls it for each and joins the
 * contents.
 */
#include "services/config/ConfigAPI.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/ObjectUtils.h"
#include "core/Promises.h"

namespace services {

Promise<Value> ConfigAPI::load()
{
    log<ConfigAPI>().warn("load: not using any config");
    return resolvedWith(Value::record({ { "config", Value::record() } }));
}

// Replaces the former table as a whole; versions missing from the new one are gone.
void ConfigAPI::setVersions(const Value& table) { _versions = ObjectUtils::flatten(table); }

Promise<Value> ConfigAPI::loadFile(std::string path, double) { return rejectedWith(Err(Err::LOAD_FILE_MISSING, path)); }

Promise<Value> ConfigAPI::loadFiles(Value files, Value table)
{
    std::vector<std::string> names;
    std::vector<Promise<Value>> loading;
    for (const auto& [path, version] : files.entries()) {
        // "tables/a.json" is stored as "tables/a"; a path without a point stays whole.
        names.push_back(path.substr(0, path.rfind('.')));
        // Starts every file before the first wait, so they can load side by side. `names` and
        // `loading` share their order, which the loop below relies on.
        loading.push_back(loadFile(path, version.toNumber()));
    }
    const auto contents = co_await all(loading);
    Value loaded = Value::record();
    for (std::size_t i = 0; i < names.size(); ++i)
        loaded.set(names[i], contents[i]);
    // Set last, so it replaces the content of a file that is itself named "versions".
    loaded.set("versions", table);
    co_return loaded;
}

}
