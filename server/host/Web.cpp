#include "server/host/Web.h"

#include "runtime/DataError.h"
#include "runtime/Form.h"

// Older versions of the library don't detect coroutines in Clang.
#define BOOST_ASIO_HAS_CO_AWAIT 1
#define BOOST_ASIO_HAS_STD_COROUTINE 1
#include <algorithm>
#include <boost/asio.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/http/file_body.hpp>
#include <list>
#include <optional>

namespace server {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;
using boost::system::error_code;
using Request = http::request<http::string_body>;

constexpr auto TEXT = "text/plain";
constexpr std::size_t MAX_REQUEST = 1 << 20, MAX_HEAD = 1 << 16;
// Number of connections that may wait for their clients. When there are more, the one that has waited longest is
// closed, so no time limit is needed.
constexpr std::size_t MOST_WAITING = 200;
// Time for the last replies when the server ends.
constexpr auto MOMENT = 1s;
// Time before the next try when no connection can be accepted.
constexpr auto PAUSE = 10ms;

// Serves all connections on its own thread. Only the handler is called on the loop's thread.
class Web::Server : public std::enable_shared_from_this<Server> {
public:
    explicit Server(Handler handler)
        : _loop(Loop::current())
        , _handler(std::make_shared<Handler>(std::move(handler)))
    {
    }

    // Returns the port in use.
    int listen(int port);
    void run();
    // Can be called from any thread.
    void end() { _io.stop(); }

private:
    class Waiting;
    struct Awaited;
    class Question;

    awaitable<void> accept();
    awaitable<void> talk(tcp::socket socket);
    awaitable<bool> answerNext(tcp::socket& socket, boost::beast::flat_buffer& buffer);
    template <class Body>
    awaitable<bool> send(tcp::socket& socket, const Answer& given, typename Body::value_type body, bool isKept);
    awaitable<Answer> answer(error_code error, Request request);
    awaitable<Answer> ask(Asked asked);

    Loop& _loop;
    const std::shared_ptr<Handler> _handler;
    std::list<tcp::socket*> _waiting; // connections that wait for the client, the longest first
    int _replying = 0;
    asio::io_context _io { 1 };
    tcp::acceptor _acceptor { _io };
};

// Lists a connection as waiting for its client, as long as this object lives.
class Web::Server::Waiting {
public:
    Waiting(Server& server, tcp::socket& socket)
        : _all(server._waiting)
        , _at(_all.insert(_all.end(), &socket))
    {
        error_code ignored;
        auto slowest = _all.begin();
        for (auto count = _all.size(); count > MOST_WAITING; --count)
            (*slowest++)->close(ignored);
    }
    ~Waiting() { _all.erase(_at); }
    Waiting(const Waiting&) = delete;
    Waiting& operator=(const Waiting&) = delete;

private:
    std::list<tcp::socket*>& _all;
    const std::list<tcp::socket*>::iterator _at;
};

// The answer that a connection waits for. The timer never runs out: it is cancelled once there is an answer.
struct Web::Server::Awaited {
    asio::steady_timer given;
    std::optional<Answer> answer {};
};

// Passes the first answer from the loop back to the server's thread. If it is destroyed without an answer, the
// connection is cut.
class Web::Server::Question {
public:
    Question(std::weak_ptr<Server> server, std::weak_ptr<Awaited> awaited)
        : _server(std::move(server))
        , _awaited(std::move(awaited))
    {
    }
    ~Question() { give({ .cut = true }); }
    Question(const Question&) = delete;
    Question& operator=(const Question&) = delete;

    void give(Answer answer)
    {
        const auto server = std::exchange(_server, {}).lock();
        if (!server)
            return;
        asio::post(server->_io, [to = _awaited, answer = std::move(answer)]() mutable {
            if (const auto awaited = to.lock()) {
                awaited->answer = std::move(answer);
                awaited->given.cancel();
            }
        });
    }

private:
    std::weak_ptr<Server> _server;
    std::weak_ptr<Awaited> _awaited;
};

int Web::Server::listen(int port)
try {
    if (port < 0 || port > std::numeric_limits<std::uint16_t>::max())
        throw std::runtime_error("There is no port " + std::to_string(port) + ".");
    _acceptor = { _io, { asio::ip::address_v4::loopback(), std::uint16_t(port) } };
    return _acceptor.local_endpoint().port();
} catch (const boost::system::system_error& error) {
    throw std::runtime_error("Cannot listen on port " + std::to_string(port) + ": " + error.code().message() + ".");
}

void Web::Server::run()
{
    asio::co_spawn(_io, accept(), asio::detached);
    _io.run();
    _io.restart();
    _io.poll();
    const auto end = std::chrono::steady_clock::now() + MOMENT;
    while (_replying && _io.run_one_until(end)) { }
}

awaitable<void> Web::Server::accept()
{
    asio::steady_timer pause(_io);
    for (;;) {
        error_code error;
        auto socket = co_await _acceptor.async_accept(asio::redirect_error(use_awaitable, error));
        if (!error) {
            asio::co_spawn(_io, talk(std::move(socket)), asio::detached);
            continue;
        }
        pause.expires_after(PAUSE);
        co_await pause.async_wait(use_awaitable);
    }
}

// Answers the requests of a connection. Any exception closes it.
awaitable<void> Web::Server::talk(tcp::socket socket)
{
    socket.set_option(tcp::no_delay(true));
    boost::beast::flat_buffer buffer;
    while (co_await answerNext(socket, buffer)) { }
    // If a connection is closed while it has unread data, the client may lose the last reply.
    socket.shutdown(tcp::socket::shutdown_send);
    const Waiting waiting(*this, socket);
    for (;;) {
        buffer.clear();
        co_await socket.async_read_some(buffer.prepare(MAX_HEAD), use_awaitable);
    }
}

// Returns false when the connection should be closed.
awaitable<bool> Web::Server::answerNext(tcp::socket& socket, boost::beast::flat_buffer& buffer)
{
    http::request_parser<http::string_body> parser;
    parser.header_limit(MAX_HEAD);
    parser.body_limit(MAX_REQUEST);
    error_code error;
    {
        const Waiting waiting(*this, socket);
        co_await http::async_read(socket, buffer, parser, asio::redirect_error(use_awaitable, error));
    }
    if (error == http::error::end_of_stream)
        co_return false;
    const auto verb = parser.get().method();
    if (!error && verb != http::verb::get && verb != http::verb::post)
        error = http::error::bad_method;

    const bool isKept = !error && parser.keep_alive();
    auto given = co_await answer(error, parser.release());
    if (given.file) {
        http::file_body::value_type body;
        body.open(given.file->path().c_str(), boost::beast::file_mode::scan, error);
        if (!error)
            co_return co_await send<http::file_body>(socket, given, std::move(body), isKept);
        given = { 404, TEXT, "There is no such file." };
    }
    co_return co_await send<http::string_body>(socket, given, std::move(given.body), isKept);
}

template <class Body>
awaitable<bool> Web::Server::send(tcp::socket& socket, const Answer& given, typename Body::value_type body, bool isKept)
{
    const auto size = Body::size(body);
    http::response<Body> response(http::status(given.status), 11, std::move(body));
    response.set(http::field::content_type, given.type);
    response.content_length(size + given.cut);
    response.keep_alive(isKept && !given.cut);
    const Waiting waiting(*this, socket);
    error_code error;
    ++_replying;
    co_await http::async_write(socket, response, asio::redirect_error(use_awaitable, error));
    --_replying;
    co_return !error && response.keep_alive();
}

awaitable<Answer> Web::Server::answer(error_code error, Request request)
{
    if (error == http::error::body_limit)
        co_return Answer { 413, TEXT, "The request is too large." };
    if (error)
        co_return Answer { 400, TEXT, "The request is malformed." };
    const std::string target(request.target());
    const auto question = std::min(target.find('?'), target.size());
    Asked asked { .verb = std::string(request.method_string()),
        .query = target.substr(std::min(question + 1, target.size())),
        .body = std::move(request.body()),
        .host = std::string(request[http::field::host]),
        .origin = std::string(request[http::field::origin]) };
    try {
        asked.path = decodeUri(target.substr(0, question));
    } catch (const DataError& broken) {
        co_return Answer { 400, TEXT, broken.what() };
    }
    co_return co_await ask(std::move(asked));
}

awaitable<Answer> Web::Server::ask(Asked asked)
{
    const auto awaited
        = std::make_shared<Awaited>(Awaited { asio::steady_timer(_io, asio::steady_timer::time_point::max()) });
    _loop.expect()([called = std::weak_ptr(_handler), asked = std::move(asked),
                       question = std::make_shared<Question>(weak_from_this(), awaited)] {
        if (const auto handler = called.lock())
            (*handler)(asked, [question](Answer answer) { question->give(std::move(answer)); });
    });
    error_code cancelled;
    co_await awaited->given.async_wait(asio::redirect_error(use_awaitable, cancelled));
    co_return std::move(*awaited->answer);
}

Web::Web(int port, Handler handler)
    : _server(std::make_shared<Server>(std::move(handler)))
    , _port(_server->listen(port))
    , _thread([this] { _server->run(); })
{
}

Web::~Web()
{
    _server->end();
    _thread.join();
}

}
