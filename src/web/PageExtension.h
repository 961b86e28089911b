#pragma once

#include "runtime/Fn.h"
#include "runtime/Ref.h"
#include "runtime/Value.h"
#include "web/Forward.h"

namespace web {

// The web page that the program is embedded in, as the system reaches it. Every call may throw.
class PageExtension : public Object {
public:
    using Callback = Fn<void(const std::vector<Value>& arguments)>;

    // What the page starts the program with: texts by name.
    virtual Value parameters() const = 0;

    // The script can call this by name from now on.
    virtual void addCallback(const std::string& name, Callback callback) = 0;
    virtual Value call(const std::string& function, const std::vector<Value>& arguments) = 0;
    // In the page's own frame.
    virtual void navigate(const std::string& address) = 0;
    // Only pages of this host can call, and only encrypted ones.
    virtual void allowHost(const std::string& host) = 0;
    // While the pointer is over the program, which stands in this element, the wheel doesn't scroll the page.
    virtual void keepWheel(const std::string& element) = 0;
};

}
