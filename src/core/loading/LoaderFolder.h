#pragma once

#include "core/loading/AssetFolder.h"
#include "core/loading/LoaderBase.h"
#include "core/loading/URLVersionManager.h"

#include <map>

namespace core {

// Loads files by their addresses. Calls for the same address share a running load. A failed load is tried once more,
// unless it was cancelled or the file is missing.
class LoaderFolder : public AssetFolder {
public:
    using AssetFolder::AssetFolder;

    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;
    std::string getUrl(const std::string& uri) override;
    void setVersions(const Value& versions, const std::string& keyPrefix = {}) override;
    void purge() override;

protected:
    virtual Ref<LoaderBase> createLoader(const std::string& url, const std::string& ext);

    std::optional<URLVersionManager> _versions; // none until setVersions() is called

private:
    struct Load : Object {
        Deferred<Ref<Object>> deferred;
        // The transfer keeps the loader alive.
        WeakRef<LoaderBase> loader;
    };
    Promise<Ref<Object>> fetch(Load& load, const std::string& url, const std::string& ext);
    void removeLoad(const Ref<Load>& load, const std::string& url);

    std::map<std::string, Ref<Load>> _loads;
};

}
