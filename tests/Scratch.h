#pragma once

#include "runtime/File.h"

#include <unistd.h>

// A temporary folder, removed with this object. A process can have only one at a time.
struct Scratch : runtime::Folder {
    Scratch()
        : Folder(std::filesystem::temp_directory_path() / ("test-" + std::to_string(getpid())))
    {
        remove();
        std::filesystem::create_directories(path());
    }
    ~Scratch() { remove(); }
};
