#pragma once

#include "core/loading/LoaderFolder.h"
#include "services/config/ConfigAPI.h"
#include "web/Forward.h"

namespace web {

// Loads the configuration files of a given table, without versions in their names.
class ConfigAPILocal : public ConfigAPI {
public:
    ConfigAPILocal(const std::string& configUrl, Value versions)
        : _versions(std::move(versions))
        , _folder(make<LoaderFolder>(configUrl))
    {
    }

    Promise<Value> load() override;

protected:
    Promise<Value> loadFile(std::string path, double) override { return _folder->load(std::move(path)).then(unboxed); }

private:
    const Value _versions;
    const Ref<LoaderFolder> _folder;
};

}
