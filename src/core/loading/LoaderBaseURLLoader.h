#pragma once

#include "core/loading/LoaderBase.h"

namespace core {

// Loads from the network.
class LoaderBaseURLLoader : public LoaderBase {
public:
    LoaderBaseURLLoader(std::string address, const ContentKind& kind)
        : LoaderBase(std::move(address), kind)
    {
    }

    // Sounds do not wait in the queue, and have no time limit.
    Promise<Ref<Object>> queue() override;
    Promise<Ref<Object>> load() override;

protected:
    void clear() override;

private:
    Handle _transfer;
};

// Rejects every load, since code is never loaded.
class LoaderSWF : public LoaderBase {
public:
    explicit LoaderSWF(std::string address)
        : LoaderBase(std::move(address), ContentKind::BINARY)
    {
    }
    Promise<Ref<Object>> load() override;
};

}
