#include "server/Web.h"

#include <deque>
#include <filesystem>
#include <future>
#include <httplib.h>

namespace server {

constexpr std::size_t MAX_REQUEST = 8 << 20;

namespace {

    // As many threads as there were connections at the same time.
    class Crew : public httplib::TaskQueue {
    public:
        void enqueue(std::function<void()> job) override
        {
            std::lock_guard lock(_mutex);
            _jobs.push_back(std::move(job));
            if (_idle < _jobs.size())
                _threads.emplace_back([this] { work(); });
            _changed.notify_one();
        }
        void shutdown() override
        {
            {
                std::lock_guard lock(_mutex);
                _ending = true;
            }
            _changed.notify_all();
            for (auto& thread : _threads)
                thread.join();
        }

    private:
        void work()
        {
            std::unique_lock lock(_mutex);
            for (;;) {
                ++_idle;
                _changed.wait(lock, [this] { return _ending || !_jobs.empty(); });
                --_idle;
                if (_jobs.empty())
                    return;
                const auto job = std::move(_jobs.front());
                _jobs.pop_front();
                lock.unlock();
                job();
                lock.lock();
            }
        }

        std::mutex _mutex;
        std::condition_variable _changed;
        std::deque<std::function<void()>> _jobs;
        std::size_t _idle = 0;
        bool _ending = false;
        std::vector<std::thread> _threads;
    };

}

static std::string queryOf(const httplib::Request& request)
{
    const auto question = request.target.find('?');
    return question == std::string::npos ? "" : request.target.substr(question + 1);
}

static void fill(httplib::Response& response, Answer answer)
{
    response.status = answer.status;
    if (answer.cut) {
        response.set_content_provider(1000, answer.type, [](auto, auto, auto&) { return false; });
        return;
    }
    response.set_header("Content-Type", answer.type);
    response.body = std::move(answer.body);
}

// An idle one keeps its thread for seconds, and the library has no way to end it.
static void endConnections(int port)
{
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
        const int descriptor = std::stoi(entry.path().filename());
        sockaddr_in own {};
        socklen_t size = sizeof own;
        const bool isSocket = getsockname(descriptor, reinterpret_cast<sockaddr*>(&own), &size) == 0;
        if (isSocket && own.sin_family == AF_INET && ntohs(own.sin_port) == port)
            shutdown(descriptor, SHUT_RD);
    }
}

Web::Web(int port, Handler handler)
    : _loop(Loop::current())
    , _handler(std::make_shared<Handler>(std::move(handler)))
    , _server(std::make_unique<httplib::Server>())
{
    _server->new_task_queue = [] { return new Crew; };
    _server->set_tcp_nodelay(true);
    _server->set_keep_alive_max_count(std::numeric_limits<std::size_t>::max());
    _server->set_payload_max_length(MAX_REQUEST);
    _server->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        fill(response, ask({ "GET", request.path, queryOf(request), {} }));
    });
    // Read here, since the library refuses forms of more than 8 KB.
    _server->Post(".*", [this](const auto& request, httplib::Response& response, const auto& read) {
        std::string body;
        const auto append = [&](const char* data, std::size_t size) {
            body.append(data, size);
            return body.size() <= MAX_REQUEST;
        };
        if (read(append))
            fill(response, ask({ "POST", request.path, queryOf(request), std::move(body) }));
    });
    _server->set_error_handler([](const httplib::Request&, httplib::Response& response) {
        if (response.body.empty())
            response.set_content(
                response.status == 413 ? "The request is too large." : "The request is malformed.", "text/plain");
    });
    int listening = -1;
    _server->set_socket_options([&](int created) {
        // The library's own options let a second server share the port.
        const int yes = 1;
        setsockopt(created, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        listening = created;
    });
    _port = port ? (_server->bind_to_port("127.0.0.1", port) ? port : -1) : _server->bind_to_any_port("127.0.0.1");
    if (_port < 0)
        throw std::runtime_error("Cannot listen on port " + std::to_string(port) + ".");
    // The library lets only 5 connections wait, and what comes at once beyond them comes again a second later.
    listen(listening, SOMAXCONN);
    _thread = std::thread([this] {
        _server->listen_after_bind();
        _ended = true;
    });
}

Web::~Web()
{
    _ending = true;
    while (!_server->is_running())
        std::this_thread::yield();
    _server->stop();
    while (!_ended) {
        endConnections(_port);
        std::this_thread::sleep_for(1ms);
    }
    _thread.join();
}

// On one of the library's threads.
Answer Web::ask(Asked asked)
{
    // Held by nobody else: a reply that is dropped ends the request.
    auto promise = std::make_shared<std::promise<Answer>>();
    auto answer = promise->get_future();
    _loop.expect()([called = std::weak_ptr(_handler), asked = std::move(asked), promise = std::move(promise)] {
        if (const auto handler = called.lock())
            (*handler)(asked, [promise](Answer given) { promise->set_value(std::move(given)); });
    });
    while (answer.wait_for(10ms) != std::future_status::ready) {
        if (_ending)
            return { .cut = true };
    }
    try {
        return answer.get();
    } catch (const std::future_error&) {
        return { .cut = true };
    }
}

}
