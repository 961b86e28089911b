#pragma once

#include "runtime/File.h"

#include <unistd.h>

// A temporary folder, removed after the test.
struct Scratch : runtime::Folder {
    Scratch()
        : Folder(std::filesystem::temp_directory_path() / ("test-" + std::to_string(getpid())))
    {
        remove();
        std::filesystem::create_directories(path());
    }
    ~Scratch() { remove(); }
};
