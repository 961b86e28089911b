#pragma once

#include "core/Log.h"
#include "services/Forward.h"

#include <algorithm>

namespace services {

// The providers of one service, in the order in which they were added.
template <class Provider> class Providers {
public:
    void add(Ref<Provider> provider) { _all.push_back(std::move(provider)); }

    Ref<Provider> find(std::string_view name) const
    {
        const auto found
            = std::ranges::find(_all, name, [](const auto& each) { return std::string_view(each->name()); });
        return found == _all.end() ? nullptr : *found;
    }
    std::size_t size() const { return _all.size(); }
    auto begin() const { return _all.begin(); }
    auto end() const { return _all.end(); }

    // Disposes every provider, also when one of them fails.
    void dispose() const
    {
        for (const auto& provider : _all) {
            try {
                provider->dispose();
            } catch (...) {
                log<Provider>().error("dispose: couldn't dispose service", provider->name(), Failure::caught());
            }
        }
    }

private:
    std::vector<Ref<Provider>> _all;
};

}
