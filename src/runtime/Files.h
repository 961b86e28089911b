#pragma once

#include "runtime/File.h"
#include "runtime/Worker.h"

namespace runtime {

// The program's own folders, and reading and writing beside the loop. A write that was asked for is finished before
// this goes, whoever asked for it.
class Files {
public:
    Files(Folder storage, Folder install);
    ~Files();

    // The ones of this thread.
    static Files& current();

    // What the program keeps from one run to the next.
    const Folder& storage() const { return _storage; }
    // What came with the program; read only.
    const Folder& install() const { return _install; }

    using Failed = Fn<void(std::exception_ptr)>;

    // Each sees what was asked for before it.
    void read(File file, Fn<void(Bytes)> done, Failed failed);
    void write(File file, Bytes bytes, Fn<void()> done, Failed failed);
    void remove(File file, Fn<void()> done, Failed failed);
    // Waits for the writes under way. Before a file is touched at once that may still be written.
    void finish() { _worker.finish(); }

private:
    void run(Loop::Work work, Fn<void()> done, Failed failed);

    static thread_local Files* s_running;

    Folder _storage;
    Folder _install;
    Files* _outer;
    Worker _worker;
};

}
