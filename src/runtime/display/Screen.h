#pragma once

namespace runtime {

// The main screen of the machine.
struct Screen {
    double dpi;
    // In pixels.
    double width;
    double height;

    static Screen read();
};

}
