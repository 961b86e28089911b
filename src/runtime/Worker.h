#pragma once

#include "runtime/Fn.h"
#include "runtime/Loop.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace runtime {

// Runs jobs on threads of its own and reports their results to the loop that called run(). A single thread keeps the
// order of the calls. The destructor waits for all jobs and drops their reports. A job must hold no Ref, but may return
// a new object.
class Worker {
public:
    explicit Worker(int threads = 1);
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    // Calls done with what the job returns, or failed with what it throws.
    template <class Result>
    void run(std::function<Result()> job, Fn<void(Result)> done, Fn<void(std::exception_ptr)> failed);
    // Waits until all jobs so far are done. Their reports still come from the loop.
    void finish();

private:
    void post(Loop::Work job, Loop::Work report);
    void work();

    struct Job {
        Loop::Work work;
        Loop::Work report;
        std::function<void(Loop::Work)> arrive;
    };
    // Used only on the thread of the loop, since reports hold Refs.
    using Reports = std::map<long, Loop::Work>;

    std::shared_ptr<Reports> _reports = std::make_shared<Reports>();
    long _posted = 0;
    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Job> _jobs;
    int _running = 0;
    bool _ending = false;
    std::vector<std::thread> _threads;
};

template <class Result>
void Worker::run(std::function<Result()> job, Fn<void(Result)> done, Fn<void(std::exception_ptr)> failed)
{
    struct Outcome {
        std::optional<Result> result;
        std::exception_ptr error;
    };
    const auto outcome = std::make_shared<Outcome>();
    post(
        [job = std::move(job), outcome] {
            try {
                outcome->result = job();
            } catch (...) {
                outcome->error = std::current_exception();
            }
        },
        [outcome, done = std::move(done), failed = std::move(failed)] {
            if (outcome->result)
                done(std::move(*outcome->result));
            else
                failed(outcome->error);
        });
}

}
