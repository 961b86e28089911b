#pragma once

#include "Scratch.h"
#include "core/Program.h"

// A fresh program for each test, with a clock moved by hand and folders of its own.
struct TestProgram : private Scratch, core::Program {
    explicit TestProgram(double date = 0)
        : Program(date, folder("storage"), folder("install"))
    {
    }
    // Changes the date, but not the time that has elapsed.
    void setClock(double date)
    {
        const auto elapsed = clock.elapsed();
        clock = runtime::Clock(date - elapsed.count());
        clock.moveTo(elapsed);
    }
};
