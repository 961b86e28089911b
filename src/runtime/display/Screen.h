#pragma once

namespace runtime {

// The main screen of the machine.
struct Screen {
    double dpi;
    // Width and height in pixels.
    double width;
    double height;

    static Screen read();
};

}
