/*
 * Runs the asset folders and loaders against a real host and real files in a scratch folder, while
 * the test moves the program's loop forward by hand. A load gives a promise that settles as the
 * loop advances, and the helpers turn it into one string, either the text or the failure code. The
 * first tests cover single loaders and folders: retries, time limits, the queue, safe names and
 * archives. The later ones build the whole chain of stored, installed and online copies and check
 * which version is served, what is written back and what survives a restart.
 */
#include "Scratch.h"
#include "core/Err.h"
#include "core/Program.h"
#include "core/loading/ArchiveFolder.h"
#include "core/loading/LoaderBaseURLLoader.h"
#include "core/loading/VersionedFolder.h"
#include "runtime/Amf.h"
#include "runtime/Json.h"
#include "runtime/gpu/Bitmap.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace core;
using server::Trouble;

namespace {

// The members are initialised in the order of their declaration, and the later ones use the
// earlier: the folders come from scratch, the program takes the folders, and online needs the
// address of the host. Keep that order.
class Loading : public testing::Test {
protected:
    // Returns the text of the loaded file, or the code of the failure.
    std::string outcome(const Promise<Ref<Object>>& promise)
    {
        if (promise.resolved())
            return unboxed(promise.value()).toText();
        return promise.rejected() ? promise.failure().code() : "pending";
    }
    std::string loaded(const Ref<AssetFolder>& folder, const std::string& uri)
    {
        // The 100 ms cover a failed first attempt and its retry. A load that is still waiting
        // afterwards shows as "pending".
        const auto promise = folder->load(uri);
        program.loop.advance(100ms);
        return outcome(promise);
    }
    // Paths start at the scratch folder, so the first part chooses the place: host/, storage/ or
    // install/.
    void write(const std::string& path, std::string_view text) { scratch.file(path).write(text); }
    // A missing file and an empty one both give "".
    std::string stored(const std::string& path)
    {
        const auto file = storage.file(path);
        return file.exists() ? file.readText() : "";
    }

    Scratch scratch;
    Folder storage = scratch.folder("storage"), install = scratch.folder("install");
    Program program { 1'700'000'000'000, storage, install };
    server::Host host { { scratch.folder("host") } };
    Ref<LoaderFolder> online = make<LoaderFolder>(host.address() + "/assets/");
};

TEST_F(Loading, TheExtensionDecidesHowAFileIsRead)
{
    // The extension is whatever follows the last dot once the query is cut off, in lower case.
    // Folders aren't told apart, hence "2/name".
    const std::pair<const char*, const char*> cases[] {
        { "A.PNG", "png" },
        { "a.png?v=1.2", "png" },
        { "v1.2/name", "2/name" },
        { "name", "" },
    };
    for (const auto& [uri, extension] : cases)
        EXPECT_EQ(AssetFolder::getExtension(uri), extension) << uri;

    write("host/assets/a.json", R"({"n":1})");
    write("host/assets/a.fnt", "<font><info size='12'/></font>");
    write("host/assets/a.xml", "<font>");
    write("host/assets/a.atf", "PNG");
    write("host/assets/a.png", "not a picture");
    write("host/assets/a.swf", "code");
    make<Bitmap>(3, 2)->savePng(scratch.file("host/assets/b.png").path());
    const auto json = online->load("a.json"), fnt = online->load("a.fnt"), png = online->load("b.png");
    program.loop.advance(100ms);
    EXPECT_EQ(unboxed(json.value())["n"], 1);
    EXPECT_EQ(dynamic_cast<Bitmap&>(*png.value()).width(), 3);
    EXPECT_TRUE(fnt.resolved());
    // Text that can't be parsed fails as load.fileFailed, while bytes that are no picture give
    // load.fileInvalidData.
    EXPECT_EQ(loaded(online, "a.xml"), "load.fileFailed");
    EXPECT_EQ(loaded(online, "a.atf"), "load.fileInvalidData");
    EXPECT_EQ(loaded(online, "a.png"), "load.fileInvalidData");
    EXPECT_EQ(loaded(online, "a.swf"), "load.fileFailed");
}

TEST_F(Loading, LoadsAtTheSameTimeAreShared)
{
    write("host/assets/a.txt", "text");
    // Both calls share one load, which is tried twice.
    host.cause({ .times = 2, .status = 500 });
    // With two separate loads the two 500 replies would be used up by their first attempts, and
    // the retries would not see them.
    const auto one = online->load("a.txt"), two = online->load("a.txt");
    program.loop.advance(100ms);
    EXPECT_EQ(outcome(one) + outcome(two), "load.fileFailedload.fileFailed");
    host.cause({ .times = 1, .reply = Trouble::Cut });
    EXPECT_EQ(loaded(online, "a.txt"), "text");
}

TEST_F(Loading, TheTimeLimitStartsWithTheTransfer)
{
    host.cause({ .reply = Trouble::None });
    online->setTimeLimit(5s);
    std::vector<Promise<Ref<Object>>> loads;
    // 64 loads run at once, so the 65th has to wait for a place.
    for (int i = 0; i < 65; ++i)
        loads.push_back(online->load(std::to_string(i)));
    // Each load is tried twice. The last one starts when the first attempts of the others have ended.
    program.loop.advance(5020ms);
    // The clock stands at 5.02 s here, then at 9.92 s, 10.12 s and 15.12 s. The first load makes
    // two attempts of 5 s and fails soon after 10 s. The last one starts at about 5 s and fails
    // soon after 15 s, so its time in the queue doesn't count towards the limit.
    EXPECT_EQ(outcome(loads.back()), "pending");
    program.loop.advance(4900ms);
    EXPECT_EQ(outcome(loads.front()), "pending");
    program.loop.advance(200ms);
    EXPECT_EQ(outcome(loads.front()), "load.fileTimeout");
    program.loop.advance(5s);
    EXPECT_EQ(outcome(loads.back()), "load.fileTimeout");
}

TEST_F(Loading, APurgeCancelsWhatIsUnderWay)
{
    write("host/assets/a.txt", "text");
    host.cause({ .times = 1, .reply = Trouble::None });
    const auto load = online->load("a.txt");
    program.loop.advance(100ms);
    online->purge();
    // The same name must start a new load here and not join the cancelled one. The host stays
    // silent just once, so this one gets its answer.
    const auto next = online->load("a.txt");
    program.loop.advance(100ms);
    EXPECT_EQ(outcome(load), "cancelled");
    EXPECT_EQ(outcome(next), "text");
    online->dispose();
    EXPECT_EQ(loaded(online, "a.txt"), "cancelled");
}

// Notes its address at the moment the queue really starts it, which the promise alone would not
// show. The list belongs to the test and must outlive the loaders.
struct Counted : LoaderBaseURLLoader {
    Counted(std::string address, std::vector<std::string>& all)
        : LoaderBaseURLLoader(std::move(address), ContentKind::TEXT)
        , starts(all)
    {
    }
    Promise<Ref<Object>> load() override
    {
        starts.push_back(url);
        return LoaderBaseURLLoader::load();
    }
    std::vector<std::string>& starts;
};

TEST_F(Loading, SixtyFourLoadsRunAtOnceInTheOrderOfTheCalls)
{
    // Answers take a second, so after 500 ms the first 64 still hold their places and no other
    // load can have started.
    host.cause({ .late = 1s });
    std::vector<std::string> asked, starts;
    std::vector<Ref<Counted>> loaders;
    for (int i = 0; i < 100; ++i) {
        asked.push_back(host.address() + "/assets/" + std::to_string(i));
        loaders.push_back(make<Counted>(asked.back(), starts));
        loaders.back()->queue();
    }
    program.loop.advance(500ms);
    EXPECT_EQ(starts.size(), 64u);
    // A load that is cancelled while it waits never starts.
    loaders[70]->cancel();
    asked.erase(asked.begin() + 70);
    // Enough for the 35 loads that are left: 100 less the 64 started and the one cancelled.
    program.loop.advance(3s);
    EXPECT_EQ(starts, asked);
}

TEST_F(Loading, FilesKeepSafeNamesInTheirFolder)
{
    // The scheme is dropped, and just the first percent sign and the first equals sign are
    // changed. Stored files are found again by these names, so another rule would lose them.
    EXPECT_EQ(FileLoaderFolder::getSafeFileName("https://host/a%20b%20?x=1&y=2"), "host/a20b%20_x_1_y=2");
    const auto folder = make<StorageFolder>("facebook/");
    // The address has no extension, so the kind is passed along. It isn't added to the stored
    // name.
    folder->save(boxed("picture"), "https://host/me?type=large", "txt");
    program.loop.runUntilIdle();
    EXPECT_EQ(stored("facebook/host/me_type_large"), "picture");
    EXPECT_EQ(loaded(folder, "missing.txt"), "load.fileMissing");

    write("secret.txt", "secret");
    // Two steps up from storage/facebook/ lead to the scratch folder, outside the storage. Saving,
    // loading and deleting must all refuse this and leave the file as it was.
    const auto escaping = folder->save(boxed("x"), "../../secret.txt");
    EXPECT_EQ(loaded(folder, "../../secret.txt"), "load.fileFailed");
    EXPECT_EQ(escaping.failure().code(), "load.fileFailed");
    EXPECT_TRUE(folder->del("../../secret.txt").rejected());
    EXPECT_EQ(scratch.file("secret.txt").readText(), "secret");
}

TEST_F(Loading, WithoutAFolderNamesAreFullPaths)
{
    const auto folder = make<FileLoaderFolder>();
    // Without a folder the name is not made safe, so "=" and "%" have to survive.
    const auto name = scratch.file("a=%1.txt").path().string();
    EXPECT_EQ(loaded(folder, name), "load.fileMissing");
    folder->save(boxed("text"), name);
    EXPECT_EQ(loaded(folder, name), "text");
    folder->del(name);
    program.loop.runUntilIdle();
    EXPECT_EQ(loaded(folder, name), "load.fileMissing");
}

TEST_F(Loading, WritesEachKindAsItIsRead)
{
    const auto folder = make<StorageFolder>();
    const auto data = Value::record({ { "list", Value::list({ 1, "é" }) } });
    for (const auto* name : { "a.json", "a.amf" }) {
        EXPECT_EQ(loaded(folder, name), "load.fileMissing");
        for (const bool isNow : { false, true }) {
            isNow ? folder->saveNow(boxed(data), name) : folder->save(boxed(data), name);
            // The load is asked for before the loop has run, so it must see a save that was only
            // just requested.
            const auto load = folder->load(name);
            program.loop.advance(100ms);
            EXPECT_EQ(unboxed(load.value()), data);
            // Otherwise the next round could pass by reading what this one wrote.
            storage.file(name).remove();
        }
    }
    // A value can't be written as MP3. Such a file is stored from its raw bytes, as below.
    EXPECT_EQ(folder->saveNow(boxed(data), "a.mp3").failure().code(), "load.fileFailed");
    make<LoaderFile>("b.mp3", storage, ContentKind::MP3)->saveBytes({ 'I', 'D', '3' });
    program.loop.runUntilIdle();
    EXPECT_EQ(stored("b.mp3"), "ID3");
}

TEST_F(Loading, WhatCannotBeReadInTheInstallFolderIsCopied)
{
    write("install/a.json", "{");
    // The load itself still fails. The copy lands in the storage under the same name.
    EXPECT_EQ(loaded(make<ApplicationFolder>(), "a.json"), "load.fileFailed");
    EXPECT_EQ(stored("a.json"), "{");
}

TEST_F(Loading, AnArchiveGivesEachFileOnce)
{
    const auto archive = writeAmf(Value::record({ { "a.txt", "archived" } }));
    install.file("all.amf").write(archive);
    write("install/a.txt", "plain");
    const auto folder = make<ArchiveFileFolder>("all.amf", make<ApplicationFolder>());
    EXPECT_EQ(loaded(folder, "a.txt"), "archived");
    // The archive has given its entry away, so the second load falls through to the inner folder.
    // The same happens when there is no archive.
    EXPECT_EQ(loaded(folder, "a.txt"), "plain");
    EXPECT_EQ(loaded(make<ArchiveFileFolder>("none.amf", make<ApplicationFolder>()), "a.txt"), "plain");
}

TEST_F(Loading, AnArchivePassesTheVersionsOnToTheHost)
{
    make<ArchiveFileFolder>("none.amf", online)->setVersions({ { "a.txt", 12 } });
    // The version goes before the extension: a.txt with version 12 is asked for as a_12.txt.
    EXPECT_EQ(online->getUrl("a.txt"), host.address() + "/assets/a_12.txt");
}

TEST_F(Loading, AnOnlineFolderAsksAgainForItsVersions)
{
    write("host/assets/a.txt", "text");
    const auto folder = make<OnlineFolder>(host.address() + "/assets", host.address() + "/assets/");
    write("host/assets/action/versions", R"({"assets":{"a.txt":1}})");
    // One failed request for the versions fails the load that needed them. The failure isn't kept,
    // so the next load asks again.
    host.cause({ .path = "/action/versions", .times = 1, .status = 500 });
    EXPECT_EQ(loaded(folder, "a.txt"), "ioError");
    EXPECT_EQ(loaded(folder, "a.txt"), "text");
    EXPECT_EQ(stored("assets/a.txt"), "text");
}

// Several versions of one file, in the chain of folders that the game uses.
class Versions : public Loading {
protected:
    // Versions of a.txt in the three places. A stored or installed version of 0 means that neither
    // the copy nor its table is there.
    struct Found {
        std::uint32_t remote, stored, installed;
    };

    void start(const Found& found)
    {
        write("host/assets/a.txt", "remote");
        const auto table
            = [](std::uint32_t version) { return R"({"assets":{"a.txt":)" + std::to_string(version) + "}}"; };
        if (found.stored) {
            write("storage/assets/a.txt", "stored");
            write("storage/config/versions_light.json", table(found.stored));
        }
        if (found.installed) {
            write("install/assets/a.txt", "installed");
            write("install/config/versions_light.json", table(found.installed));
        }
        boot(found.remote);
    }
    // Builds a new chain over the files as they are, as a restart would. A load looks in the
    // storage, then in the install folder, then on the host, and VersionedFolder also gets the
    // network itself to pass by outdated copies.
    void boot(std::uint32_t remote)
    {
        const auto network = make<OnlineFolder>("", host.address() + "/assets/");
        const auto files = make<StorageFolder>("assets/", make<ApplicationFolder>("assets/", network));
        chain = make<VersionedFolder>("assets/", files, network, "config/versions_light.json");
        const auto versions = Value::record({ { "a.txt", remote } });
        chain->setVersions(Value::record({ { "assets", versions } }), "assets/");
    }
    std::string storedVersion()
    {
        // The chain writes flat keys such as "assets/a.txt", while start() writes nested tables. A
        // version is therefore found here once the chain has saved its own table.
        const auto table = stored("config/versions_light.json");
        return table.empty() ? "" : readJson(table)["assets/a.txt"].toText();
    }

    Ref<VersionedFolder> chain;
};

TEST_F(Versions, TheNewestCopyIsServed)
{
    // Read a row as remote, stored and installed version. { 3, 3, 0 } needs no download, and { 0,
    // 3, 4 } takes the newer installed copy. { 4, 0, 5 } still asks the host, because a version
    // that differs is fetched even if it is lower. An empty version means that the table must not
    // change.
    const struct {
        Found found;
        std::string text, version;
    } cases[] {
        { { 0, 0, 0 }, "remote", "" },
        { { 5, 0, 0 }, "remote", "5" },
        { { 5, 3, 0 }, "remote", "5" },
        { { 3, 3, 0 }, "stored", "" },
        { { 0, 3, 4 }, "installed", "" },
        { { 5, 3, 5 }, "remote", "5" },
        { { 4, 0, 5 }, "remote", "4" },
    };
    for (const auto& [found, text, version] : cases) {
        SCOPED_TRACE(testing::Message() << found.remote << " " << found.stored << " " << found.installed);
        storage.remove();
        install.remove();
        start(found);
        EXPECT_EQ(loaded(chain, "a.txt"), text);
        const auto before = storedVersion();
        // The table may be written later than the asset, so give it time before looking.
        program.loop.advance(1s);
        EXPECT_EQ(storedVersion(), version.empty() ? before : version);
    }
}

TEST_F(Versions, ADamagedCopyIsFetchedAnew)
{
    start({ 0, 0, 0 });
    write("host/assets/a.json", R"("remote")");
    write("storage/assets/a.json", "{");
    EXPECT_EQ(loaded(chain, "a.json"), "remote");
    write("host/assets/a.json", "{");
    // The first load may have replaced the damaged copy, so it is damaged again. With both copies
    // broken the load has to fail.
    write("storage/assets/a.json", "{");
    EXPECT_EQ(loaded(chain, "a.json"), "load.fileFailed");
}

TEST_F(Versions, ALostCopyIsFetchedAnew)
{
    // The table promises version 5 but its file is gone. The installed version 1 must not take its
    // place.
    start({ 5, 5, 1 });
    storage.file("assets/a.txt").remove();
    EXPECT_EQ(loaded(chain, "a.txt"), "remote");
}

// A folder stands where the file would be written.
TEST_F(Versions, ADownloadThatCannotBeStoredIsServed)
{
    // With 3 an old copy remains in the storage. If the failed write were recorded as version 5,
    // that old text would be served after the restart.
    for (const auto former : { 0u, 3u }) {
        storage.remove();
        start({ 5, former, 0 });
        const auto blocked = storage.file("assets/a.txt.new").path();
        std::filesystem::create_directories(blocked);
        EXPECT_EQ(loaded(chain, "a.txt"), "remote");
        std::filesystem::remove(blocked);
        program.loop.advance(1s);
        boot(5);
        EXPECT_EQ(loaded(chain, "a.txt"), "remote") << "it counts as stored";
        EXPECT_EQ(stored("assets/a.txt"), "remote");
    }
}

TEST_F(Versions, AnAssetIsServedOfflineUntilItsVersionChanges)
{
    start({ 5, 0, 0 });
    EXPECT_EQ(loaded(chain, "a.txt"), "remote");
    program.loop.advance(1s);
    host.goDown();
    boot(5);
    EXPECT_EQ(loaded(chain, "a.txt"), "remote");
    // The stored copy is version 5, so offline it must not pass for version 6.
    boot(6);
    EXPECT_EQ(loaded(chain, "a.txt"), "load.fileFailed");
    host.goUp();
    write("host/assets/a.txt", "newer");
    EXPECT_EQ(loaded(chain, "a.txt"), "newer");
    // The new version is there even if the program reboots at once.
    chain->dispose();
    host.goDown();
    boot(6);
    EXPECT_EQ(loaded(chain, "a.txt"), "newer");
}

}
