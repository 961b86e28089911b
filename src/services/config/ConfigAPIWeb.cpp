#include "services/config/ConfigAPIWeb.h"

#include "core/Await.h"
#include "core/Err.h"

namespace services {

Promise<Value> ConfigAPIWeb::load()
{
    try {
        const auto table = unboxed(co_await _folder->load(_versionUrl));
        if (!table.has(_configFolder))
            throw Failure(Err::INVALID_DATA);
        setVersions(table[_configFolder]);
        _folder->setVersions(getVersions());
        co_return co_await loadFiles(getVersions(), table);
    } catch (const Failure& failure) {
        log<ConfigAPIWeb>().error("load failed", failure);
        throw Failure(Err::LOAD_CONFIG_FAILED);
    }
}

}
