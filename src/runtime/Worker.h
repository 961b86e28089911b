#pragma once

#include "runtime/Fn.h"
#include "runtime/Loop.h"

#include <deque>
#include <thread>

namespace runtime {

// Does work on a thread of its own, one job after the other, and reports to the loop of whoever made it. What was asked
// for is finished before the worker goes. A job holds no Ref.
class Worker {
public:
    Worker();
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    // Calls done with what the job returns, or failed with what it throws.
    template <class Result>
    void run(std::function<Result()> job, Fn<void(Result)> done, Fn<void(std::exception_ptr)> failed);
    // Waits until everything asked for so far is done. The reports still come from the loop.
    void finish();

private:
    void post(Loop::Work job, Loop::Work report);
    void work();

    struct Job {
        Loop::Work work;
        std::function<void(Loop::Work)> arrive;
    };
    // In the order of the jobs; only the loop's thread touches them.
    std::shared_ptr<std::deque<Loop::Work>> _reports = std::make_shared<std::deque<Loop::Work>>();
    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Job> _jobs;
    bool _ending = false;
    std::thread _thread;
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
