#pragma once

#include "web/PageExtension.h"

namespace web {

// Calls the script of the page around the game and receives calls from it; never throws. Without such a page all calls
// do nothing.
class JSBridge : public Object {
public:
    explicit JSBridge(Ref<PageExtension> page = nullptr)
        : _page(std::move(page))
    {
    }

    // Lets the page call `callback` by name, with one argument or none.
    void addCallback(Scope& scope, const std::string& name, Fn<void(const Value& argument)> callback);
    // Calls a function of the page a little later, in the order of the calls.
    void asyncCall(const std::string& name, const std::vector<Value>& arguments = {});
    // Returns the result of the function, or undefined after a failure.
    Value syncCall(const std::string& name, const std::vector<Value>& arguments = {});
    // Calls a function through a "javascript:" address, which browsers treat as the manager's own action, so that they
    // don't block windows.
    void secureCall(const std::string& name, const std::vector<Value>& arguments = {});
    // Like asyncCall(), but for sending a line of the log: a failure is not logged, as that would send another line.
    void asyncLog(const std::string& name, const std::vector<Value>& arguments);

private:
    enum class OnFailure { Log, Nothing };
    void callLater(const std::string& name, const std::vector<Value>& arguments, OnFailure onFailure);

    const Ref<PageExtension> _page;
};

}
