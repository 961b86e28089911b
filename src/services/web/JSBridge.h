#pragma once

#include "runtime/Fn.h"
#include "runtime/Ref.h"
#include "runtime/Value.h"
#include "services/Forward.h"

namespace services {

// Talks to the script of the web page that the game is embedded in. Elsewhere there is none: nothing is called, and
// nothing answers.
class JSBridge : public Object {
public:
    // Lets the page call this by name.
    virtual void addCallback(const std::string& /*name*/, Fn<void(const std::vector<Value>& arguments)>) { }
    // Calls a function of the page a little later, in the order of the calls.
    virtual void asyncCall(const std::string& /*name*/, const std::vector<Value>& /*arguments*/ = {}) { }
    virtual Value syncCall(const std::string& /*name*/, const std::vector<Value>& /*arguments*/ = {}) { return {}; }
};

}
