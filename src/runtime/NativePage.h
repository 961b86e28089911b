#pragma once

#include "runtime/Geometry.h"
#include "runtime/Signal.h"

#include <string>

namespace runtime {

// A web page that the system's own browser draws over a part of the window.
class NativePage : public Object {
public:
    virtual void load(const std::string& address) = 0;
    // In pixels of the window.
    virtual void setViewport(const Rectangle& area) = 0;

    Signal<std::string> signalLocationChanged; // the address
    Signal<std::string> signalLoaded; // the title
    Signal<std::string, int> signalFailed; // why, and its code
};

}
