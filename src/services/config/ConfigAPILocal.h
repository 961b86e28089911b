#pragma once

#include "core/loading/AssetFolder.h"
#include "services/config/ConfigAPI.h"

namespace services {

// Loads the configuration files that a given table lists, without versions in their names.
class ConfigAPILocal : public ConfigAPI {
public:
    // The files to load are the keys of `config` in the table, as paths in the folder.
    ConfigAPILocal(Ref<AssetFolder> folder, Value versions)
        : _versions(std::move(versions))
        , _folder(std::move(folder))
    {
    }

    Promise<Value> load() override;

protected:
    Promise<Value> loadFile(std::string path, double) override { return _folder->load(std::move(path)).then(unboxed); }

private:
    const Value _versions;
    const Ref<AssetFolder> _folder;
};

}
