#pragma once

#include "server/Forward.h"

#include <atomic>
#include <chrono>
#include <httplib.h>

namespace server {

// A connection. The other side has a time limit for each request as a whole, and for taking the reply, however often it
// sends a little. When others wait for a thread, who lets this one wait loses it.
class Line : public httplib::Stream {
public:
    // An idle connection keeps a thread awake, but not for longer.
    static constexpr std::chrono::seconds KEPT { 1 };

    // Takes the socket over. The number of others may change at any time.
    Line(int socket, std::size_t longestRequest, std::atomic<int>& others);
    ~Line() override;

    // Waits for the next request; false when none comes soon.
    bool hasRequest();

    // From any thread. Nothing more is read, or written either.
    void endReading() const { ::shutdown(_socket, SHUT_RD); }
    void end() const { ::shutdown(_socket, SHUT_RDWR); }

    bool is_readable() const override { return true; }
    bool is_writable() const override { return true; }
    ssize_t read(char* target, std::size_t size) override;
    ssize_t write(const char* source, std::size_t size) override;
    void get_remote_ip_and_port(std::string&, int&) const override { }
    void get_local_ip_and_port(std::string&, int&) const override { }
    int socket() const override { return _socket; }

private:
    using Clock = std::chrono::steady_clock;

    bool wait(short event, Clock::time_point until) const;
    bool isNeeded() const;

    const int _socket;
    const std::size_t _longestRequest;
    std::atomic<int>& _others;
    std::size_t _left = 0; // that the request may still have
    std::array<char, 4096> _buffer;
    std::string_view _read; // of it, and not yet asked for
    Clock::time_point _until;
    bool _isReplying = false;
};

}
