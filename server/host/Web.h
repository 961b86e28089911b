#pragma once

#include "runtime/File.h"
#include "runtime/Loop.h"
#include "server/Forward.h"

#include <optional>
#include <thread>

namespace server {

// A request. The path is decoded; the query is what follows the question mark, still encoded.
struct Asked {
    std::string verb;
    std::string path;
    std::string query;
    std::string body;
    // The host that the request was sent to, with its port, and the web site that has sent it. Programs send no origin.
    std::string host {};
    std::string origin {};
};

struct Answer {
    int status = 200;
    std::string type = "application/octet-stream"; // content type
    std::string body {};
    // A file to send in place of the body, in small pieces, so that a large file or a slow reader delays nobody.
    std::optional<File> file {};
    // Ends the reply in the middle, as if the connection had failed.
    bool cut = false;
};

// Receives requests on the loopback address, and passes each valid GET and POST to the loop of the thread that created
// it, without waiting for the replies to earlier ones.
class Web {
public:
    using Reply = std::function<void(Answer)>;
    // Must call the reply once, at once or later. If all copies of the reply are destroyed before, the connection is
    // cut.
    using Handler = std::function<void(const Asked&, Reply)>;

    // Port 0 chooses a free one.
    Web(int port, Handler handler);
    // Cuts the connections of requests that haven't been answered.
    ~Web();

    int port() const { return _port; }

private:
    class Server;

    std::shared_ptr<Server> _server;
    const int _port;
    std::thread _thread;
};

}
