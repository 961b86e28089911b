#pragma once

#include "core/Log.h"
#include "services/Forward.h"

#include <algorithm>

namespace services {

// The providers of one service, in the order in which they came.
template <class Provider> class Providers {
public:
    void add(Ref<Provider> provider) { _all.push_back(std::move(provider)); }

    // Null when there is none of that name.
    Ref<Provider> find(std::string_view name) const
    {
        const auto found
            = std::ranges::find(_all, name, [](const auto& each) { return std::string_view(each->name()); });
        return found == _all.end() ? nullptr : *found;
    }
    std::size_t size() const { return _all.size(); }
    auto begin() const { return _all.begin(); }
    auto end() const { return _all.end(); }

    // One that fails does not keep the others from it.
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
