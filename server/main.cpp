#include "server/Host.h"

#include <csignal>
#include <cstdio>

// server PORT FOLDER: serves the files of the folder and keeps its clubs in FOLDER/clubs.db.
int main(int count, char** arguments)
{
    const int port = count == 3 ? std::atoi(arguments[1]) : 0;
    if (port <= 0) {
        std::fprintf(stderr, "Usage: %s PORT FOLDER\n", arguments[0]);
        return 2;
    }
    runtime::Clock clock;
    runtime::Loop loop(clock);
    const runtime::Folder folder(arguments[2]);
    const server::Host host({ folder, folder.path() / "clubs.db", port });
    std::printf("%s\n", host.address().c_str());
    std::fflush(stdout);

    static volatile std::sig_atomic_t stopped = 0;
    for (const int signal : { SIGINT, SIGTERM })
        std::signal(signal, [](int) { stopped = 1; });
    runtime::Scope scope;
    loop.eachFrame(scope, [&] {
        if (stopped)
            loop.quit();
    });
    loop.run();
}
