#pragma once

#include "runtime/File.h"
#include "runtime/Loop.h"

namespace runtime {

class Worker;

// The folders of the program, and file operations that run on another thread. The destructor waits for them, but their
// callbacks are no longer called.
class Files {
public:
    Files(Folder storage, Folder install);
    ~Files();

    // Returns the object of this class that this thread has created last. Throws if there is none.
    static Files& current();

    // The folder for what the program stores for later runs.
    const Folder& storage() const { return _storage; }
    // The folder in which the program was installed; read only.
    const Folder& install() const { return _install; }

    using Failed = Fn<void(std::exception_ptr)>;

    // These run in the order of the calls, so a read gets what an earlier write has written. Afterwards, the loop calls
    // `done` or `failed`. Writing makes missing folders, and removing a missing file succeeds.
    void read(File file, Fn<void(Bytes)> done, Failed failed);
    void write(File file, Bytes bytes, Fn<void()> done, Failed failed);
    void remove(File file, Fn<void()> done, Failed failed);
    // Waits for all pending operations, whose callbacks still come later. Call this before using a File directly that
    // may still be written.
    void finish();

private:
    void run(Loop::Work work, Fn<void()> done, Failed failed);

    static thread_local Files* s_running;

    Folder _storage;
    Folder _install;
    Files* _outer; // current again after this object's end
    const std::unique_ptr<Worker> _worker;
};

}
