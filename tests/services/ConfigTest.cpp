/*
 * Checks which copy of a configuration file wins: the one packaged with the program, the one kept
 * in storage or the one on a host. A test lays out these folders, and start() then runs a whole
 * program on them and returns the content of one list or the code of the failure. Just the fixture
 * and its scratch folders outlive a start, so the starts of a test build on each other through the
 * storage and their order matters.
 */
#include "Scratch.h"
#include "core/Program.h"
#include "runtime/Json.h"
#include "runtime/System.h"
#include "server/host/Host.h"
#include "services/ExternalAPI.h"
#include "services/config/ConfigAPIAir.h"
#include "services/network/NetworkAPIAndroid.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

// Each start is a program of its own on the same folders.
struct ConfigTest : testing::Test {
    Scratch scratch;
    bool online = true;
    double build = 7.41;

    void write(const std::string& path, const Value& content) { scratch.file(path).write(writeJson(content)); }
    // Whatever versions are named, the one list written is lists/a. A test that names more files
    // has to write them itself.
    void package(const Value& versions)
    {
        write("install/config/versions_light.json", Value::record({ { "config", versions } }));
        write("install/config/lists/a.json", "packaged");
    }

    // Starts the program. Returns what the loaded list holds, or the code of the failure.
    std::string start(const Fn<void(server::Host&)>& prepare = {})
    {
        Program program(1.8e12, scratch.folder("storage"), scratch.folder("install"));
        server::Host host({ scratch.folder("host") });
        prepare(host);
        const auto hub = make<ExternalAPI>(make<System>());
        // Being offline means that the hub gets no network here. The host runs all the same.
        if (online)
            hub->network = make<NetworkAPIAndroid>(NetworkAPIAndroid::Server::OnThisMachine);
        hub->config = make<ConfigAPIAir>(build, host.address() + "/config/");
        const auto loading = hub->config->load();
        program.loop.advance(50s);
        if (loading.rejected())
            return loading.failure().code();
        // Kept for tests that look at more than the one list. After a failure it still holds the
        // value of the start before.
        loaded = loading.value();
        program.loop.advance(1s);
        return loaded["lists/a"].toText();
    }
    Value loaded;
};

// A file on the host has its time of writing in seconds as its version, so 3 is older than
// whatever a test writes there.
const Value OLD = Value::record({ { "lists/a.json", 3 } });

TEST_F(ConfigTest, FetchesAndStoresNewerFiles)
{
    package(OLD);
    online = false;
    EXPECT_EQ(start(), "packaged");
    EXPECT_EQ(loaded["versions"]["config"]["lists/a.json"], 3);

    online = true;
    write("host/config/lists/a.json", "one");
    EXPECT_EQ(start(), "one");
    EXPECT_TRUE(loaded["config"].has("restUrl"));
    EXPECT_TRUE(loaded["versions"].has("assets"));

    // The stored copy now wins over the package, without a network as well as with a host that is
    // down.
    online = false;
    EXPECT_EQ(start(), "one");
    online = true;
    EXPECT_EQ(start([](auto& host) { host.goDown(); }), "one");

    const auto file = scratch.file("host/config/lists/a.json").path();
    const auto changed = std::filesystem::last_write_time(file);
    write("host/config/lists/a.json", "two");
    // The content is new but the time is put back, so the version is the same and "two" must not
    // be seen yet.
    std::filesystem::last_write_time(file, changed);
    EXPECT_EQ(start(), "one") << "the same version is not fetched again";
    std::filesystem::last_write_time(file, changed + 5s);
    // The version is a count of whole seconds on the system clock. The file clock may count from
    // another moment, so the time is converted before it is rounded down, and the request is then
    // for a name like a_1700000000.json.
    const auto version = std::chrono::floor<std::chrono::seconds>(std::chrono::file_clock::to_sys(changed + 5s));
    const auto name = "a_" + std::to_string(version.time_since_epoch().count()) + ".json";
    // The failed fetch leaves "one" in use and must not mark the new version as fetched, since the
    // next start has to get "two".
    EXPECT_EQ(start([&](auto& host) { host.cause({ .path = name, .status = 500 }); }), "one");
    EXPECT_EQ(start(), "two");

    // A lone brace is no JSON. With the fetch failing as well, the package is the last resort.
    scratch.file("storage/config/lists/a.json").write("{");
    EXPECT_EQ(start([&](auto& host) { host.cause({ .path = name, .status = 500 }); }), "packaged");
    EXPECT_EQ(start(), "two") << "a damaged copy is fetched anew";

    // Another build starts from its own package.
    build = 7.42;
    online = false;
    EXPECT_EQ(start(), "packaged");
}

// A network that wants a log-in first answers in place of the host.
TEST_F(ConfigTest, NeitherStoresNorUsesTheAnswerOfAnotherServer)
{
    package(OLD);
    // Both pages below are valid JSON, so parsing alone would let them pass. They differ from this
    // object in kind or in lacking its "name".
    write("install/config/lists/a.json", Value::record({ { "name", "packaged" } }));
    const auto stored = scratch.file("storage/config/lists/a.json"), sent = scratch.file("host/config/lists/a.json");
    for (const auto* page : { R"("Log in")", R"({"error":"Log in"})" }) {
        sent.write(page);
        start();
        EXPECT_EQ(loaded["lists/a"]["name"], "packaged") << page;
        EXPECT_FALSE(stored.exists()) << page;
        // An earlier version has stored it.
        stored.write(page);
        // The page that sits in storage must not keep the proper file from being fetched.
        sent.write(R"({"name":"sent"})");
        start();
        EXPECT_EQ(loaded["lists/a"]["name"], "sent") << page;
        // The second page has to start without a stored copy, as the first did.
        scratch.folder("storage").remove();
    }
}

// A folder stands where the file would be written.
TEST_F(ConfigTest, UsesWhatCannotBeStored)
{
    package(OLD);
    start();
    write("host/config/lists/a.json", "new");
    std::filesystem::create_directories(scratch.file("storage/config/lists/a.json.new").path());
    EXPECT_EQ(start(), "new");
}

TEST_F(ConfigTest, RefusesNamesThatLeadOutOfItsFolder)
{
    // This file really exists one folder above the configuration, so following "../secret.json"
    // would add an entry.
    write("install/secret.json", "secret");
    package(Value::record({ { "../secret.json", 3 }, { "/etc/passwd", 3 }, { "lists/a.json", 3 } }));
    online = false;
    EXPECT_EQ(start(), "packaged");
    // The two entries are the versions and lists/a.
    EXPECT_EQ(loaded.size(), 2u);
}

TEST_F(ConfigTest, FailsWhenNeitherDeviceNorServerHasAFile)
{
    // Names lists/a without writing it, which is why package() is not used here.
    write("install/config/versions_light.json", Value::record({ { "config", OLD } }));
    online = false;
    EXPECT_EQ(start(), "load.fileMissing");
}

}
