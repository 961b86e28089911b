/*
 * Hands file operations to one worker and tracks which Files object is current for the thread.
 * Read passes its job to the worker directly, while write and remove go through run(). Objects
 * nest through s_running and _outer, so they must end in reverse order of creation, on the thread
 * that made them.
 */
#include "runtime/Files.h"

#include "runtime/Worker.h"

#include <stdexcept>

namespace runtime {

thread_local Files* Files::s_running = nullptr;

Files::Files(Folder storage, Folder install)
    : _storage(std::move(storage))
    , _install(std::move(install))
    , _outer(s_running)
    , _worker(std::make_unique<Worker>())
{
    s_running = this;
}

Files::~Files() { s_running = _outer; }

Files& Files::current()
{
    if (!s_running)
        throw std::logic_error("This thread has no files.");
    return *s_running;
}

void Files::read(File file, Fn<void(Bytes)> done, Failed failed)
{
    _worker->run<Bytes>([file = std::move(file)] { return file.read(); }, std::move(done), std::move(failed));
}

void Files::write(File file, Bytes bytes, Fn<void()> done, Failed failed)
{
    run([file = std::move(file), bytes = std::move(bytes)] { file.write(bytes); }, std::move(done), std::move(failed));
}

void Files::remove(File file, Fn<void()> done, Failed failed)
{
    run([file = std::move(file)] { file.remove(); }, std::move(done), std::move(failed));
}

void Files::finish() { _worker->finish(); }

void Files::run(Loop::Work work, Fn<void()> done, Failed failed)
{
    // The job returns true because run<bool>() needs a result, which the wrapper around `done`
    // then drops.
    const auto job = [work = std::move(work)] {
        work();
        return true;
    };
    _worker->run<bool>(job, [done = std::move(done)] { done(); }, std::move(failed));
}

}
