#include "server/Web.h"

#include "server/Line.h"

#include <condition_variable>
#include <deque>
#include <optional>

namespace server {

constexpr std::size_t MAX_REQUEST = 1 << 20, MAX_HEAD = 1 << 16;

namespace {

    // A thread for each connection, up to a number. One without work ends after a while.
    class Crew : public httplib::TaskQueue {
    public:
        // Keeps the number of connections that wait for a thread there.
        explicit Crew(std::atomic<int>& waiting)
            : _waiting(waiting)
        {
        }
        void enqueue(std::function<void()> job) override
        {
            std::lock_guard lock(_mutex);
            _jobs.push_back(std::move(job));
            if (_idle < _jobs.size() && _size < MOST) {
                ++_size;
                std::thread([this] { work(); }).detach();
            }
            count();
            _changed.notify_all();
        }
        void shutdown() override
        {
            std::unique_lock lock(_mutex);
            _ending = true;
            _changed.notify_all();
            _changed.wait(lock, [this] { return !_size; });
        }

    private:
        void work()
        {
            std::unique_lock lock(_mutex);
            for (;;) {
                ++_idle;
                _changed.wait_for(lock, PATIENCE, [this] { return _ending || !_jobs.empty(); });
                --_idle;
                if (_jobs.empty())
                    break;
                const auto job = std::move(_jobs.front());
                _jobs.pop_front();
                count();
                lock.unlock();
                job();
                lock.lock();
            }
            --_size;
            // Still locked: whoever waits for the last thread frees all this.
            _changed.notify_all();
        }

        void count() { _waiting = int(_jobs.size()) - int(_idle); }

        static constexpr std::size_t MOST = 200;
        static constexpr auto PATIENCE = 10s;

        std::atomic<int>& _waiting;
        std::mutex _mutex;
        std::condition_variable _changed;
        std::deque<std::function<void()>> _jobs;
        std::size_t _size = 0;
        std::size_t _idle = 0;
        bool _ending = false;
    };

}

// The answers that connections wait for.
struct Web::Waiting {
    std::mutex mutex;
    std::condition_variable changed;
    bool isEnding = false;
};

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

// The library would let a slow connection have its thread for as long as it likes.
class Web::Server : public httplib::Server {
public:
    std::atomic<int> waiting = 0; // connections, for a thread

    void endAll(void (Line::*end)() const)
    {
        std::lock_guard lock(_mutex);
        for (const auto* line : _lines)
            (line->*end)();
    }

private:
    bool process_and_close_socket(int socket) override
    {
        Line line(socket, MAX_REQUEST + MAX_HEAD, waiting);
        {
            std::lock_guard lock(_mutex);
            _lines.push_back(&line);
        }
        bool isSound = true, isClosed = false;
        while (isSound && !isClosed && svr_sock_ != INVALID_SOCKET && line.hasRequest())
            // Who asks for a part of a file hundreds of times gets it once, and whole.
            isSound = process_request(line, false, isClosed, [](auto& request) { request.ranges.clear(); });
        std::lock_guard lock(_mutex);
        std::erase(_lines, &line);
        return true;
    }

    std::mutex _mutex;
    std::vector<const Line*> _lines;
};

Web::Web(int port, Handler handler)
    : _loop(Loop::current())
    , _handler(std::make_shared<Handler>(std::move(handler)))
    , _waiting(std::make_shared<Waiting>())
    , _server(std::make_unique<Server>())
{
    _server->new_task_queue = [this] { return new Crew(_server->waiting); };
    _server->set_tcp_nodelay(true);
    // As the other side is told.
    _server->set_keep_alive_max_count(std::numeric_limits<std::size_t>::max());
    _server->set_keep_alive_timeout(Line::KEPT.count());
    _server->set_payload_max_length(MAX_REQUEST);
    const auto answer = [this](const httplib::Request& request, httplib::Response& response, std::string body) {
        fill(response,
            ask({ request.method, request.path, queryOf(request), std::move(body), request.get_header_value("Host"),
                request.get_header_value("Origin") }));
    };
    _server->Get(".*", [answer](const auto& request, auto& response) { answer(request, response, {}); });
    // Read here, since the library refuses forms of more than 8 KB.
    _server->Post(".*", [answer](const auto& request, auto& response, const httplib::ContentReader& read) {
        std::string body;
        const auto append = [&](const char* data, std::size_t size) {
            body.append(data, size);
            return body.size() <= MAX_REQUEST;
        };
        if (read(append))
            answer(request, response, std::move(body));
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
    {
        std::lock_guard lock(_waiting->mutex);
        _waiting->isEnding = true;
        _waiting->changed.notify_all();
    }
    // It may have stopped by itself, as when the machine is out of memory.
    while (!_server->is_running() && !_ended)
        std::this_thread::yield();
    _server->stop();
    _server->endAll(&Line::endReading);
    // Replies that are on their way have a moment.
    for (int moment = 0; !_ended; ++moment) {
        if (moment == 1000)
            _server->endAll(&Line::end);
        std::this_thread::sleep_for(1ms);
    }
    _thread.join();
}

// On one of the library's threads.
Answer Web::ask(Asked asked)
{
    const auto given = std::make_shared<std::optional<Answer>>();
    const auto give = [waiting = _waiting, given](Answer answer) {
        std::lock_guard lock(waiting->mutex);
        if (!*given)
            *given = std::move(answer);
        waiting->changed.notify_all();
    };
    // A reply that nobody holds any more ends the request.
    std::shared_ptr<void> held(nullptr, [give](void*) { give({ .cut = true }); });
    _loop.expect()([called = std::weak_ptr(_handler), asked = std::move(asked), give, held = std::move(held)] {
        if (const auto handler = called.lock())
            (*handler)(asked, [give, held](Answer answer) { give(std::move(answer)); });
    });
    std::unique_lock lock(_waiting->mutex);
    _waiting->changed.wait(lock, [&] { return *given || _waiting->isEnding; });
    return given->value_or(Answer { .cut = true });
}

}
