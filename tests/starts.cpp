/*
 * Checks what a program can load at its start, in processes that share one folder. Without a mode
 * and a folder as arguments, main makes the folder and runs this same executable once per mode.
 * With them it carries out that one mode and returns the result as its exit code, which the first
 * process gathers. The order of the modes matters: "on" saves the files, "off" has to live on
 * them, and "changed" has to replace them.
 */
#include "Scratch.h"
#include "core/Program.h"
#include "core/loading/VersionedFolder.h"
#include "core/transport/HttpServer.h"
#include "forShell.h"
#include "runtime/Json.h"
#include "runtime/System.h"
#include "server/host/Host.h"
#include "services/ExternalAPI.h"
#include "services/config/ConfigAPIAir.h"
#include "services/network/NetworkAPIAndroid.h"

#include <cstdio>

// The program starts itself three times on one folder: with the local server, without it, and with a server that has a
// newer file. Each start is a process of its own, so it only finds what was really saved.

using namespace services;

namespace {

// Gathers the checks of one process and is never reset, so a later success can't hide a failure.
// It becomes the exit code.
bool failed = false;

void expect(const char* what, const std::string& found, const std::string& expected)
{
    const bool right = found == expected;
    std::printf("%s %s: %s\n", right ? "  " : "NO", what, found.c_str());
    failed |= !right;
}

// Turns the loop until the promise is resolved or rejected, so one that never completes would hold
// the process here. It returns the same promise, which lets callers ask for its outcome in the
// same expression.
template <class T> const Promise<T>& finished(const Promise<T>& promise)
{
    while (!promise.completed())
        Loop::current().turn();
    return promise;
}

// Puts both outcomes into one text: the value as JSON, or the failure's code and its parameters,
// which read "null" if there are none.
std::string outcome(const Promise<Value>& promise)
{
    if (finished(promise).resolved())
        return writeJson(promise.value());
    return promise.failure().code() + " " + writeJson(promise.failure().params());
}

// Loads what the game loads at its start: the configuration, then an asset by the versions that came with it.
void start(const std::string& address, const std::string& color, const std::string& logo)
{
    const auto hub = make<ExternalAPI>(make<System>());
    hub->network = make<NetworkAPIAndroid>(NetworkAPIAndroid::Server::OnThisMachine);
    hub->config = make<ConfigAPIAir>(1, address + "/config/");
    const auto config = hub->config->load();
    expect("configuration", finished(config).resolved() ? config.value()["colors"].toText() : config.failure().code(),
        color);
    // The versions come with the configuration, so without it there is nothing to load the asset
    // by.
    if (config.rejected())
        return;

    const auto network = make<OnlineFolder>("", address + "/assets/");
    const auto files = make<StorageFolder>("assets/", make<ApplicationFolder>("assets/", network));
    // In the changed start the saved logo must lose to the one on the server, and the new version
    // in the configuration is what tells them apart.
    const auto assets = make<VersionedFolder>("assets/", files, network, "config/versions_light.json");
    assets->setVersions(config.value()["versions"], "assets/");
    const auto asset = assets->load("logo.txt");
    expect("asset", finished(asset).resolved() ? unboxed(asset.value()).toText() : asset.failure().code(), logo);
    hub->dispose();
}

void call(server::Host& host)
{
    const server::Call calls[] {
        { "GET", "/club", [](server::Session&, const Value&) { return Value("Bears"); }, server::Call::Anybody },
        { "POST", "/club",
            [](server::Session&, const Value&) -> Value {
                // The code and the parameters must both reach the client, as "club.taken" and
                // {"by":"Hawks"}.
                throw server::Refusal("club.taken", Value::record({ { "by", "Hawks" } }));
            },
            server::Call::Anybody },
    };
    host.add(calls);
    const auto rest = make<HttpServer>(host.address() + "/rest");
    expect("data", outcome(rest->request("GET", "/club")), R"("Bears")");
    expect("error", outcome(rest->request("POST", "/club")), R"(club.taken {"by":"Hawks"})");
    // The reply takes 1 s but the request waits just 200 ms. Each trouble is used up by one
    // request, so it has to be set right before the request it is meant for.
    host.cause({ .times = 1, .late = 1s });
    expect("time-out", outcome(rest->request("GET", "/club", {}, 200ms)), "request.failed null");
    host.cause({ .times = 1, .reply = server::Trouble::Malformed });
    expect("malformed reply", outcome(rest->request("GET", "/club")), "request.invalidData null");
}

void run(const std::string& server, const Folder& folder)
{
    Program program(folder.folder("storage"), folder.folder("install"));
    // Normally nothing listens on port 1 of this machine, so both expected values have to come
    // from what the first start saved.
    if (server == "off")
        return start("http://127.0.0.1:1", "green", "old logo");

    const bool changed = server == "changed";
    const std::pair<const char*, const char*> files[] {
        { "host/config/colors.json", changed ? R"("red")" : R"("green")" },
        { "host/assets/logo.txt", changed ? "new logo" : "old logo" },
    };
    for (const auto& [name, content] : files) {
        const auto file = folder.file(name);
        file.write(content);
        // A time 5 s ahead makes the rewritten file newer beyond doubt, even where file times are
        // coarse or the starts follow each other quickly.
        if (changed)
            std::filesystem::last_write_time(file.path(), std::filesystem::file_time_type::clock::now() + 5s);
    }
    server::Host host({ folder.folder("host") });
    start(host.address(), changed ? "red" : "green", changed ? "new logo" : "old logo");
    if (!changed)
        call(host);
}

}

int main(int count, char** arguments)
{
    if (count == 3) {
        run(arguments[1], Folder(arguments[2]));
        return failed;
    }
    const Scratch scratch;
    for (const std::string server : { "on", "off", "changed" }) {
        std::printf("Server %s\n", server.c_str());
        // The child writes to the same output, so a heading left in the buffer would appear after
        // the child's lines.
        std::fflush(stdout);
        const auto again = forShell(arguments[0]) + " " + server + " " + forShell(scratch.path().native());
        // A failed check in the child and a child that couldn't be run both give a status other
        // than 0.
        failed |= std::system(again.c_str()) != 0;
    }
    return failed;
}
