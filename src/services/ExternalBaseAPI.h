#pragma once

#include "core/Log.h"
#include "core/Promise.h"
#include "services/Forward.h"

namespace services {

// Base class of the hub's services. A service class itself behaves as on a platform that lacks the service; the classes
// derived from it support a platform.
class ExternalBaseAPI : public Object {
public:
    // The hub that holds this service; null before it is assigned and after it is disposed.
    ExternalAPI* external() const { return _external; }
    virtual void setExternal(ExternalAPI* external) { _external = external; }

    // Reports an event to the analytics; never fails.
    virtual void event(const std::string& category, const std::string& name, const Value& data = nullptr);

protected:
    void onDispose() override { _external = nullptr; }

private:
    ExternalAPI* _external = nullptr;
};

// Runs a call whose result nobody waits for, and logs its failure.
void attempt(const Log& log, const char* what, const Fn<void()>& call);

// One provider of a service, such as an ad network. The configuration refers to providers by name.
template <class Parent> class ExternalBaseService : public Object {
public:
    explicit ExternalBaseService(std::string name)
        : _name(std::move(name))
    {
    }

    const std::string& name() const { return _name; }
    // The service to which this provider was added; null before.
    Parent* parentAPI() const { return _parentAPI; }
    void setParentAPI(Parent* parent) { _parentAPI = parent; }

private:
    std::string _name;
    Parent* _parentAPI = nullptr;
};

}
