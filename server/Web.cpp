#include "server/Web.h"

#include <future>
#include <httplib.h>

namespace server {

constexpr std::size_t MAX_REQUEST = 8 << 20;
// One for each connection of a client with all its transfers under way.
constexpr std::size_t THREADS = 96;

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

Web::Web(int port, Handler handler)
    : _loop(Loop::current())
    , _handler(std::make_shared<Handler>(std::move(handler)))
    , _server(std::make_unique<httplib::Server>())
{
    _server->new_task_queue = [] { return new httplib::ThreadPool(THREADS); };
    _server->set_tcp_nodelay(true);
    _server->set_keep_alive_max_count(std::numeric_limits<std::size_t>::max());
    _server->set_keep_alive_timeout(1);
    _server->set_payload_max_length(MAX_REQUEST);
    _server->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        fill(response, ask({ "GET", request.path, {} }));
    });
    // Read here, since the library refuses forms of more than 8 KB.
    _server->Post(".*", [this](const auto& request, httplib::Response& response, const auto& read) {
        std::string body;
        const auto append = [&](const char* data, std::size_t size) {
            body.append(data, size);
            return body.size() <= MAX_REQUEST;
        };
        if (read(append))
            fill(response, ask({ "POST", request.path, std::move(body) }));
    });
    _server->set_error_handler([](const httplib::Request&, httplib::Response& response) {
        if (response.body.empty())
            response.set_content(
                response.status == 413 ? "The request is too large." : "The request is malformed.", "text/plain");
    });
    _port = port ? (_server->bind_to_port("127.0.0.1", port) ? port : -1) : _server->bind_to_any_port("127.0.0.1");
    if (_port < 0)
        throw std::runtime_error("Cannot listen on port " + std::to_string(port) + ".");
    _thread = std::thread([this] { _server->listen_after_bind(); });
}

Web::~Web()
{
    _ending = true;
    while (!_server->is_running())
        std::this_thread::yield();
    _server->stop();
    _thread.join();
}

// On one of the library's threads.
Answer Web::ask(Asked asked)
{
    const auto promise = std::make_shared<std::promise<Answer>>();
    auto answer = promise->get_future();
    _loop.expect()([called = std::weak_ptr(_handler), asked = std::move(asked), promise] {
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
