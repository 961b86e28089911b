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

    // Sounds never wait for a place, and have no time limit.
    Promise<Ref<Object>> queue() override;
    Promise<Ref<Object>> load() override;

protected:
    void clear() override;

private:
    Handle _transfer;
};

// Refuses: code is never loaded.
class LoaderSWF : public LoaderBase {
public:
    explicit LoaderSWF(std::string address)
        : LoaderBase(std::move(address), ContentKind::BINARY)
    {
    }
    Promise<Ref<Object>> load() override;
};

}
