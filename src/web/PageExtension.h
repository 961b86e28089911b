#pragma once

#include "runtime/Fn.h"
#include "runtime/Ref.h"
#include "runtime/Value.h"
#include "web/Forward.h"

namespace web {

// The web page around the program. Every call may throw.
class PageExtension : public Object {
public:
    using Callback = Fn<void(const std::vector<Value>& arguments)>;

    // The parameters that the page passes to the program, as texts by name.
    virtual Value parameters() const = 0;

    // Lets the page's script call `callback` by name.
    virtual void addCallback(const std::string& name, Callback callback) = 0;
    // Calls a function of the page's script and returns its result.
    virtual Value call(const std::string& function, const std::vector<Value>& arguments) = 0;
    // Opens an address in the page's own frame.
    virtual void navigate(const std::string& address) = 0;
    // Allows calls from pages of this host, over HTTPS only.
    virtual void allowHost(const std::string& host) = 0;
    // Stops the mouse wheel from scrolling the page while the pointer is over the program, which is in the element with
    // this id.
    virtual void captureWheel(const std::string& element) = 0;
};

}
