#include "services/config/ConfigAPILocal.h"

#include "core/Await.h"
#include "core/Err.h"

namespace services {

Promise<Value> ConfigAPILocal::load()
{
    try {
        co_return co_await loadFiles(_versions["config"], _versions);
    } catch (const Failure& failure) {
        log<ConfigAPILocal>().error("load failed:", failure);
        throw Failure(Err::LOAD_CONFIG_FAILED);
    }
}

}
