/*
 * Takes jobs from a queue on its own threads and hands each report back to the loop that posted
 * it. The reports stay in a map on the loop's side; only their number crosses to the worker.
 */
#include "runtime/Worker.h"

#include <SDL_thread.h>

namespace runtime {

Worker::Worker(int threads)
{
    for (int i = 0; i < threads; ++i)
        _threads.emplace_back([this] {
            work();
            // SDL keeps the text of the last error for each thread.
            SDL_TLSCleanup();
        });
}

Worker::~Worker()
{
    {
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    _changed.notify_all();
    for (auto& thread : _threads)
        thread.join();
}

void Worker::post(Loop::Work job, Loop::Work report)
{
    const long id = ++_posted;
    _reports->emplace(id, std::move(report));
    const auto deliver = [reports = std::weak_ptr(_reports), id] {
        // Fails once the worker is gone, which drops the report.
        if (const auto waiting = reports.lock())
            waiting->extract(id).mapped()();
    };
    std::lock_guard lock(_mutex);
    _jobs.push_back({ std::move(job), deliver, Loop::current().expect() });
    // Idle threads and finish() wait on the same condition, so waking just one could miss the
    // right one.
    _changed.notify_all();
}

void Worker::work()
{
    std::unique_lock lock(_mutex);
    for (;;) {
        _changed.wait(lock, [this] { return _ending || !_jobs.empty(); });
        if (_jobs.empty())
            return;
        auto job = std::move(_jobs.front());
        _jobs.pop_front();
        ++_running;
        lock.unlock();
        job.work();
        // Frees the job's captures before the report can run, so the outcome isn't destroyed last
        // on this thread.
        job.work = nullptr;
        job.arrive(std::move(job.report));
        lock.lock();
        --_running;
        _changed.notify_all();
    }
}

void Worker::finish()
{
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [this] { return _jobs.empty() && !_running; });
}

}
