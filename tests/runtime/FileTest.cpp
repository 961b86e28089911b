/*
 * Tests file access inside a scratch folder, first directly and then through a queue that a loop
 * drives. The direct tests check paths, permissions, and what is left on disk after a write fails
 * or its process is killed. The queued tests let their callbacks append words to one shared log,
 * so the log shows which callbacks ran and in what order. Those callbacks wait for the loop, so
 * the log is still empty until it runs.
 */
#include "Scratch.h"
#include "runtime/DataError.h"
#include "runtime/Files.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace runtime;

namespace {

struct FileTest : testing::Test {
    Scratch scratch;
};

TEST_F(FileTest, NamesStayInTheirFolder)
{
    const struct {
        std::string_view name;
        // An empty path means that the name must be refused.
        std::string_view path;
    } cases[] = {
        { "a.json", "a.json" },
        { "images//b/./c.png", "images/b/c.png" },
        { "images/../a.json", "a.json" },
        { "..a/b..", "..a/b.." },
        { "..", "" },
        { "../a", "" },
        { "a/../../b", "" },
        { "/etc/passwd", "" },
        { std::string_view("a\0b", 3), "" },
    };
    for (const auto& [name, path] : cases) {
        SCOPED_TRACE(name);
        if (path.empty())
            EXPECT_THROW(scratch.file(name), DataError);
        else
            EXPECT_EQ(scratch.file(name).path(), scratch.path() / path);
    }
}

TEST_F(FileTest, WritesForItsOwnerIntoFoldersThatItMakes)
{
    const auto file = scratch.file("a/b/c.txt");
    EXPECT_FALSE(file.exists());
    EXPECT_THROW(file.read(), std::system_error);
    file.write("a longer text");
    // Shorter than the first text, so a write that did not replace the whole content would leave
    // its tail behind.
    file.write("short");
    EXPECT_EQ(file.readText(), "short");
    struct stat found {};
    ASSERT_EQ(stat(file.path().c_str(), &found), 0);
    EXPECT_EQ(found.st_mode & 0777, 0600u);
    file.remove();
    // Removing a file that is already gone must not throw.
    file.remove();
    EXPECT_FALSE(file.exists());
}

TEST_F(FileTest, AFailedWriteLeavesNothingBehind)
{
    // A folder with the file's name makes the write fail.
    std::filesystem::create_directories(scratch.path() / "taken");
    EXPECT_THROW(scratch.file("taken").write("x"), std::system_error);
    EXPECT_FALSE(scratch.file("taken.new").exists());
}

TEST_F(FileTest, AKilledWriteLeavesTheOldOrTheNewFile)
{
    const auto file = scratch.file("store");
    constexpr int SIZE = 300'000;
    file.write(std::string(SIZE, 'a'));
    for (int kills = 0; kills < 20; ++kills) {
        const auto writer = fork();
        if (writer == 0) {
            // The child never leaves this loop, so it cannot return into the test runner. Only the
            // kill ends it.
            for (char fill = 'a';; fill = fill == 'z' ? 'a' : char(fill + 1))
                file.write(std::string(SIZE, fill));
        }
        // The delay grows from 1000 to 14300 microseconds, so the kills hit different moments of a
        // write.
        usleep(unsigned(1000 + kills * 700));
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        const auto left = file.readText();
        // A whole file repeats its first letter 300000 times. The '?' avoids front() on an empty
        // text and makes the comparison fail.
        ASSERT_EQ(left, std::string(SIZE, left.empty() ? '?' : left.front()));
    }
    file.write("still writable");
    EXPECT_EQ(file.readText(), "still writable");
}

struct FilesTest : FileTest {
    Clock clock { 0 };
    Loop loop { clock };
    std::string log;
    Files::Failed failed = [this] { log += "failed "; };
};

TEST_F(FilesTest, ReadsSeeEarlierWrites)
{
    Files files(scratch, scratch);
    const auto file = scratch.file("a/b");
    const auto read = [this](const Bytes& bytes) { log += std::string(bytes.begin(), bytes.end()) + " "; };
    files.read(file, read, failed);
    files.write(file, { 'o', 'n', 'e' }, [this] { log += "written "; }, failed);
    files.write(file, { 't', 'w', 'o' }, nullptr, failed);
    files.read(file, read, failed);
    EXPECT_EQ(log, "");
    loop.runUntilIdle();
    // The first read finds no file, the second write has no callback, and the last read gets what
    // that write stored.
    EXPECT_EQ(log, "failed written two ");
}

TEST_F(FilesTest, FinishesItsWritesBeforeItGoes)
{
    for (char fill = 'a'; fill <= 'z'; ++fill) {
        Files files(scratch, scratch);
        files.write(scratch.file({ &fill, 1 }), Bytes(100'000, std::uint8_t(fill)), [this] { log += "late"; }, failed);
    }
    // The destructor ran at the end of the round, so the data must be there before the loop runs.
    // Neither callback may come afterwards.
    EXPECT_EQ(scratch.file("z").read().size(), 100'000u);
    loop.runUntilIdle();
    EXPECT_EQ(log, "");
}

}
