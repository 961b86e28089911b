#include "server/host/Host.h"

#include <charconv>
#include <csignal>
#include <cstdio>

// Runs the server with the tables and pictures next to the program. Only programs on this computer can reach it.
static void serve(int port, const runtime::Folder& clubs)
{
    // The signals are blocked here, so that all threads started later ignore them. One thread waits for them.
    sigset_t endings;
    sigemptyset(&endings);
    for (const int signal : { SIGINT, SIGTERM })
        sigaddset(&endings, signal);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    // The server goes on when nobody reads its messages anymore.
    std::signal(SIGPIPE, SIG_IGN);

    const auto files = runtime::Folder::ofProgram();
    if (!files.file("config/data.amf").exists())
        throw std::runtime_error("The game's tables are missing in " + files.path().string() + ".");
    runtime::Clock clock;
    runtime::Loop loop(clock);
    const server::Host host(
        { .files = files, .database = clubs.path() / "clubs.db", .port = port, .notify = [](const std::string& news) {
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

static int readPort(std::string_view text)
{
    std::uint16_t port = 0;
    const auto* const end = text.data() + text.size();
    const auto [behind, error] = std::from_chars(text.data(), end, port);
    if (error != std::errc() || behind != end || !port)
        throw std::runtime_error(std::string(text) + " is no port: they go from 1 to 65535.");
    return port;
}

int main(int count, char** arguments)
{
    if (count != 3) {
        std::fprintf(stderr,
            "Usage: %s PORT FOLDER\nKeeps the clubs in the folder. For players who know each other, not for an open "
            "network.\n",
            arguments[0]);
        return 2;
    }
    try {
        serve(readPort(arguments[1]), runtime::Folder(std::filesystem::absolute(arguments[2])));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
