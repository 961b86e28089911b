#include "server/Host.h"

#include <csignal>
#include <cstdio>

// Serves the files of a folder and keeps its clubs there, in clubs.db. Only programs on this computer reach it.
int main(int count, char** arguments)
{
    const int port = count == 3 ? std::atoi(arguments[1]) : 0;
    if (port <= 0) {
        std::fprintf(
            stderr, "Usage: %s PORT FOLDER\nFor players who know each other, not for an open network.\n", arguments[0]);
        return 2;
    }
    // One thread waits for them; the others, which start later, never see them.
    sigset_t endings;
    sigemptyset(&endings);
    for (const int signal : { SIGINT, SIGTERM })
        sigaddset(&endings, signal);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    runtime::Clock clock;
    runtime::Loop loop(clock);
    const runtime::Folder folder(arguments[2]);
    const server::Host host(
        { .files = folder, .database = folder.path() / "clubs.db", .port = port, .tell = [](const std::string& news) {
             std::fprintf(stderr, "%s\n", news.c_str());
         } });
    std::printf("%s\n", host.address().c_str());
    std::fflush(stdout);

    std::thread ending([&, arrive = loop.expect()] {
        int signal = 0;
        sigwait(&endings, &signal);
        arrive([&loop] { loop.quit(); });
    });
    loop.run();
    ending.join();
}
