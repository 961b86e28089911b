/*
 * Carries calls between the game and the page's script, and catches what the page throws. Calls to
 * the page go out after a short delay, at once with a result, or as an address to open. Calls from
 * the page arrive through signals.
 */
#include "web/JSBridge.h"

#include "core/Log.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Loop.h"

namespace web {

constexpr Millis LATER = 1ms;

// The page can't remove a callback, so it calls a signal to which the callback listens as long as the scope lives.
void JSBridge::addCallback(Scope& scope, const std::string& name, Fn<void(const Value&)> callback)
{
    if (!_page)
        return;
    struct Called : Object {
        Signal<Value> signal;
    };
    // The page's callback shares ownership of the signal, so the page can still call it after the
    // scope has ended; it then reaches no listener.
    const auto called = make<Called>();
    called->signal.listen(scope, std::move(callback));
    try {
        _page->addCallback(name, [called](const std::vector<Value>& arguments) {
            called->signal.dispatch(arguments.empty() ? Value() : arguments.front());
        });
    } catch (...) {
        log<JSBridge>().error("addCallback:", name, Failure::caught());
    }
}

void JSBridge::callLater(const std::string& name, const std::vector<Value>& arguments, OnFailure onFailure)
{
    if (!_page)
        return;
    // The copies keep the page and the arguments alive until the call is made, even if the bridge
    // is gone by then.
    Loop::current().after(LATER, [page = _page, name, arguments, onFailure] {
        try {
            page->call(name, arguments);
        } catch (...) {
            if (onFailure == OnFailure::Log)
                log<JSBridge>().error("asyncCall: call failed", name, arguments, Failure::caught());
        }
    });
}

void JSBridge::asyncCall(const std::string& name, const std::vector<Value>& arguments)
{
    callLater(name, arguments, OnFailure::Log);
}

void JSBridge::asyncLog(const std::string& name, const std::vector<Value>& arguments)
{
    callLater(name, arguments, OnFailure::Nothing);
}

Value JSBridge::syncCall(const std::string& name, const std::vector<Value>& arguments)
{
    if (!_page)
        return {};
    try {
        return _page->call(name, arguments);
    } catch (...) {
        log<JSBridge>().error("syncCall:", name, arguments, Failure::caught());
        return {};
    }
}

void JSBridge::secureCall(const std::string& name, const std::vector<Value>& arguments)
{
    if (!_page)
        return;
    // JSON texts serve as literals of the script: f with the arguments "a" and true becomes
    // f("a",true);void(0);. The void(0) at the end keeps the browser from showing the function's
    // result in place of the page.
    std::string list;
    for (const auto& argument : arguments)
        list += (list.empty() ? "" : ",") + writeJson(argument);
    try {
        // The browser decodes the address before it runs the script.
        _page->navigate("javascript:" + encodeUri(name + "(" + list + ");void(0);"));
    } catch (...) {
        log<JSBridge>().error("secureCall:", name, arguments, Failure::caught());
    }
}

}
