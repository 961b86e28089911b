/*
 * Runs HTTP transfers with curl on a worker thread and hands their results back to the caller's
 * loop. Transfers::start() keeps the callbacks in _pending on the caller's side and sends the
 * worker an order that shares only the id. The worker takes orders, drives curl and reports each
 * result, which travels through the loop to deliver(), where the id leads back to the callbacks.
 * The mutex guards just _orders and _ending; the worker alone uses the running transfers and idle
 * handles until it has been joined.
 */
#include "runtime/Transfers.h"

#include "runtime/Text.h"

#include <algorithm>
#include <array>
#include <csignal>
#include <curl/curl.h>
#include <stdexcept>
#include <thread>

namespace runtime {

// Time without a single byte after which a transfer is given up, and time to reach the server, both in seconds.
constexpr long SILENCE = 60, CONNECT = 15;
// The longest time to wait for something to happen, in milliseconds. curl wakes up earlier when a transfer needs it.
constexpr int LONGEST_WAIT = 60'000;
constexpr long REDIRECTIONS = 5;
// Connections that are kept open between transfers, at least as many as run at once.
constexpr long CONNECTIONS = 96;
// Seconds without a reply after which idle connections are replaced, too: the network may have dropped them all in
// silence, such as during a computer's sleep. The game waits longer before it tries again.
constexpr long OVERDUE = 2;

// Holds the callbacks of one transfer on the caller's side until it is delivered or cancelled.
struct Transfers::Pending : Hook {
    void drop() override
    {
        done = nullptr;
        failed = nullptr;
        // Taken out before the call, so that it runs once at most, even though it removes this
        // hook from the map.
        if (const auto ended = std::exchange(close, nullptr))
            ended();
    }

    Done done;
    Failed failed;
    // Cancels the transfer. Null once the reply is being delivered, since there is nothing left to
    // cancel then.
    Loop::Work close;
};

// The private functions run on this thread, the public ones on that of the caller.
class Transfers::Thread {
public:
    Thread();
    ~Thread();

    // Called with the reply, and with a failure if the transfer has failed.
    using Report = std::function<void(TransferReply, std::optional<TransferFailure>)>;
    void start(long id, Transfer transfer, Report report);
    void close(long id);

private:
    // curl holds pointers to this object, its message buffer and the request body while the
    // transfer runs, so it must stay at one address. That is why it is passed around by
    // unique_ptr.
    struct Running {
        Transfer asked;
        Report report;
        CURL* easy = nullptr;
        curl_slist* headers = nullptr;
        TransferReply reply;
        std::array<char, CURL_ERROR_SIZE> message {};
        // Set when the caller asks for the transfer, not when the worker picks it up.
        std::chrono::steady_clock::time_point begun = std::chrono::steady_clock::now();
    };
    struct Order {
        long id = 0;
        std::unique_ptr<Running> begun; // null to cancel the transfer
    };

    void post(Order order);
    void work();
    void begin(long id, std::unique_ptr<Running> running);
    static void prepare(Running& running);
    void finish(long id, CURLcode result);
    std::unique_ptr<Running> takeRunning(long id);
    static std::size_t receive(const char* from, std::size_t, std::size_t size, void* transfer);
    static std::optional<TransferFailure> failure(const Running& running, CURLcode result);

    CURLM* _multi;
    // Handles without a transfer, kept for the next ones.
    std::vector<CURL*> _idle;
    std::map<long, std::unique_ptr<Running>> _running;

    std::mutex _mutex;
    std::vector<Order> _orders;
    bool _ending = false;
    std::thread _thread;
};

Transfers::Thread::Thread()
{
    static const auto ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = ready == CURLE_OK ? curl_multi_init() : nullptr;
    if (!_multi)
        throw std::runtime_error("No transfers: the library did not start.");
    curl_multi_setopt(_multi, CURLMOPT_MAXCONNECTS, CONNECTIONS);
    // Started last, because work() uses the curl handle right away.
    _thread = std::thread([this] { work(); });
}

// Stops the worker first; after the join, its data can be used here without the lock. Transfers
// that were still queued or running report an empty reply without a failure, so each start() leads
// to one report. The easy handles are released before the multi handle that they were used with.
Transfers::Thread::~Thread()
{
    {
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    curl_multi_wakeup(_multi);
    _thread.join();
    for (const auto& order : _orders) {
        if (order.begun)
            order.begun->report({}, {});
    }
    while (!_running.empty())
        takeRunning(_running.begin()->first)->report({}, {});
    for (auto* easy : _idle)
        curl_easy_cleanup(easy);
    curl_multi_cleanup(_multi);
}

void Transfers::Thread::start(long id, Transfer transfer, Report report)
{
    auto running = std::make_unique<Running>();
    running->asked = std::move(transfer);
    running->report = std::move(report);
    post({ id, std::move(running) });
}

void Transfers::Thread::close(long id) { post({ id, nullptr }); }

void Transfers::Thread::post(Order order)
{
    {
        std::lock_guard lock(_mutex);
        _orders.push_back(std::move(order));
    }
    // A wakeup that comes before the worker waits makes its next curl_multi_poll() return at once,
    // so an order posted in between doesn't lie there until the timeout.
    curl_multi_wakeup(_multi);
}

void Transfers::Thread::work()
{
    // A write to a lost connection must return an error instead of raising a signal.
    sigset_t lost;
    sigemptyset(&lost);
    sigaddset(&lost, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &lost, nullptr);
    for (;;) {
        std::vector<Order> orders;
        {
            std::lock_guard lock(_mutex);
            if (_ending)
                return;
            // Takes all orders at once, so that the lock isn't held while curl works and callers
            // don't wait for it.
            orders.swap(_orders);
        }
        // Orders are handled as they were posted, so a transfer that is started and cancelled
        // within one batch is found by its cancellation. Cancelling one that has already finished
        // finds nothing and is ignored.
        for (auto& order : orders) {
            if (order.begun)
                begin(order.id, std::move(order.begun));
            else if (const auto closed = takeRunning(order.id))
                closed->report({}, {});
        }
        int left = 0;
        curl_multi_perform(_multi, &left);
        while (const auto* message = curl_multi_info_read(_multi, &left)) {
            char* id = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &id);
            // The result is passed by value, because finish() removes the handle from curl, which
            // makes the message invalid.
            finish(reinterpret_cast<std::intptr_t>(id), message->data.result);
        }
        curl_multi_poll(_multi, nullptr, 0, LONGEST_WAIT, nullptr);
    }
}

// Collects the reply as it comes in. Returning less than the given size makes curl stop the
// transfer with an error: with a limit of 100 bytes and 90 received, a piece of 20 fails it.
std::size_t Transfers::Thread::receive(const char* from, std::size_t, std::size_t size, void* transfer)
{
    auto& running = *static_cast<Running*>(transfer);
    auto& body = running.reply.body;
    if (body.size() + size > running.asked.maxReply)
        return 0;
    curl_off_t announced = 0;
    if (body.empty() && curl_easy_getinfo(running.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced) == CURLE_OK)
        body.reserve(std::min(std::size_t(std::max<curl_off_t>(announced, 0)), running.asked.maxReply));
    body.insert(body.end(), from, from + size);
    return size;
}

void Transfers::Thread::begin(long id, std::unique_ptr<Running> running)
{
    if (_idle.empty())
        _idle.push_back(curl_easy_init());
    running->easy = _idle.back();
    _idle.pop_back();
    curl_easy_setopt(running->easy, CURLOPT_PRIVATE, reinterpret_cast<void*>(std::intptr_t(id)));
    prepare(*running);
    // True for a transfer that began more than OVERDUE seconds before the new one and has no body
    // yet. If one began at 10 s and is still empty when another begins at 12.5 s, the new one
    // reuses no connection that has been idle for more than 2 s.
    const auto isOverdue = [&](const auto& other) {
        return other.second->reply.body.empty() && running->begun - other.second->begun > std::chrono::seconds(OVERDUE);
    };
    if (std::ranges::any_of(_running, isOverdue))
        curl_easy_setopt(running->easy, CURLOPT_MAXAGE_CONN, OVERDUE);
    curl_multi_add_handle(_multi, running->easy);
    _running.emplace(id, std::move(running));
}

void Transfers::Thread::prepare(Running& running)
{
    const auto& asked = running.asked;
    // curl_easy_setopt() is variadic and converts nothing, so each value must have the type that
    // the option expects, such as 1L instead of 1.
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(running.easy, option, value); };
    set(CURLOPT_URL, asked.address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // Servers on this machine are reached without the user's proxy.
    if (asked.address.starts_with("http://127.0.0.1") || asked.address.starts_with("http://localhost"))
        set(CURLOPT_PROXY, "");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, REDIRECTIONS);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, CONNECT);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, SILENCE);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_ERRORBUFFER, running.message.data());
    set(CURLOPT_WRITEFUNCTION, &receive);
    set(CURLOPT_WRITEDATA, &running);
    // curl doesn't copy the body but reads it from the request during the transfer. The explicit
    // size lets it contain zero bytes. Setting it also makes the request a POST.
    if (asked.body) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(asked.body->size()));
        set(CURLOPT_POSTFIELDS, asked.body->data());
        // Avoids a round trip before a long body.
        running.headers = curl_slist_append(running.headers, "Expect:");
    }
    if (!asked.contentType.empty())
        running.headers = curl_slist_append(running.headers, ("Content-Type: " + asked.contentType).c_str());
    set(CURLOPT_HTTPHEADER, running.headers);
    // Only a verb that differs from what curl would send by itself needs to be set, such as PUT
    // with a body.
    if (asked.verb != (asked.body ? "POST" : "GET"))
        set(CURLOPT_CUSTOMREQUEST, asked.verb.c_str());
}

// Takes a transfer out of curl and of the map, or returns null if the id isn't running. The handle
// must leave the multi handle before it is reset, and the headers are freed only when curl no
// longer uses them. The easy pointer in the result then belongs to _idle.
std::unique_ptr<Transfers::Thread::Running> Transfers::Thread::takeRunning(long id)
{
    const auto found = _running.find(id);
    if (found == _running.end())
        return nullptr;
    auto running = std::move(found->second);
    _running.erase(found);
    curl_multi_remove_handle(_multi, running->easy);
    curl_easy_reset(running->easy);
    curl_slist_free_all(running->headers);
    _idle.push_back(running->easy);
    return running;
}

void Transfers::Thread::finish(long id, CURLcode result)
{
    long status = 0;
    // Read before takeRunning(), which resets the handle.
    curl_easy_getinfo(_running.at(id)->easy, CURLINFO_RESPONSE_CODE, &status);
    const auto running = takeRunning(id);
    running->reply.status = int(status);
    // Looks at the body for its message, so it must come before the body is moved into the report.
    const auto failed = failure(*running, result);
    running->report(std::move(running->reply), failed);
}

std::optional<TransferFailure> Transfers::Thread::failure(const Running& running, CURLcode result)
{
    const int status = running.reply.status;
    if (result == CURLE_OK && status < 400)
        return {};
    // curl counts any complete reply as a success, even a 404, so the status decides here. The
    // message quotes up to 200 bytes of the body.
    if (result == CURLE_OK) {
        const auto said = asText(running.reply.body).substr(0, 200);
        return TransferFailure { "ioError",
            "The server answered with status " + std::to_string(status) + ": " + std::string(said), status };
    }
    const bool refused = result == CURLE_PEER_FAILED_VERIFICATION || result == CURLE_SSL_CERTPROBLEM
        || result == CURLE_SSL_ISSUER_ERROR || result == CURLE_UNSUPPORTED_PROTOCOL;
    // The buffer holds curl's detailed message, but stays empty for some errors; the general text
    // for the code takes its place then.
    const std::string message = running.message.front() ? running.message.data() : curl_easy_strerror(result);
    return TransferFailure { refused ? "securityError" : "ioError", message, status };
}

Transfers::Transfers()
    : _thread(std::make_unique<Thread>())
{
}

Transfers::~Transfers()
{
    // Ending a hook removes its entry through close, so each turn takes the first one anew. The
    // worker still exists here, as close may need it.
    while (!_pending->empty())
        _pending->begin()->second->end();
}

Handle Transfers::start(Transfer transfer, Done done, Failed failed)
{
    // Ids are never used twice, so a late reply to a cancelled transfer can't reach another one.
    const long id = ++_started;
    const auto pending = make<Pending>();
    pending->done = std::move(done);
    pending->failed = std::move(failed);
    pending->close = [this, id] {
        _pending->erase(id);
        // With a clock that is moved by hand, a server on this thread may wait for the whole transfer, which then ends
        // by itself and is ignored.
        if (!Loop::current().clock().manual())
            _thread->close(id);
    };
    _pending->emplace(id, pending);

    _thread->start(id, std::move(transfer),
        [arrive = Loop::current().expect(), all = std::weak_ptr(_pending), id](
            TransferReply reply, std::optional<TransferFailure> failure) {
            arrive([=, reply = std::move(reply), failure = std::move(failure)]() mutable {
                if (const auto waiting = all.lock())
                    deliver(*waiting, id, std::move(reply), std::move(failure));
            });
        });
    return Ref<Hook>(pending);
}

void Transfers::deliver(AllPending& all, long id, TransferReply reply, std::optional<TransferFailure> failure)
{
    const auto found = all.find(id);
    if (found == all.end())
        return;
    const auto ended = found->second;
    all.erase(found);
    // Keeps end() from cancelling a transfer that is already complete.
    ended->close = nullptr;
    // Copied because end() clears both. The hook ends before the callback runs, and nothing here
    // is used after it, so the callback may start other transfers or destroy the Transfers object.
    const auto [done, failed] = std::pair(ended->done, ended->failed);
    ended->end();
    if (failure)
        failed(std::move(*failure));
    else
        done(std::move(reply));
}

}
