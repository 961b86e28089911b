#pragma once

#include "runtime/File.h"
#include "runtime/Loop.h"
#include "server/Forward.h"

#include <optional>
#include <thread>

namespace server {

struct Asked {
    std::string verb;
    std::string path;
    std::string query;
    std::string body;
    // Where the request was sent to, and the web site that has sent it; empty for a program.
    std::string host {};
    std::string origin {};
};

struct Answer {
    int status = 200;
    std::string type = "application/octet-stream";
    std::string body {};
    // In place of the body, and sent bit by bit, so that neither its size nor its readers hold up anybody.
    std::optional<File> file {};
    // Ends in the middle, as when the line goes dead.
    bool cut = false;
};

// Takes requests on the loopback address and hands them to the loop of whoever made it, one after the other.
class Web {
public:
    using Reply = std::function<void(Answer)>;
    using Handler = std::function<void(const Asked&, Reply)>;

    // Port 0 takes any that is free.
    Web(int port, Handler handler);
    // Requests that were not answered end cut.
    ~Web();

    int port() const { return _port; }

private:
    class Server;

    std::shared_ptr<Server> _server;
    const int _port;
    std::thread _thread;
};

}
