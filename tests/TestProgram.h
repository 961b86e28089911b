#pragma once

#include "Scratch.h"
#include "core/Program.h"

// A fresh program for each test, with a clock moved by hand and folders of its own.
struct TestProgram : private Scratch, core::Program {
    explicit TestProgram(double date = 0)
        : Program(date, folder("storage"), folder("install"))
    {
    }
};
