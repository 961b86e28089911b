#include "runtime/Worker.h"

namespace runtime {

Worker::Worker()
    : _thread([this] { work(); })
{
}

Worker::~Worker()
{
    {
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    _changed.notify_all();
    _thread.join();
}

void Worker::post(Loop::Work job, Loop::Work report)
{
    _reports->push_back(std::move(report));
    std::lock_guard lock(_mutex);
    _jobs.push_back({ std::move(job), Loop::current().expect() });
    _changed.notify_all();
}

void Worker::work()
{
    const auto report = [reports = std::weak_ptr(_reports)] {
        const auto waiting = reports.lock();
        if (!waiting)
            return;
        const auto next = std::move(waiting->front());
        waiting->pop_front();
        next();
    };
    std::unique_lock lock(_mutex);
    for (;;) {
        _changed.wait(lock, [this] { return _ending || !_jobs.empty(); });
        if (_jobs.empty())
            return;
        // Stays in the list until it is done, which is what finish() waits for.
        auto& job = _jobs.front();
        lock.unlock();
        job.work();
        job.work = nullptr;
        job.arrive(report);
        lock.lock();
        _jobs.pop_front();
        _changed.notify_all();
    }
}

void Worker::finish()
{
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [this] { return _jobs.empty(); });
}

}
