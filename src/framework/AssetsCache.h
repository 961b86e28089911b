#pragma once

#include "core/Deferred.h"
#include "framework/Forward.h"

#include <functional>
#include <map>
#include <unordered_map>

namespace framework {

// Keeps everything that was loaded under a key, and shares the loads that are under way.
class AssetsCache : public Object {
public:
    // Who shows a value that is not his claims it. The value goes with the last claim; without any it stays.
    template <class T> const Ref<T>& claim(const Ref<T>& value)
    {
        addClaim(value);
        return value;
    }
    void unclaim(const Ref<Object>& value);

    // Lets go of everything, and ends when that has settled. Whoever waits for a load fails with "rebooting".
    virtual Promise<> purge();

protected:
    using Load = std::function<Promise<Ref<Object>>()>;

    // Null when there is none.
    template <class T> Ref<T> getCache(const std::string& name) const { return dynamic_cast<T*>(find(name).get()); }
    // Loads only what is neither there nor under way. A load that fails leaves nothing behind.
    Promise<Ref<Object>> getCacheOrLoad(const std::string& name, const Load& load);
    // The other key goes when this one does.
    void linkCache(const std::string& name, const std::string& linked);
    void uncache(const std::string& name, const Failure& reason = Failure(Failure::Kind::Cancelled, "cancelled"));

private:
    struct Entry : Object {
        Deferred<Ref<Object>> loaded;
        Ref<Object> value;
        std::vector<std::string> links;
        unsigned claims = 0;
    };

    void addClaim(const Ref<Object>& value);
    Ref<Object> find(const std::string& name) const;
    void keep(const std::string& name, Entry& entry, const Ref<Object>& value);

    std::map<std::string, Ref<Entry>> _entries;
    std::unordered_map<Object*, std::string> _names;
};

}
