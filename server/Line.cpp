/*
 * Carries HTTP requests and replies over a socket, with a deadline for each. hasRequest() has to
 * come before a request is read, as it sets the deadline and the number of bytes allowed. wait()
 * does the waiting for reads and writes, and gives up early when another connection needs the
 * thread.
 */
#include "server/Line.h"

#include <algorithm>
#include <poll.h>
#include <utility>

namespace server {

using namespace std::chrono_literals;

constexpr auto LIMIT = 15s;
// While others wait for the thread.
constexpr std::chrono::milliseconds PATIENCE = 100ms;

Line::Line(int socket, std::size_t longestRequest, std::atomic<int>& others)
    : _socket(socket)
    , _longestRequest(longestRequest)
    , _others(others)
{
}

Line::~Line()
{
    end();
    close(_socket);
}

// One of them has it then.
bool Line::isNeeded() const
{
    // Takes one off the count, so that a single waiting connection doesn't end several idle ones.
    // A failed exchange reloads `others`.
    for (int others = _others; others > 0;)
        if (_others.compare_exchange_weak(others, others - 1))
            return true;
    return false;
}

bool Line::wait(short event, Clock::time_point until) const
{
    pollfd asked { _socket, event, 0 };
    for (;;) {
        // Rounded up, so that the last fraction of a millisecond doesn't become a poll without
        // waiting.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(until - Clock::now());
        if (left <= 0ms)
            return false;
        if (poll(&asked, 1, int(std::min(left, PATIENCE).count())) > 0)
            return true;
        if (isNeeded())
            return false;
    }
}

bool Line::hasRequest()
{
    _until = Clock::now() + LIMIT;
    _left = _longestRequest;
    _isReplying = false;
    // Bytes left from the last read may already begin the next request.
    return !_read.empty() || wait(POLLIN, Clock::now() + KEPT);
}

// The library asks for single characters.
ssize_t Line::read(char* target, std::size_t size)
{
    if (_read.empty()) {
        if (!_left || !wait(POLLIN, _until))
            return -1;
        // Never takes more than the request may still have. Once that is used up, the next read
        // fails.
        const auto count = recv(_socket, _buffer.data(), std::min(_buffer.size(), _left), 0);
        if (count <= 0)
            return count;
        _left -= std::size_t(count);
        _read = { _buffer.data(), std::size_t(count) };
    }
    const auto count = _read.copy(target, size);
    _read.remove_prefix(count);
    return ssize_t(count);
}

ssize_t Line::write(const char* source, std::size_t size)
{
    // The first write starts the reply's time limit, and later ones don't extend it.
    if (!std::exchange(_isReplying, true))
        _until = Clock::now() + LIMIT;
    return wait(POLLOUT, _until) ? send(_socket, source, size, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
}

}
