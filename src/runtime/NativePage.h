#pragma once

#include "runtime/Geometry.h"
#include "runtime/Signal.h"

#include <string>

namespace runtime {

// A web page that the system's own browser draws over a part of the window.
class NativePage : public Object {
public:
    virtual void load(const std::string& address) = 0;
    // Sets the area of the page, in pixels of the window.
    virtual void setViewport(const Rectangle& area) = 0;

    Signal<std::string> signalLocationChanged; // with the new address
    Signal<std::string> signalLoaded; // with the title of the page
    Signal<std::string, int> signalFailed; // with the reason and its code
};

}
