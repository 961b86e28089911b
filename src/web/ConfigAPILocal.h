#pragma once

#include "core/loading/LoaderFolder.h"
#include "services/config/ConfigAPI.h"
#include "web/Forward.h"

namespace web {

// Loads the configuration files that a given table lists, without versions in their names.
class ConfigAPILocal : public ConfigAPI {
public:
    // configUrl must end in "/". The files to load are the keys of `config` in the table, as paths below configUrl.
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
