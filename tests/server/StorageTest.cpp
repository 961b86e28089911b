/*
 * Puts the storage of the clubs through damaged, lost, locked and unreadable files, and checks
 * which state comes back. The tests with StorageTest open a Store directly on a file in a scratch
 * folder, while those with LastingClubTest run a whole Host on such a file and talk to it over its
 * REST paths, as a game does. Many of them go the same way: write a known state, perhaps make a
 * copy, harm the files from outside, then open or use a store and compare its records with the
 * earlier ones. The order of saves and copies carries the meaning, as a value saved before the
 * copy can be told from one saved after it.
 */
#include "ClubTest.h"
#include "Rounds.h"
#include "Scratch.h"
#include "Worlds.h"
#include "runtime/Amf.h"
#include "server/club/Dice.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <sstream>
#include <thread>

namespace {

namespace fs = std::filesystem;

struct StorageTest : testing::Test {
    // Returns the records of two clubs that play. Whoever looks at them later must find the same.
    static Value recordsOf(Store& store)
    {
        // Each kind becomes one field that holds its whole list, so two states can be compared
        // with a single ==.
        Value all = Value::record();
        for (const auto* kind : { "member", "code", "device", "owner", "club", "league", "match", "guild", "count" })
            all.set(kind, store.list(kind));
        return all;
    }
    static void fill(Store& store, int from)
    {
        // All 180 saves go into one transaction, so a state from the middle of a fill can't turn
        // up later as a third possibility beside the older and the newer one.
        store.atomically([&] { return found(store, from); });
    }
    static bool found(Store& store, int from)
    {
        // The first id is also the seed, so the same call writes the same records each time. After
        // fill(store, 100), a fill(store, 130) adds the clubs 160 to 189, and also gives the clubs
        // 130 to 159 other contents, as they now come from another seed.
        Dice dice(from);
        for (int id = from; id < from + 60; ++id) {
            Value club { { "teamId", id }, { "name", "Club " + std::to_string(id) },
                { "money", dice.number(1000000) } };
            for (int player = 0; player < 25; ++player)
                club.at("players").push(
                    { { "playerId", dice.number(100000) }, { "name", "P. " + std::to_string(player) } });
            store.save("club", std::to_string(id), club);
            store.save("owner", "member" + std::to_string(id), id);
            store.save("code", std::to_string(dice.number(1u << 30)), "member" + std::to_string(id));
        }
        return true;
    }

    // Must stay above the files, since members are initialized in the order of their declaration
    // and both paths are taken from the folder.
    Scratch folder;
    const File file = folder.file("clubs.db"), copy = folder.file("clubs.db.copy");
};

// Damages a file in a random way.
Bytes spoilt(Bytes bytes, Dice& dice)
{
    // Picks a start from which `room` bytes still fit. With 10000 bytes and a room of 512 there
    // are 9489 starts, and the last one, 9488, ends exactly at 10000. If the file is shorter than
    // the room, the start is 0.
    const auto place
        = [&](std::size_t room) { return std::size_t(dice.number(bytes.size() - std::min(room, bytes.size()) + 1)); };
    // Overwrites `size` bytes from a random start with what `byte` returns. The length is limited
    // once more, for files that are shorter than `size`.
    const auto fill = [&](std::size_t size, auto byte) {
        const auto start = place(size);
        std::generate_n(bytes.begin() + std::ptrdiff_t(start), std::min(size, bytes.size() - start), byte);
    };
    // Six equally likely cases, of which two flip a bit, so this smallest damage comes twice as
    // often as each other kind.
    switch (dice.number(6)) {
    case 0:
    case 1:
        // XOR with a single set bit changes the byte whatever its value was, so this damage is
        // never without effect on the file.
        bytes[std::min(place(1), bytes.size() - 1)] ^= std::uint8_t(1 << dice.number(8));
        break;
    case 2:
        // Zeros may fall on bytes that were zero before. Then the file stays as it was, and the
        // caller has to accept that.
        fill(512, [] { return std::uint8_t(0); });
        break;
    case 3:
        fill(std::size_t(1 + dice.number(100)), [&] { return std::uint8_t(dice.number(256)); });
        break;
    case 4:
        // With no room needed, the new length lies anywhere from 0 to the full size, so both an
        // empty file and an unchanged one can result.
        bytes.resize(place(0));
        break;
    case 5: { // a block is copied over another one
        // Only whole blocks count, so the file must have at least one of 4096 bytes. Both numbers
        // may be the same, which changes nothing.
        const auto blocks = bytes.size() / 4096;
        const auto from = dice.number(blocks) * 4096, to = dice.number(blocks) * 4096;
        // The source is a temporary copy of all bytes, which lives until the end of the statement,
        // so reading and writing never meet in the same buffer.
        std::copy_n(Bytes(bytes).begin() + from, 4096, bytes.begin() + to);
    }
    }
    return bytes;
}

// While this object lives, SQLite can't read a file where `fails` returns true.
class FailingDisk {
public:
    using Fails = std::function<bool(int file, off_t start)>;

    // Replaces the read function of SQLite for the whole process. The condition is static, so only
    // one such object may live at a time: a second one would overwrite the condition of the first,
    // and whichever ended first would end the failures of both.
    explicit FailingDisk(Fails fails)
    {
        // Set before the function is installed, because from then on each read asks it.
        _fails = std::move(fails);
        // Captures nothing, as only such a lambda turns into the plain function pointer that
        // SQLite takes. This is why the condition can't be an ordinary member.
        const auto read = [](int from, void* to, std::size_t size, off_t start) {
            if (!_fails(from, start))
                return pread(from, to, size, start);
            // A result of -1 with errno set is how pread reports a failure, so SQLite takes this
            // for an error of the disk.
            errno = EIO;
            return ssize_t(-1);
        };
        _disk->xSetSystemCall(_disk, "pread64", sqlite3_syscall_ptr(+read));
    }
    // A null pointer makes SQLite take its own function again.
    ~FailingDisk() { _disk->xSetSystemCall(_disk, "pread64", nullptr); }
    // A copy would give the read function back at its end while the other object still counts on
    // it.
    FailingDisk(const FailingDisk&) = delete;
    FailingDisk& operator=(const FailingDisk&) = delete;

private:
    static inline Fails _fails;
    // A null name stands for the default file system layer, the one that a database uses if it
    // names no other.
    sqlite3_vfs* const _disk = sqlite3_vfs_find(nullptr);
};

}

// Each round damages the file in another way and allows three outcomes: all records of the newest
// state, all records of the copy, or a refusal. A mixture of states, or records that were never
// written, would be a false answer.
TEST_F(StorageTest, ADamagedFileGivesNoFalseAnswer)
{
    Value older, newer;
    {
        // The block closes the store before the files are read. SQLite moves its journal into the
        // main file when the last connection closes, and only that file and the copy are put back
        // in each round.
        Store store(file.path());
        fill(store, 100);
        older = recordsOf(store);
        store.makeCopy();
        fill(store, 130);
        newer = recordsOf(store);
    }
    const Bytes sound = file.read(), copied = copy.read();
    int restored = 0, refused = 0;
    for (int round = 0; round < rounds(100); ++round) {
        // The round is the seed, so a round named in a failure can be repeated alone.
        Dice dice(round);
        // Three rounds of four have a copy. The others show what happens when there is nothing to
        // go back to.
        const bool hasCopy = dice.number(4) > 0;
        folder.remove();
        const Bytes damaged = spoilt(sound, dice);
        file.write(damaged);
        if (hasCopy)
            copy.write(copied);
        Store store(file.path());
        try {
            const Value found = recordsOf(store);
            // The damage hit bytes that hold no record, or changed nothing. Such a round proves
            // neither a restoration nor a refusal and isn't counted.
            if (found == newer)
                continue;
            ++restored;
            // What isn't the newest state must be that of the copy as a whole, and the damaged
            // file must be kept at its full length.
            EXPECT_TRUE(hasCopy && found == older) << round;
            EXPECT_EQ(File(store.damaged()).read().size(), damaged.size()) << round;
        } catch (const StorageError& error) {
            ++refused;
            EXPECT_EQ(error.kind, StorageError::Damaged) << round << error.what();
            EXPECT_FALSE(hasCopy) << round;
            // A store that can't read its clubs must not write either, or new records would mix
            // with those that might still be rescued.
            EXPECT_THROW(store.save("club", "1", 1), StorageError);
        }
    }
    // Without these bounds the test would also pass if the damage never hit a record.
    EXPECT_GT(restored, 30);
    EXPECT_GT(refused, 5);
}

// Copies the files while the store is still open, which gives the state that a sudden end right
// after a save would leave. Each number must then be found by another store.
TEST_F(StorageTest, ConfirmedWritesSurviveACrashAtAnyMoment)
{
    Store store(file.path());
    for (int number = 1; number <= 20; ++number) {
        store.save("count", "actions", number);
        const Folder after = folder.folder("after");
        // Empties the folder, so that a journal from the former number can't be joined with the
        // new file.
        after.remove();
        // SQLite's shared memory file is left out on purpose, as SQLite rebuilds it from the
        // journal when it opens the file.
        for (const auto* part : { "clubs.db", "clubs.db-wal" })
            folder.file(part).copyTo(after.file(part));
        EXPECT_EQ(Store(after.file("clubs.db").path()).load("count", "actions"), Value(number));
    }
}

// Two threads, each with a store of its own, raise the same number 50 times. Starting from 0, it
// must end at 100.
TEST_F(StorageTest, TwoStoresCanShareAFile)
{
    Store(file.path()).save("count", "actions", 0);
    const auto work = [this] {
        Store store(file.path());
        for (int time = 0; time < 50; ++time)
            store.atomically([&] {
                // Loading and saving have to share one transaction. Otherwise both threads could
                // load 5 and both save 6, and one action would be lost.
                store.save("count", "actions", store.load("count", "actions").number() + 1);
                return true;
            });
    };
    std::thread other(work);
    work();
    other.join();
    Store store(file.path());
    EXPECT_EQ(store.load("count", "actions"), Value(100));
    EXPECT_TRUE(store.damaged().empty());
}

// A child process locks the file, and the store must say so and refuse its calls, then work again
// in the same object once the child has ended.
TEST_F(StorageTest, GoesOnOnceAnotherProgramHasLeftTheFile)
{
    Store(file.path()).save("count", "actions", 1);
    // Opened before the fork, so both processes have the descriptor. The lock itself belongs to
    // the process that takes it.
    const int opened = open(file.path().c_str(), O_RDWR);
    const auto other = fork();
    if (other == 0) {
        // Starts at position 0, and the length 0 means up to the end, however long the file grows.
        lockf(opened, F_LOCK, 0);
        // The child normally ends by the signal below. The limited sleep ends it if the test
        // breaks off before that.
        sleep(60);
        // Leaves without the cleaning up of a normal exit, which would run on the child's copy of
        // the test program.
        _exit(0);
    }
    // F_TEST returns 0 while no other process holds a lock. The loop therefore ends only when the
    // child has the file, whichever process runs first.
    while (lockf(opened, F_TEST, 0) == 0)
        std::this_thread::yield();
    // Has to happen before the store opens the file: closing any descriptor of a file drops all
    // POSIX locks that this process holds on it.
    close(opened);
    std::string told;
    Store store(file.path(), [&](const std::string& news) { told += news; });
    EXPECT_NE(told.find("another program uses it"), told.npos) << told;
    EXPECT_THROW(store.load("count", "actions"), StorageError);
    kill(other, SIGKILL);
    // The signal is only sent by kill. Once waitpid returns, the child has ended and its lock is
    // gone, so the next load can't come too early.
    waitpid(other, nullptr, 0);
    EXPECT_EQ(store.load("count", "actions"), Value(1));
}

// Whatever happens to its files, the clubs continue from the latest state that can still be read, and never from
// nothing.
TEST_F(StorageTest, RecoversTheLatestReadableState)
{
    // The file keeps its name but has no contents, which is another case than a file that is gone.
    const auto empty = [](const File& part) { fs::resize_file(part.path(), 0); };
    // Overwrites a quarter of the file from its middle on: of 8000 bytes, those from 4000 to 5999.
    // The beginning stays, so a database still looks like one.
    const auto spoil = [](const File& part) {
        auto bytes = part.read();
        std::fill_n(bytes.begin() + std::ptrdiff_t(bytes.size() / 2), bytes.size() / 4, 'x');
        part.write(bytes);
    };
    const File journal = folder.file("clubs.db-wal");
    // The values are also the numbers saved as the count: 1 before the copy is made and 2 after
    // it. A count that isn't there reads as 0, which is Nothing. Refused is never saved.
    enum { Nothing = 0, Copied = 1, Latest = 2, Refused = -1 };
    // Each case names a damage and the state that must be left after it. Further cases have to
    // keep to the order of the fields, as the loop takes them apart by position.
    const struct {
        const char* name;
        std::function<void()> damage;
        int left;
    } cases[] {
        { "nothing", [] {}, Latest },
        { "no file", [&] { file.remove(); }, Copied },
        { "an empty file", [&] { empty(file); }, Copied },
        { "an empty file without a journal", [&] { empty(file), journal.remove(); }, Copied },
        { "a damaged file, and no journal", [&] { spoil(file), journal.remove(); }, Copied },
        { "no journal", [&] { journal.remove(); }, Copied },
        { "a damaged journal", [&] { spoil(journal); }, Copied },
        { "a damaged copy", [&] { spoil(copy); }, Latest },
        { "no copy", [&] { copy.remove(); }, Latest },
        { "a count that can't be read",
            [&] {
                const File count = folder.file("clubs.db.count");
                count.remove();
                fs::create_symlink("/sys/class/net/lo/speed", count.path()); // the system fails to read it
            },
            Latest },
        { "damaged marks of sound records, and no copy",
            [&] {
                // The records themselves stay as they were. As the copy is gone too, the latest
                // state is expected here and no refusal.
                Database(file.path(), Database::Work).run("UPDATE records SET mark = 1");
                copy.remove();
            },
            Latest },
        { "no file and a damaged copy", [&] { file.remove(), journal.remove(), spoil(copy); }, Refused },
        { "an empty file with a journal, and no copy", [&] { empty(file), copy.remove(); }, Refused },
        { "no file at all", [&] { file.remove(), journal.remove(), copy.remove(); }, Nothing },
    };
    for (const auto& [name, damage, left] : cases) {
        const Folder after = folder.folder("after");
        // Takes away what the former case left, as the loop below would carry it into this one.
        after.remove();
        {
            Store store(file.path());
            fill(store, 100);
            store.save("count", "actions", int(Copied));
            store.makeCopy();
            store.save("count", "actions", int(Latest));
            // The files are copied as they are when the program ends at once.
            for (const auto* part : { "clubs.db", "clubs.db-wal", "clubs.db.copy", "clubs.db.count" })
                folder.file(part).copyTo(after.file(part));
        }
        // The end of the store above may have moved the journal into the file. Putting the earlier
        // files back gives the state of a sudden end, with the latest save perhaps only in the
        // journal.
        for (const auto* part : { "clubs.db", "clubs.db-wal", "clubs.db.copy", "clubs.db.count" })
            after.file(part).copyTo(folder.file(part));
        damage();
        // Looked up before the next store opens, since opening a database can create, empty or
        // remove its journal.
        const bool hasJournal = journal.exists() && fs::file_size(journal.path()) > 0;
        std::string news;
        Store store(file.path(), [&](const std::string& told) { news = told; });
        if (left == Refused) {
            EXPECT_THROW(store.load("count", "actions"), StorageError) << name;
            EXPECT_THROW(store.save("count", "actions", 3), StorageError) << name;
        } else {
            EXPECT_EQ(store.load("count", "actions").number(0), left) << name;
        }
        // Only the latest state may come without a message. A start from the copy, a refusal and a
        // start from nothing must each be told.
        EXPECT_EQ(news.empty(), left == Latest) << name << news;
        // A file is reported as set aside exactly when the store went back to the copy. If there
        // was a journal with contents, it must be kept beside that file, as it may hold the newest
        // changes.
        EXPECT_EQ(store.damaged().empty(), left != Copied) << name;
        if (left == Copied)
            EXPECT_EQ(fs::exists(store.damaged().string() + "-wal"), hasJournal) << name;
        folder.remove();
    }
}

// Harms the records after a copy was made and asks for another copy. The club can then only come
// from the first copy, so a second one that took over the damage would show.
TEST_F(StorageTest, ADamagedFileNeverReplacesItsSoundCopy)
{
    Store store(file.path());
    fill(store, 100);
    store.makeCopy();
    const Value club = store.load("club", "100");
    // Only the text of the records changes. Their marks stay those of the former text.
    Database(file.path(), Database::Work).run("UPDATE records SET record = '{}' WHERE kind = 'club'");
    store.makeCopy();
    EXPECT_EQ(store.load("club", "100"), club);
}

// Lets a short failure of the disk hit each read of the start in turn. Neither a loss nor even a
// message may follow.
TEST_F(StorageTest, LosesNothingWhenTheDiskFailsToReadForAMoment)
{
    {
        Store store(file.path());
        store.save("count", "actions", 1);
        store.makeCopy();
        store.save("count", "actions", 2);
    }
    const Bytes sound = file.read(), copied = copy.read(), count = folder.file("clubs.db.count").read();
    // Each time three reads in a row fail, one later than before, until the start has ended by then.
    for (int failing = 0, reads = 0; failing <= reads; ++failing) {
        folder.remove();
        file.write(sound);
        copy.write(copied);
        folder.file("clubs.db.count").write(count);
        // Has to be zero before the disk begins to count, or the reads of the former round would
        // shift the failure.
        reads = 0;
        // Lives longer than the store declared below it, so the reads at the store's end pass
        // through here as well.
        const FailingDisk disk([&](int, off_t) {
            const int read = reads++;
            // With failing = 5, the reads 5, 6 and 7 fail, and the eighth works again.
            return read >= failing && read < failing + 3;
        });
        // Any message counts as a failure, since a disk that recovers at once is no loss to
        // report.
        Store store(file.path(), [&](const std::string& told) { ADD_FAILURE() << failing << ": " << told; });
        // The server's calls load in a transaction, too. Newer SQLites read long records from the disk each time.
        const auto load = [&] { return store.load("count", "actions"); };
        EXPECT_EQ(store.atomically(load).number(), 2) << failing;
    }
}

// Here the failure lasts. The store must go back to the copy with 1 and give up the 2, and keep
// the unreadable file without reading it.
TEST_F(StorageTest, PlaysOnFromTheCopyWhenTheDiskCannotReadTheFile)
{
    // The starts of the first two blocks of 4096 bytes. The first one holds the header, so its
    // loss shows at the opening already.
    for (const off_t lost : { 0, 4096 }) {
        folder.remove();
        {
            Store store(file.path());
            store.save("count", "actions", 1);
            store.makeCopy();
            store.save("count", "actions", 2);
        }
        struct stat ill {}, read {}, kept {};
        stat(file.path().c_str(), &ill);
        // The function gets only a descriptor, so the inode tells which file it belongs to. The
        // copy has another inode and stays readable, and the ill file is recognized under a new
        // name, too.
        const FailingDisk disk(
            [&](int from, off_t start) { return !fstat(from, &read) && read.st_ino == ill.st_ino && start == lost; });
        Store store(file.path());
        EXPECT_EQ(store.load("count", "actions").number(), 1) << lost;
        stat(store.damaged().c_str(), &kept);
        // A renamed file keeps its inode, while a copied one gets another.
        EXPECT_EQ(kept.st_ino, ill.st_ino) << "A copy would need to read it.";
    }
}

// Another program would begin new clubs if it found no file at that moment.
TEST_F(StorageTest, ADamagedFileStaysInItsPlaceUntilItIsReplaced)
{
    {
        Store store(file.path());
        store.save("count", "actions", 1);
        store.makeCopy();
    }
    // SQLite finds no header of its own here, so the store has to turn to the copy.
    file.write("This is no database.");
    std::atomic isOver = false, wasMissing = false;
    // Looks without a pause, as the moment without a file would be short. It may still miss one,
    // so a failure here is certain, but a success is only likely.
    std::thread other([&] {
        while (!isOver)
            if (!file.exists())
                wasMissing = true;
    });
    EXPECT_EQ(Store(file.path()).load("count", "actions").number(0), 1);
    // The thread must be told and joined before its finding is read, and before the variables it
    // refers to go away.
    isOver = true;
    other.join();
    EXPECT_FALSE(wasMissing);
}

TEST_F(StorageTest, ReadsFilesOfOlderServers)
{
    {
        Database older(file.path(), Database::Work);
        // This table has no column for marks, and the next one only a sum. The store has to take
        // both as they are.
        older.run("CREATE TABLE records (kind TEXT, id TEXT, record TEXT, PRIMARY KEY (kind, id)) WITHOUT ROWID");
        older.run("CREATE TABLE total (sum TEXT)");
        older.run("INSERT INTO records VALUES ('club', '7', '{\"name\":\"Wolves\"}')");
        older.run("INSERT INTO total VALUES ('12497548801915204195')");
    }
    // The first round reads what the older server left and then saves another name. The second one
    // shows that the file still opens after that save.
    for (const char* name : { "Wolves", "Bears" }) {
        Store store(file.path());
        EXPECT_EQ(store.load("club", "7")["name"], name);
        EXPECT_TRUE(store.damaged().empty());
        store.save("club", "7", Value::record({ { "name", "Bears" } }));
    }
}

TEST_F(StorageTest, TellsAtTheStartThatNoFileCanBeMade)
{
    file.write("This is no folder.");
    std::string news;
    // The path leads through a plain file, so neither the folder nor the database can be made. No
    // call follows: the constructor alone has to tell.
    const Store store(file.path() / "clubs.db", [&](const std::string& told) { news = told; });
    EXPECT_TRUE(news.starts_with("Nobody can play.")) << news;
}

// A version that is higher than the store's own must lead to a refusal without any change, whether
// the file itself or only its copy is there.
TEST_F(StorageTest, LeavesFilesOfANewerProgramAsTheyAre)
{
    for (const bool isOnlyCopyLeft : { false, true }) {
        Store(file.path()).save("count", "actions", 1);
        Database(file.path(), Database::Work).run("PRAGMA user_version = 1000");
        if (isOnlyCopyLeft)
            fs::rename(file.path(), copy.path());
        const File left = isOnlyCopyLeft ? copy : file;
        const Bytes before = left.read();
        std::string news;
        Store store(file.path(), [&](const std::string& told) { news = told; });
        try {
            store.save("count", "actions", 2);
            ADD_FAILURE();
        } catch (const StorageError& error) {
            // The kind matters: the file isn't damaged, so the store may not go back to a copy or
            // set the file aside.
            EXPECT_EQ(error.kind, StorageError::Newer);
        }
        EXPECT_NE(news.find("newer version"), news.npos);
        EXPECT_EQ(left.read(), before);
        // With only the copy left, no new file may appear, or the clubs would seem to begin from
        // nothing.
        EXPECT_EQ(file.exists(), !isOnlyCopyLeft);
        folder.remove();
    }
}

// New fields and kinds of records are listed in Kind::contents() by themselves.
TEST_F(StorageTest, LeavesFilesWithUnknownContentsAsTheyAre)
{
    const auto& known = Kind::contents();
    for (const auto* content : { "club", "club.players.age", "cup.groups.startTime", "answer" })
        EXPECT_TRUE(known.contains(content)) << content;
    for (const auto* content : { "castle", "club.castle", "club.players.height" }) {
        {
            Store newer(file.path());
            // Stands for a newer program by writing the known contents and one more. The three
            // names try an unknown kind, an unknown field and an unknown field inside a list.
            std::vector<Value> contents(known.begin(), known.end());
            contents.emplace_back(content);
            newer.save(Kind::CONTENTS, "", contents);
        }
        const Bytes before = file.read();
        Store store(file.path());
        EXPECT_THROW(store.load("count", "actions"), StorageError) << content;
        EXPECT_EQ(file.read(), before);
        folder.remove();
    }
    Store store(file.path());
    // Contents that aren't listed can't be saved at all, so a forgotten entry shows at the first
    // save. The second case has a known kind, but gives it a whole club.
    EXPECT_THROW(store.save("castle", 1, 1), std::logic_error);
    EXPECT_THROW(store.save("clubBrief", 1, *make<Club>()), std::logic_error);
}

// A field that is removed from the records must be listed as known to earlier programs. Otherwise their files count as
// those of a newer program.
TEST_F(StorageTest, KnowsAllThatFilesOfTheFirstVersionHold)
{
    // Each pair holds the place of a record and the names in it, parted by spaces. The empty place
    // stands for the kinds themselves.
    const std::pair<std::string, std::string> held[] {
        { "",
            "account accountName accountToken action answer appleSignIn auction auctionNotice calendar challenges chat "
            "chatRead club clubBrief clubName code contest contestPart count cup cupOf device due facebook fans "
            "formerLevels friends gear gearNotice guild guildName guildOf history inbox language league leagueOf "
            "levelClubs match matchNews member messages nation nationOf openTournament owner pastAuction pastGear "
            "payment playstore promoted pushToken reports special time times tournament tournamentCode tournamentOf "
            "war warOf worldcup" },
        { "auction", "bidders deals endTime id league level most player rivalMost rivalTime seller team type value" },
        { "auctionNotice", "clubs endTime id item league quality type" },
        { "club",
            "auctionsVideo builders buildings changeSalaryTime claimedFeats country deals feats gearShop gearShopTime "
            "gearTimes gears guildHealTime heals level matchBonus matchLeft memberId money name plans players "
            "recruiterPoints recruiterTime renamePrice salaries salariesCount salaryTime specialLevels specialSeenTime "
            "specialTime spectators teamId trained trainingTime trainingType" },
        { "club.buildings", "buildingId buildingTime level moneyTickets position productionTime type" },
        { "club.players",
            "age birthday card energy energySpeed injuryTime maxSalary name playerId position positions post salary "
            "training trainingSpeed unpaid updateTime" },
        { "cup", "cupId groups level matchType rounds startTime" },
        { "cup.groups", "leagueId level matches startTime teams" },
        { "guild",
            "country description guildId invited isPublic members name pointsRequired renamePrice warDraws warGains "
            "warLosses warPoints warWins" },
        { "guild.members", "guildTitle healsReceived healsSent promotionTime seenTime teamId" },
        { "league", "leagueId level matches startTime teams" },
        { "match", "dom domScore endTime ext extScore gains matchId money played spectators startTime step type" },
        { "tournament", "code event level maxTeams openTime rounds startTime teams tournamentId" },
        { "war",
            "attacks counted endTime guildId lead matches opponentId opponentTeams preparationTime rewarded startTime "
            "teams warId" },
        { "worldcup", "endTime nation number offers openTime startTime" },
    };
    for (const auto& [record, fields] : held) {
        std::istringstream all(fields);
        for (std::string field; all >> field;)
            EXPECT_TRUE(Kind::contents().contains(record + (record.empty() ? "" : ".") + field)) << record << field;
    }
}

// Both names first lead to nothing, and the copy is made then. Afterwards one of them gets a
// value, so the file and the copy disagree about it, and the removal may take only the other one.
TEST_F(StorageTest, KeepsAnUnreachableRecordThatWasWrittenAgain)
{
    for (const bool isFileGone : { false, true }) {
        Store store(file.path());
        for (const auto* name : { "Wolves", "Bears" })
            store.save("clubName", name, nullptr);
        store.makeCopy();
        store.save("clubName", "Wolves", 7);
        // Without its file, the store opens another one, and finds fewer records out of reach.
        if (isFileGone)
            file.remove();
        // The removal works in steps and returns true as long as it should be called again.
        while (store.removeUnreached()) { }
        EXPECT_EQ(store.load("clubName", "Wolves"), 7) << isFileGone;
        EXPECT_TRUE(store.load("clubName", "Bears").isUndefined()) << isFileGone;
    }
}

// The id for a shared record depends on its contents: the same play gives the same id. If
// something else is found there, the play needs another id, which must then be found again as
// well.
TEST_F(StorageTest, ASharedRecordNeverReplacesAnotherOne)
{
    Store store(file.path());
    const Value play { { "type", "A1" } }, other { { "type", "A2" } };
    const auto id = store.saveOnce("contestPart", "7/", play);
    EXPECT_EQ(store.saveOnce("contestPart", "7/", play), id);
    // Here the other play has the same mark.
    store.save("contestPart", id, other);
    const auto next = store.saveOnce("contestPart", "7/", play);
    EXPECT_EQ(store.saveOnce("contestPart", "7/", play), next);
    EXPECT_EQ(store.load("contestPart", id), other);
    EXPECT_EQ(store.load("contestPart", next), play);
}

// Forces the start of a thread to fail. The call must still report its end, and the store must
// still answer.
TEST_F(StorageTest, GoesOnWithoutACopyWhenThereIsNoThreadForIt)
{
    pthread_attr_t usual, impossible;
    pthread_getattr_default_np(&usual);
    pthread_getattr_default_np(&impossible);
    // A stack of 2 to the power of 50 bytes is more than the system can provide, so no thread can
    // start with it.
    pthread_attr_setstacksize(&impossible, std::size_t(1) << 50);
    Store store(file.path());
    store.save("count", "actions", 1);
    bool isDone = false;
    // This default holds for every new thread in the process, so it is taken back right after the
    // call and before anything is checked.
    pthread_setattr_default_np(&impossible);
    store.copyInBackground([&] { isDone = true; });
    pthread_setattr_default_np(&usual);
    // Read without waiting, so the function must have been called before copyInBackground
    // returned.
    EXPECT_TRUE(isDone);
    EXPECT_EQ(store.load("count", "actions"), 1);
}

// The open store must notice that its file or its journal was cut or removed, and put all records
// back, both for itself and for a store opened later.
TEST_F(StorageTest, LosesNothingWhenAFileIsRemovedWhileItRuns)
{
    const struct {
        bool isCut;
        std::function<void(Store&)> next; // what notices it
    } cases[] {
        { false, [](Store&) {} },
        { true, [](Store&) {} },
        { true, [](Store& store) { store.load("count", "actions"); } },
        { true, [](Store& store) { store.copyInBackground([] { }); } },
    };
    for (const std::string gone : { "", "-wal" })
        for (const auto& [isCut, next] : cases) {
            Store store(file.path());
            fill(store, 100);
            const Value before = recordsOf(store);
            const auto part = folder.file("clubs.db" + gone);
            // A cut file is still the one that the store has open. A removed one has lost its
            // name, though an open descriptor keeps its contents.
            if (isCut)
                fs::resize_file(part.path(), 0);
            else
                part.remove();
            // Some cases let a load or a copy be the first to meet the loss. In the others the
            // save below does.
            next(store);
            // Saving and then removing a record writes to the file twice but leaves the records as
            // before, so they can be compared as a whole.
            store.save("count", "actions", 1);
            store.remove("count", "actions");
            EXPECT_EQ(recordsOf(store), before) << gone << isCut;
            // A second store sees only what is on the disk, while the first could answer from
            // memory. It is made by make_unique because recordsOf takes a reference that can't
            // bind to a temporary.
            EXPECT_EQ(recordsOf(*std::make_unique<Store>(file.path())), before) << gone << isCut;
        }
}

// As with an external disk or a network folder that is away for a while.
TEST_F(StorageTest, LosesNothingWhenItsFolderGoesAndComesBackWhileItRuns)
{
    const Folder home = folder.folder("clubs"), away = folder.folder("away");
    const auto path = home.file("clubs.db").path();
    Store(path).save("count", "actions", 1);
    Store store(path);
    fs::rename(home.path(), away.path());
    // Both saves come while the folder isn't at its path, and must still be there after its
    // return.
    store.save("count", "actions", 2);
    store.save("count", "actions", 3);
    // The store may have made a new folder at this path in the meantime. A rename onto a folder
    // that isn't empty would fail.
    home.remove();
    fs::rename(away.path(), home.path());
    EXPECT_EQ(store.load("count", "actions").number(), 3);
    EXPECT_EQ(Store(path).load("count", "actions").number(), 3);
    EXPECT_TRUE(store.damaged().empty());
}

TEST_F(StorageTest, PrefersTheClubsOnADiskThatIsMountedLate)
{
    const Folder home = folder.folder("clubs"), disk = folder.folder("disk");
    Store(disk.file("clubs.db").path()).save("count", "actions", 1);
    Store(home.file("clubs.db").path()).save("count", "actions", 0); // at a former start without the disk
    Store store(home.file("clubs.db").path());
    // The clubs in the covered folder get seven more saves and end at 8. The single save on the
    // disk must still win, so more changes don't decide here.
    for (int action = 2; action < 9; ++action)
        store.save("count", "actions", action);
    // The two renames act as the mounting does: the same path now leads to other files, while the
    // store still has the former ones open.
    fs::rename(home.path(), folder.folder("covered").path());
    fs::rename(disk.path(), home.path());
    EXPECT_EQ(store.load("count", "actions").number(), 1);
}

// Each of two losses must be told once, the second as well as the first, and a further load must
// not repeat the message.
TEST_F(StorageTest, TellsOfEachLossInARun)
{
    int told = 0;
    Store store(file.path(), [&](const std::string& news) { told += news.find("are missing") != news.npos; });
    for (int loss = 1; loss <= 2; ++loss) {
        store.save("count", "actions", loss);
        // Sets back the number of changes that the file tells of, so that it seems to lack some of
        // them.
        Database(file.path(), Database::Look).run("UPDATE total SET changes = 1");
        file.copyTo(folder.file("same"));
        fs::rename(folder.file("same").path(), file.path()); // so that the file is chosen anew
        store.load("count", "actions");
        store.load("count", "actions");
        EXPECT_EQ(told, loss);
    }
}

TEST_F(StorageTest, OnlyItsUserCanReadTheFiles)
{
    Store(file.path()).save("count", "actions", 1);
    EXPECT_EQ(fs::status(file.path()).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_EQ(fs::status(folder.path()).permissions(), fs::perms::owner_all);
}

namespace {

// Runs a host on a database that outlives it, so that a test can end the server, change its files
// or the clock, and start it again.
struct LastingClubTest : ClubTest {
    LastingClubTest() { restart(); }
    void restart(const Folder& files = Folder(FILES))
    {
        // The former host has to end first, so that two of them never have the database open
        // together.
        own.reset();
        own.emplace(Host::Settings { .files = files, .database = file.path(), .hasOnePlayer = true });
    }
    Value ask(const std::string& path, const std::string& fields)
    {
        std::string text;
        // The reply is written to a local variable by reference, so the loop must run until the
        // call has ended before the text is read and goes away.
        transfers.start({ own->address() + "/rest" + path, "POST", "", fields },
            [&](TransferReply reply) { text.assign(reply.body.begin(), reply.body.end()); }, {});
        loop.runUntilIdle();
        return readJson(text);
    }
    // The device id is the same each time, so each call comes back to the same manager, with a
    // session of its own.
    Value connect() { return ask("/connect", "method=POST&deviceId=mine&lang=en"); }
    // Takes the whole reply of a connection, not just its data, because the session is read from
    // inside it.
    Value club(const Value& member)
    {
        return ask("/teams", "method=GET&sid=" + std::string(member["data"]["sid"].text()))["data"];
    }
    // Sets the clock of the device wrong by this span. The time that has elapsed stays the same.
    void setClock(Millis error)
    {
        // The elapsed time is read before the clock is replaced and given to the new one. With an
        // error of -3 s, the new clock starts at 1'699'999'997'000 ms and then moves on by the
        // same span as before.
        const auto elapsed = clock.elapsed();
        clock = Clock(1'700'000'000'000 + error.count());
        clock.moveTo(elapsed);
    }

    Scratch folder;
    const File file = folder.file("clubs.db");
    // Declared last, so it is destroyed first, and the host ends before the folder goes.
    std::optional<Host> own;
};

}

// Follows one manager through a disk that can't be written, a damaged file with a copy, and a
// damaged file without one. Each time the answers must tell what happened, and the club must not
// be replaced by another.
TEST_F(LastingClubTest, TellsTheManagerWhatHasHappenedToHisClub)
{
    const Value first = club(connect());
    restart(); // the restart makes a copy
    const Value member = connect();
    EXPECT_EQ(member["data"]["popups"].size(), 0);

    // For a while nothing can be written.
    const auto former = std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit {};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit becomes 0. The hard one stays, as a process without special rights
    // couldn't raise it again.
    const rlimit none { 0, limit.rlim_max };
    setrlimit(RLIMIT_FSIZE, &none);
    const auto rename = "method=POST&name=Wolves&country=us&sid=" + std::string(member["data"]["sid"].text());
    const Value refused = ask("/teams/edit", rename)["error"];
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, former);
    EXPECT_TRUE(refused["message"].text().starts_with("storage.")) << writeJson(refused);
    EXPECT_EQ(club(member)["name"], first["name"]);
    // The same call with the same session now succeeds, so the refusal has left the session
    // usable.
    EXPECT_EQ(ask("/teams/edit", rename)["data"]["name"], "Wolves");

    own.reset();
    std::string bytes = file.readText();
    // Some of these names belong to deleted records, where the damage harms nobody.
    for (std::size_t at = 0; (at = bytes.find("Wolves", at)) != bytes.npos; ++at)
        bytes[at] ^= 1;
    file.write(bytes);
    restart();
    const Value back = connect(), notice = back["data"]["popups"][0];
    EXPECT_EQ(club(back)["teamId"], first["teamId"]);
    EXPECT_NE(notice["message"].text().find(folder.path().string()), std::string::npos) << writeJson(notice);

    own.reset();
    folder.file("clubs.db.copy").remove();
    // The same damage again, now without a copy. The start has to refuse, name the file and leave
    // its bytes alone.
    file.write(bytes);
    restart();
    const Value lost = connect()["error"];
    EXPECT_EQ(lost["message"], "storage.damaged");
    EXPECT_EQ(lost["params"]["file"], Value(file.path().string()));
    EXPECT_EQ(file.readText(), bytes);
}

// Damages the file under a running server. The session was begun with records that are then given
// up, so the game must connect again to get its club as it is now.
TEST_F(LastingClubTest, AGameLoadsItsClubAgainAfterALoss)
{
    const auto session = "&sid=" + std::string(connect()["data"]["sid"].text());
    own->store().makeCopy();
    ask("/teams/edit", "method=POST&name=Wolves&country=us" + session);
    // So much that the server has to read the club from the disk again.
    for (int more = 0; more < 1000; ++more)
        own->store().save("times", more, std::string(4000, 'x'));
    std::string bytes = file.readText();
    // Opened for reading and writing, the file is changed in place and stays the one that the
    // server has open.
    std::fstream disk(file.path(), std::ios::in | std::ios::out | std::ios::binary);
    for (std::size_t at = 0; (at = bytes.find("Wolves", at)) != bytes.npos; ++at)
        disk.seekp(long(at)).put('w');
    disk.close();
    // The copy was made before the renaming, so it has the former name. This call is still
    // answered, and the next one with the session is refused.
    EXPECT_NE(ask("/teams", "method=GET" + session)["data"]["name"], "Wolves");
    ASSERT_FALSE(own->store().damaged().empty());
    EXPECT_EQ(ask("/teams", "method=GET" + session)["error"]["message"], "session_expired");
    const auto next = "method=GET&sid=" + std::string(connect()["data"]["sid"].text());
    EXPECT_TRUE(ask("/teams", next)["data"].isRecord());

    // Whoever runs the server puts other clubs in their place.
    const File others = folder.file("others.db");
    Store(others.path()).save("count", "actions", 1);
    // The journal and the count belong to the former clubs and must not be joined with the file
    // put in their place.
    for (const char* part : { "clubs.db-wal", "clubs.db.count" })
        folder.file(part).remove();
    std::filesystem::rename(others.path(), file.path());
    // This call meets the exchanged file, and the one after it must find the session ended.
    ask("/teams", next);
    EXPECT_EQ(ask("/teams", next)["error"]["message"], "session_expired");
}

// The manager's schedule, his season and the clubs in his chat stay. What nobody can open any more is removed with the
// hourly copies.
TEST_F(LastingClubTest, ForgetsWhatNobodyCanReach)
{
    own->world = played("city");
    const auto session = "&sid=" + std::string(connect()["data"]["sid"].text());
    const auto get = [&](const std::string& path) { return ask(path, "method=GET" + session)["data"]; };
    // Starts a match against the club 8 and returns its id as text, ready for a path or a message.
    const auto play = [&] {
        const Value match = ask("/matches", "method=POST&teamId=8" + session)["data"];
        return match["matchId"].toText();
    };
    ask("/guilds", "method=PUT&name=Wolves" + session);
    const auto told = play(), forgotten = play();
    pass(1h);
    get("/matches");
    // The message in the chat is what keeps this match within reach. The other one of that day is
    // mentioned nowhere.
    const Value written = ask("/chats", "method=POST&type=match&message={\"matchId\":" + told + "}" + session);
    ASSERT_FALSE(written.has("error")) << writeJson(written);
    std::string latest;
    // 32 days with three matches each make 96 new ones, so there is plenty to forget. The limits
    // below are wide, as the exact numbers depend on the other clubs, too.
    for (int day = 0; day < 32; ++day) {
        for (int match = 0; match < 3; ++match)
            latest = play();
        pass(24h);
        loop.advance(1s);
        get("/teams");
    }
    auto& store = own->store();
    EXPECT_TRUE(store.load("match", told).isRecord());
    EXPECT_FALSE(store.load("match", forgotten).isRecord());
    const Value schedule = get("/matches")["matches"];
    EXPECT_GE(schedule.size(), 60);
    EXPECT_LT(store.list("match").size(), 400);
    EXPECT_LT(store.list("league").size(), 3);
    // A contest without a match would be a remainder that the removal has overlooked.
    EXPECT_LE(store.list("contest").size(), store.list("match").size());
    EXPECT_TRUE(ask("/matches/replay", "method=GET&matchId=" + latest + session)["data"]["phases"].isList());
    const Value league = get("/league");
    EXPECT_EQ(league["teams"].size(), 14) << writeJson(league);
}

// With the update matches are shorter, and players stand elsewhere in the standard plays.
TEST_F(LastingClubTest, AReplayLooksTheSameAfterAnUpdateOfTheRules)
{
    const auto session = [this] { return "&sid=" + std::string(connect()["data"]["sid"].text()); };
    const Value match = ask("/matches", "method=POST&teamId=8" + session())["data"];
    pass(1h);
    const auto replay
        = [&] { return ask("/matches/replay", "method=GET&matchId=" + match["matchId"].toText() + session())["data"]; };
    const Value before = replay();
    // Makes sure that there is something to compare, as two empty replays would be equal as well.
    ASSERT_GT(before["phases"].size(), 30);

    const Folder update = folder.folder("update");
    fs::create_directories(update.path());
    // The rules are changed in a copy of the configuration, so the files that other tests use stay
    // as they are.
    fs::copy(Folder(FILES).folder("config").path(), update.folder("config").path());
    const File tables = update.folder("config").file("data.amf");
    Value rules = readAmf(tables.read());
    rules.at("data").set("matchTime", rules["data"]["matchTime"].number() / 2);
    for (const auto* type : { "A1", "A2", "A3", "D1", "D2", "D3" })
        for (int slot = 0; slot < 11; ++slot) {
            Value& place = rules.at("usRealStrategies").at(type).at(slot).at("y0");
            place = place.number() + 2;
        }
    tables.write(writeAmf(rules));
    restart(update);
    // The rules in force now would give another match, so equal phases show that the replay keeps
    // to those it was played by.
    EXPECT_EQ(replay()["phases"], before["phases"]);
}

// The server ends before its answer to the purchase arrives, and perhaps once more before the game repeats the call.
TEST_F(LastingClubTest, APurchaseThatIsRepeatedAfterARestartCountsOnce)
{
    for (const int restarts : { 1, 2 }) {
        auto sid = std::string(connect()["data"]["sid"].text());
        // Takes the session by reference, so that after a restart the same call, with the same
        // qid, goes out under the session of that moment.
        const auto buy = [&] { return ask("/teams/heals", "method=POST&heals=10&qid=7&sid=" + sid)["data"]; };
        const Value first = buy();
        ASSERT_TRUE(first["premium"].isNumber());
        for (int time = 0; time < restarts; ++time) {
            restart();
            // Sends the former session along, which lets the server recognize the repeated call.
            // The connection further below doesn't, so there the same qid is a new purchase.
            const Value back = ask("/connect", "method=POST&deviceId=mine&sid=" + sid);
            sid = std::string(back["data"]["sid"].text());
        }
        // The whole answer must be the same, including the premium that is left, so nothing was
        // paid twice.
        EXPECT_EQ(buy(), first);
        restart();
        // Another session counts its calls anew.
        sid = std::string(connect()["data"]["sid"].text());
        EXPECT_LT(buy()["premium"].number(), first["premium"].number());
    }
}

// The damage shows when the call has done its work.
TEST_F(LastingClubTest, ACallThatMeetsDamageIsMadeOnceMore)
{
    const Value member = connect()["data"];
    // The helper expects a whole reply, so the data is wrapped again.
    const double heals = club({ { "data", member } })["heals"].number();
    own->store().makeCopy();
    // Adds a record whose mark doesn't belong to its text, behind the back of the running server.
    // The copy made just before doesn't have it.
    Database(file.path(), Database::Look)
        .run("INSERT INTO records VALUES ('messages', ?, '{}', '1')", { member["memberId"].text() });
    const Value bought = ask("/teams/heals", "method=POST&heals=10&qid=7&sid=" + std::string(member["sid"].text()));
    // Exactly 10 more: the heals of the first attempt must not stay when the call is made again.
    EXPECT_EQ(bought["data"]["heals"], Value(heals + 10)) << writeJson(bought);
}

// A game keeps its configuration until the server has a newer one, so the version must rise even if the clock goes
// back.
TEST_F(LastingClubTest, EachStartHasANewerConfiguration)
{
    constexpr Millis YEAR = 24h * 365;
    double former = 0;
    // The date rises, falls back, falls further and then stays the same, and even then the version
    // has to rise.
    for (const Millis date : { 0 * YEAR, 4 * YEAR, 0 * YEAR, -6 * YEAR, -6 * YEAR }) {
        clock.moveTo(date);
        restart();
        std::string text;
        transfers.start({ own->address() + "/config/versions_light.json" },
            [&](TransferReply reply) { text.assign(reply.body.begin(), reply.body.end()); }, {});
        loop.runUntilIdle();
        // A version that can't be found reads as 0, which fails the check below.
        const double version = readJson(text)["config"]["config.json"].number(0);
        EXPECT_GT(version, former);
        former = version;
    }
}

// Once the clock is right again, the clubs are what they would have been. If the clock was ahead, they go on from the
// latest date that they have seen.
TEST_F(LastingClubTest, OutlivesAWrongClock)
{
    constexpr Millis HOUR = 1h, YEAR = 24h * 365;
    constexpr int DAYS = 5;
    const struct {
        const char* name;
        // Days that aren't listed have no error, since the rest of the array is set to zero.
        Millis errors[DAYS]; // of the device's clock, day by day
        Millis ahead {};
    } cases[] {
        { "right", {} },
        { "an hour behind", { {}, -HOUR, -HOUR } },
        { "an hour to and fro", { {}, -HOUR, HOUR, -HOUR, HOUR } },
        { "years behind for a day", { {}, {}, {}, -6 * YEAR } },
        { "years behind for days", { {}, -6 * YEAR, -6 * YEAR, -6 * YEAR } },
        { "years behind at times", { {}, -6 * YEAR, {}, -6 * YEAR } },
        { "at the same date each day", { {}, -6 * YEAR, -6 * YEAR - 24h, -6 * YEAR - 48h } },
        { "years ahead", { {}, 4 * YEAR }, 4 * YEAR },
        { "years ahead at times", { {}, 4 * YEAR, {}, 4 * YEAR }, 4 * YEAR },
        { "years ahead, then behind", { {}, 4 * YEAR, -6 * YEAR }, 4 * YEAR },
    };
    Value unharmed;
    for (const auto& [name, errors, ahead] : cases) {
        own.reset();
        folder.remove();
        clock.moveTo(0h);
        restart();
        const double start = own->now();
        const auto clubOn = [&](int day, Millis error) {
            // First the elapsed time, then the error, because setClock keeps the elapsed time that
            // it finds.
            clock.moveTo(day * 24h);
            setClock(error);
            if (day % 2) // on the other days the clock changes while the server runs
                restart();
            Value record = own->store().load("club", club(connect())["teamId"].toText());
            record.remove("memberId"); // a random id
            return record;
        };
        for (int day = 0; day < DAYS; ++day)
            clubOn(day, errors[day]);
        const Value found = clubOn(DAYS, 0h);
        const Millis passed(own->now() - start);
        // Without a lead exactly 5 days have passed. With a lead of 4 years it is about 1465 days,
        // and up to 2 days more or less are allowed.
        EXPECT_NEAR(passed / 24h, (DAYS * 24h + ahead) / 24h, ahead > 0h ? 2 : 0) << name;
        // The first case has no errors and gives the measure for the others, so it has to stay
        // first.
        if (unharmed.isUndefined())
            unharmed = found;
        EXPECT_EQ(found == unharmed, ahead == 0h) << name;
        clubOn(DAYS + 1, 0h);
        // Whatever happened before, the next day is exactly 24 hours long, even if the game is
        // years ahead of the clock.
        EXPECT_EQ(own->now() - start, (passed + 24h).count()) << name;
    }
}

// Computers correct their clocks by seconds again and again, also during a match.
TEST_F(LastingClubTest, GoesOnEvenlyWhenTheClockIsSetBack)
{
    double now = own->now();
    Millis error { 0 };
    for (const Millis change : { 3s, 40s, 90s, 3600s }) {
        // The errors add up: the clock is behind by 3 s, then 43 s, 133 s and 3733 s.
        setClock(error -= change);
        for (int second = 0; second < 200; ++second) {
            pass(1s);
            now += 1000;
            // The time of the game must go on by exactly 1000 ms each second, neither standing
            // still nor jumping back with the clock.
            EXPECT_EQ(own->now(), now) << change.count() << " " << second;
        }
        // Two hours are more than the largest change, so by then the clock has passed the time
        // that the game had reached, and after the restart both are equal again.
        pass(2h);
        restart();
        now = own->now();
        EXPECT_EQ(now, clock.now()) << "the game follows the clock again";
    }
}

// The manager's own season waits for him, with the clubs that he has met in it.
TEST_F(LastingClubTest, WhoComesBackLateFindsThatHisRivalsHaveRisen)
{
    for (const int late : { 2, 4, 20 }) {
        // Each round uses a device of its own, and so a manager who hasn't been seen before.
        const auto device = "method=POST&deviceId=" + std::to_string(late);
        const auto session = [&] { return "&sid=" + std::string(ask("/connect", device)["data"]["sid"].text()); };
        // The teams and the level are noted before the absence, as they are the measure at the
        // end.
        const Value league = ask("/league", "method=GET" + session())["data"];
        for (int day = 0; day < 13 + late; ++day) {
            pass(24h);
            // Another device connects each day, so the days are played while the first manager
            // stays away.
            club(connect()); // other managers go on
            loop.advance(1s);
        }
        const auto back = session();
        int risen = 0;
        // Counts the teams of the old league that are now above its level. At least 8 must have
        // risen, however long the absence was.
        for (const Value& row : league["teams"].items())
            risen
                += ask("/teams", "method=GET&teamId=" + row["team"]["teamId"].toText() + back)["data"]["level"].number()
                > league["level"].number();
        EXPECT_GE(risen, 8) << late;
    }
}
