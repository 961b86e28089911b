#pragma once

#include "web/PageExtension.h"

namespace web {

// Talks to the script of the web page that the game is embedded in, and never fails. Elsewhere there is none: nothing
// is called, and nothing answers.
class JSBridge : public Object {
public:
    explicit JSBridge(Ref<PageExtension> page = nullptr)
        : _page(std::move(page))
    {
    }

    // Lets the page call this by name, with one argument or none.
    void addCallback(Scope& scope, const std::string& name, Fn<void(const Value& argument)> callback);
    // Calls a function of the page a little later, in the order of the calls.
    void asyncCall(const std::string& name, const std::vector<Value>& arguments = {});
    Value syncCall(const std::string& name, const std::vector<Value>& arguments = {});
    // Through an address of the script, which browsers take as the manager's own doing.
    void secureCall(const std::string& name, const std::vector<Value>& arguments = {});
    // For the lines of the log: a failure makes no new one.
    void asyncLog(const std::string& name, const std::vector<Value>& arguments);

private:
    enum class OnFailure { Log, Nothing };
    void callLater(const std::string& name, const std::vector<Value>& arguments, OnFailure onFailure);

    const Ref<PageExtension> _page;
};

}
