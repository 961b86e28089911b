/*
 * Checks that saved data reaches the disk, when it does so and which copy wins on loading.
 * LocalData holds a record and gathers save requests for a short while, whereas saveNow writes at
 * once. LocalDataDisk keeps a second copy in a file of its own and numbers its writes, so that the
 * newer copy can be told. The tests reread the store through a new object, or damage and block the
 * files, to see what is really there. SecureValue, tested last, stands apart.
 */
#include "TestProgram.h"
#include "core/LocalDataDisk.h"
#include "core/SecureValue.h"
#include "runtime/Amf.h"
#include "runtime/Json.h"

#include <gtest/gtest.h>

using namespace core;

namespace {

struct LocalDataTest : testing::Test {
    // A new object reads the file again, so this shows what was written and not what another
    // object holds in memory.
    Value stored(const std::string& name) { return make<LocalData>(name)->data(); }
    File storeOf(const std::string& name) { return program.files.storage().file("stores/" + name + ".amf"); }
    // Puts a folder in the place of the file, so that nothing can be written there.
    void block(const File& file) { Folder(file.path()).file("blocked").write("x"); }

    TestProgram program;
};

TEST_F(LocalDataTest, GathersSaves)
{
    const auto store = make<LocalData>("chat");
    store->data().set("a", 1);
    const auto first = store->save();
    program.loop.advance(9ms);
    store->data().set("a", 2);
    const auto second = store->save();
    EXPECT_EQ(stored("chat").size(), 0u);
    // This is 10 ms after the first save. The second one, at 9 ms, joins it without starting the
    // wait again, and both promises settle with the later value.
    program.loop.advance(1ms);
    EXPECT_TRUE(first.resolved() && second.resolved());
    EXPECT_EQ(stored("chat"), Value::record({ { "a", 2 } }));

    store->data().set("a", 3);
    const auto gathered = store->save();
    // Writing at once also settles the save that was still waiting.
    const auto now = store->saveNow();
    EXPECT_TRUE(gathered.resolved() && now.resolved());
    EXPECT_EQ(stored("chat")["a"], 3);

    store->clear();
    EXPECT_EQ(store->data().size(), 0u);
    EXPECT_EQ(stored("chat").size(), 0u);
}

TEST_F(LocalDataTest, FinishesRequestedSaves)
{
    // Declared outside the block so that it outlives the program whose signal it listens to.
    Scope ending;
    {
        // Its loop is never advanced, so the four saves can reach the disk only as this program
        // ends: from a store still held, a disposed one, one that nobody holds any more, and one
        // made while the program is ending.
        core::Program run(0, program.files.storage(), program.files.install());
        const auto held = make<LocalData>("held");
        held->data().set("a", 1);
        held->save();
        const auto disposed = make<LocalData>("disposed");
        disposed->data().set("a", 2);
        disposed->save();
        disposed->dispose();
        const auto dropped = [] {
            const auto store = make<LocalData>("dropped");
            store->data().set("a", 3);
            return store->save();
        }();
        run.signalEnding.listenOnce(ending, [] {
            const auto store = make<LocalData>("last");
            store->data().set("a", 4);
            store->save();
        });
    }
    EXPECT_EQ(stored("held")["a"], 1);
    EXPECT_EQ(stored("disposed")["a"], 2);
    EXPECT_EQ(stored("dropped")["a"], 3);
    EXPECT_EQ(stored("last")["a"], 4);
}

TEST_F(LocalDataTest, ReportsAFailedWrite)
{
    block(storeOf("rating"));
    const auto store = make<LocalData>("rating");
    const auto later = store->save();
    program.loop.advance(1s);
    EXPECT_TRUE(later.rejected());
    EXPECT_TRUE(store->saveNow().rejected());
}

TEST_F(LocalDataTest, StartsAnewWhenTheStoreIsDamaged)
{
    // A damaged store counts as empty and must not stop later writes.
    storeOf("videos").write("\x0A");
    const auto store = make<LocalData>("videos");
    store->data().set("a", 1);
    EXPECT_TRUE(store->saveNow().resolved());
    EXPECT_EQ(stored("videos")["a"], 1);
}

TEST_F(LocalDataTest, TakesTheNewerCopy)
{
    // The higher __id__ wins, but a store with data and no number beats a numbered file. The JSON
    // file counts when the other two have nothing, and is ignored if damaged. The next write gets
    // the number of the chosen copy plus one, or 1 if it had none, and 4294967295 wraps round to
    // 0.
    const struct {
        const char* store;
        const char* file;
        const char* json;
        const char* data;
        int next; // the number of the next write
    } cases[] {
        { R"({"a":1,"__id__":5})", R"({"a":2,"__id__":7})", "", R"({"a":2})", 8 },
        { R"({"a":1,"__id__":7})", R"({"a":2,"__id__":5})", "", R"({"a":1})", 8 },
        { R"({"a":1})", R"({"a":2,"__id__":5})", "", R"({"a":1})", 1 },
        { "{}", R"({"a":2})", R"({"a":3})", R"({"a":2})", 1 },
        { "{}", "", R"({"a":3,"__id__":4294967295})", R"({"a":3})", 0 },
        { R"({"a":1})", "", "{", R"({"a":1})", 1 },
        { "{}", "", "", "{}", 1 },
    };
    for (const auto& [inStore, inFile, inJson, data, next] : cases) {
        storeOf("game_1").write(writeAmf(readJson(inStore)));
        const File file = program.files.storage().file("club.game_1.amf");
        const File json = program.files.storage().file("club.game_1.json");
        file.remove();
        json.remove();
        // An empty string in the table means that this file doesn't exist.
        if (*inFile)
            file.write(writeAmf(readJson(inFile)));
        if (*inJson)
            json.write(inJson);

        const auto store = make<LocalDataDisk>("game_1", "club");
        const auto loaded = store->load();
        program.loop.runUntilIdle();
        ASSERT_TRUE(loaded.resolved());
        EXPECT_EQ(writeJson(store->data()), data) << inStore << inFile << inJson;

        store->data().set("b", 1);
        store->save();
        program.loop.advance(10ms);
        // The number belongs to the files and must not show up in the data.
        EXPECT_FALSE(store->data().has("__id__"));
        EXPECT_EQ(stored("game_1")["__id__"], next);
        EXPECT_EQ(readAmf(file.read()), stored("game_1"));
    }
}

// Each file is replaced by a link to itself for a while, which the system can't look at.
TEST_F(LocalDataTest, KeepsWhatItCannotReadNow)
{
    const File files[] { storeOf("game_1"), program.files.storage().file("club.game_1.amf") };
    const auto aside = [](const File& file) { return file.path().string() + ".aside"; };
    const auto former = make<LocalDataDisk>("game_1", "club");
    former->data().set("c", "code");
    ASSERT_TRUE(former->saveNow().resolved());
    for (const auto& file : files) {
        std::filesystem::rename(file.path(), aside(file));
        std::filesystem::create_symlink(file.path(), file.path());
    }
    // Neither copy can be read now, which is not the same as having none. Saving "other" must not
    // replace the links, or the real data would be lost once it can be read again.
    const auto now = make<LocalDataDisk>("game_1", "club");
    now->load();
    program.loop.runUntilIdle();
    now->data().set("c", "other");
    now->saveNow();

    for (const auto& file : files) {
        EXPECT_TRUE(std::filesystem::is_symlink(file.path()));
        std::filesystem::rename(aside(file), file.path());
    }
    EXPECT_EQ(stored("game_1")["c"], "code");
}

TEST_F(LocalDataTest, NeedsOneGoodCopy)
{
    const File file = program.files.storage().file("club.error.amf");
    block(storeOf("error"));
    const auto store = make<LocalDataDisk>("error", "club");
    // The store is blocked, but the file takes the data, and one good copy is enough for success.
    const auto oneCopy = store->save();
    program.loop.advance(10ms);
    EXPECT_TRUE(oneCopy.resolved());
    EXPECT_TRUE(store->saveNow().resolved());

    // This has to come before the file is blocked, because the folder needs its path to be free.
    store->clear();
    EXPECT_FALSE(file.exists());
    block(file);
    const auto noCopy = store->save();
    program.loop.advance(10ms);
    EXPECT_TRUE(noCopy.rejected());
    EXPECT_TRUE(store->saveNow().rejected());
}

TEST(SecureValue, MovesWithEachChange)
{
    SecureValue money(5);
    const Value* const before = &money.value();
    money.setValue(5);
    // Setting an equal value must move it too. The old pointer is compared and must not be read.
    EXPECT_NE(&money.value(), before);
    EXPECT_EQ(money.integer(), 5);
    money.setValue(4294967295.0);
    // A number that doesn't fit the type gives 0 and is not cut: 4294967295 is too large for
    // integer(), and 2.5 is not whole.
    EXPECT_EQ(money.integer(), 0);
    EXPECT_EQ(money.uinteger(), 4294967295);
    money.setValue(2.5);
    EXPECT_EQ(money.integer(), 0);
    EXPECT_EQ(money.number(), 2.5);
}

}
