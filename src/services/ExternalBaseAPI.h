#pragma once

#include "core/Log.h"
#include "core/Promise.h"
#include "services/Forward.h"

namespace services {

// One service of the hub. By itself it answers as where there is no such thing; variants know a platform.
class ExternalBaseAPI : public Object {
public:
    // The hub that holds it; null before and after.
    ExternalAPI* external() const { return _external; }
    virtual void setExternal(ExternalAPI* external) { _external = external; }

    // Tells the analytics and never fails.
    virtual void event(const std::string& category, const std::string& name, const Value& data = nullptr);

protected:
    void onDispose() override { _external = nullptr; }

private:
    ExternalAPI* _external = nullptr;
};

// For a call outside that nobody waits for: its failure is written down, and the game goes on.
void attempt(const Log& log, const char* what, const Fn<void()>& call);

// One provider inside a service, such as an ad network. The configuration knows it by its name.
template <class Parent> class ExternalBaseService : public Object {
public:
    explicit ExternalBaseService(std::string name)
        : _name(std::move(name))
    {
    }

    const std::string& name() const { return _name; }
    // The service that it was added to.
    Parent* parentAPI() const { return _parentAPI; }
    void setParentAPI(Parent* parent) { _parentAPI = parent; }

private:
    std::string _name;
    Parent* _parentAPI = nullptr;
};

}
