#include "server/store/Store.h"

#include "runtime/DataError.h"
#include "runtime/File.h"
#include "runtime/Json.h"

#include <algorithm>
#include <charconv>
#include <ctime>
#include <sys/stat.h>
#include <unistd.h>

namespace server {

namespace fs = std::filesystem;

constexpr auto MEMORY = ":memory:", JOURNAL = "-wal", COPY = ".copy", COUNT = ".count", UNFINISHED = ".copy-";
// Version of the tables. Which records and fields they have is listed in a record, see Kind::contents().
constexpr int FORMAT = 2;
constexpr char BEHIND_ALL = '\xff'; // never appears in UTF-8, and sorts after all text
constexpr auto BETWEEN_LOOKS = std::chrono::seconds(5); // time between two checks of damaged files

// Returns the checksum of a record (FNV-1a). No byte has the value 256, which ends each part.
static std::uint64_t markOf(std::string_view kind, std::string_view id, std::string_view record)
{
    constexpr std::uint64_t PRIME = 1099511628211u;
    std::uint64_t mark = 14695981039346656037u;
    for (const auto part : { kind, id, record }) {
        for (const unsigned char byte : part)
            mark = (mark ^ byte) * PRIME;
        mark = (mark ^ 256) * PRIME;
    }
    return mark;
}

static std::uint64_t numberIn(std::string_view text)
{
    std::uint64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// A file that the disk can't tell about now isn't missing.
static bool hasContent(const fs::path& file)
{
    std::error_code failure;
    const auto size = fs::file_size(file, failure);
    return failure ? failure != std::errc::no_such_file_or_directory : size > 0;
}

[[noreturn]] static void refuseNewer(const fs::path& file)
{
    throw StorageError(StorageError::Newer,
        file.string() + " was written by a newer version. It is left as it is: start that version.");
}

// Returns the number of changes saved in a file: 0 when it has no records, below 0 when it is damaged. Doesn't change
// the file.
static double progressOf(const fs::path& file)
{
    constexpr double DAMAGED = -1;
    // Opening an empty file would delete its journal, which may still have the records.
    if (!hasContent(file))
        return hasContent(fs::path(file) += JOURNAL) ? DAMAGED : 0;
    try {
        Database database(file, Database::Look);
        if (numberIn(database.readOne("PRAGMA user_version")) > FORMAT)
            refuseNewer(file);
        database.run("BEGIN");
        // A program that was killed at its first start has created at most one table.
        const auto tables = numberIn(database.readOne("SELECT count(*) FROM sqlite_master"));
        if (tables < 2)
            return numberIn(database.readOne("PRAGMA page_count")) <= tables + 1 ? 0 : DAMAGED;
        std::uint64_t sum = 0, known = 0, changes = 0;
        std::string contents = "[]";
        database.run("SELECT * FROM records", {}, [&](Database::Row row) {
            sum += markOf(row[0], row[1], row[2]);
            changes = 1;
            if (row[0] == Kind::CONTENTS)
                contents = row[2];
        });
        // Older servers didn't count the changes.
        database.run("SELECT * FROM total", {}, [&](Database::Row row) {
            known = numberIn(row[0]);
            changes = std::max(changes, row.size() > 1 ? numberIn(row[1]) : 0);
        });
        if (sum != known || database.readOne("PRAGMA quick_check(1)") != "ok")
            return DAMAGED;
        for (const Value names = readJson(contents); const Value& name : names.items())
            if (!Kind::contents().contains(name.text()))
                refuseNewer(file);
        return double(changes);
    } catch (const StorageError& error) {
        if (error.kind == StorageError::Damaged)
            return DAMAGED;
        throw;
    }
}

// Returns the id that a sound file shares with all its copies, but with no other clubs; empty if an older server has
// written the file.
static std::string originOf(const fs::path& file)
{
    Database database(file, Database::Look);
    const bool hasOrigin = database.readOne("SELECT count(*) FROM sqlite_master WHERE name = 'origin'") == "1";
    return hasOrigin ? database.readOne("SELECT id FROM origin") : "";
}

// SQLite reuses the space of removed records. When most of the file is free, it is made smaller.
static void compact(Database& database)
{
    if (2 * numberIn(database.readOne("PRAGMA freelist_count")) <= numberIn(database.readOne("PRAGMA page_count")))
        return;
    try {
        database.run("VACUUM");
        database.run("PRAGMA wal_checkpoint(TRUNCATE)");
    } catch (const StorageError&) {
        // The disk may lack the space for a second file. The next start tries again.
    }
}

// The file was chosen because its records match the checksum over all of them. So where a record's own checksum
// differs, only that one is damaged, and it is stored anew. Older servers stored none.
static void mendMarks(Database& database)
{
    database.run("SELECT kind, id, record, mark FROM records", {}, [&](Database::Row row) {
        if (const auto mark = std::to_string(markOf(row[0], row[1], row[2])); row[3] != mark)
            database.run("UPDATE records SET mark = ? WHERE kind = ? AND id = ?", { mark, row[0], row[1] });
    });
}

// Creates the tables, and adds the columns that older files lack.
static void prepare(Database& database)
{
    database.run("PRAGMA journal_mode = WAL");
    database.run("PRAGMA synchronous = FULL");
    database.run("BEGIN IMMEDIATE");
    database.run("CREATE TABLE IF NOT EXISTS records (kind TEXT, id TEXT, record TEXT, mark TEXT, PRIMARY KEY (kind, "
                 "id)) WITHOUT ROWID");
    database.run("CREATE TABLE IF NOT EXISTS total (sum TEXT, changes TEXT)");
    database.run("CREATE TABLE IF NOT EXISTS origin AS SELECT hex(randomblob(8)) AS id");
    constexpr auto HAS = "SELECT count(*) FROM pragma_table_info(?) WHERE name = ?";
    if (database.readOne(HAS, { "records", "mark" }) == "0")
        database.run("ALTER TABLE records ADD COLUMN mark TEXT");
    if (database.readOne(HAS, { "total", "changes" }) == "0")
        database.run("ALTER TABLE total ADD COLUMN changes TEXT");
    mendMarks(database);
    database.run("INSERT INTO total SELECT '0', '0' WHERE NOT EXISTS (SELECT * FROM total)");
    static const auto setFormat = "PRAGMA user_version = " + std::to_string(FORMAT);
    database.run(setFormat.c_str());
    database.run("COMMIT");
    compact(database);
}

// The file has the codes that give access to the clubs, so only its owner may open the folder. Folders that are shared
// or belong to another user are left alone.
static void protectFolderOf(const fs::path& file)
{
    const auto folder = fs::absolute(file).parent_path();
    struct stat found {};
    if (!stat(folder.c_str(), &found) && found.st_uid == geteuid() && !(found.st_mode & S_ISVTX))
        chmod(folder.c_str(), found.st_mode & S_IRWXU);
}

Store::Store(fs::path file, Notify notify)
    : _file(std::move(file))
    , _notify(std::move(notify))
{
    try {
        open();
    } catch (const StorageError& error) {
        // The next call opens the file again. chooseFile() has already told about a damaged one.
        if (error.kind != StorageError::Damaged)
            this->notify("Nobody can play. " + std::string(error.what()));
    }
}

bool Store::isInMemory() const { return _file == MEMORY; }

fs::path Store::beside(std::string_view ending) const { return fs::path(_file) += ending; }

void Store::notify(const std::string& news)
{
    if (_notify && std::exchange(_notified, news) != news)
        _notify(news);
}

void Store::open()
{
    if (_database)
        return;
    try {
        if (!isInMemory())
            chooseFile();
    } catch (const std::system_error& error) {
        throw StorageError(error);
    }
    auto database = std::make_unique<Database>(_file, Database::Work);
    prepare(*database);
    if (!isInMemory()) {
        protectFolderOf(_file);
        _unreached = copy(*database).unreached;
        const auto changes = database->readOne("SELECT changes FROM total");
        const auto confirmed = std::exchange(_confirmed, double(numberIn(changes)));
        const auto origin = std::exchange(_origin, database->readOne("SELECT id FROM origin"));
        _era += confirmed != _confirmed || origin != _origin;
        if (changes == "0")
            notify(_file.string() + " has no clubs. New ones begin.");
        try {
            File(beside(COUNT)).write(changes);
            _count = std::fstream(beside(COUNT), std::ios::in | std::ios::out);
        } catch (const std::system_error&) {
            // The count only helps to notice missing changes.
        }
    }
    _database = std::move(database);
    try {
        const auto& contents = Kind::contents();
        save(Kind::CONTENTS, "", std::vector<Value>(contents.begin(), contents.end()));
    } catch (const StorageError&) {
        // Without the list of contents, an older program couldn't see that the file is newer.
        _database = nullptr;
        throw;
    }
    _isSaved = false;
    _notified.clear(); // what happens from now on is news, even if it is the same again
}

void Store::chooseFile()
{
    const auto now = std::chrono::steady_clock::now();
    if (now < _nextLook)
        throw StorageError(StorageError::Damaged, _file.string() + " is damaged.");
    double counted = 0; // also when the count can't be read: it only helps to notice missing changes
    std::ifstream(beside(COUNT)) >> counted;
    // A folder that had gone may come back as it was then. But a disk that is only mounted now has other clubs.
    const double confirmed = std::max(counted, _confirmed);
    const auto isWhole = [&](double progress) {
        return progress > 0 && (progress >= confirmed || (progress >= counted && originOf(_file) != _origin));
    };
    double own = progressOf(_file), copied = -1;
    // SQLite also takes it for damage when the disk fails to read for a moment. The copy is looked at before the file:
    // a disk that can read the copy by now can also read the file again.
    for (int looks = 0; !isWhole(own) && std::min(own, copied) < 0 && looks < 3; ++looks) {
        copied = progressOf(beside(COPY));
        own = progressOf(_file);
    }
    if (isWhole(own))
        return;
    const double most = std::max(own, copied);
    if (most > 0)
        return recover(copied > own, most < confirmed || !confirmed);
    if (std::min(own, copied) < 0) {
        _nextLook = now + BETWEEN_LOOKS;
        _confirmed = 0; // whoever runs the server may replace all files now
        notify(_file.string()
            + " is damaged, or the disk can't read it now, and no sound copy lies beside it. All is left as it is, and "
              "nobody can play. If that lasts, put a sound file there, or take all of them away for new clubs.");
        throw StorageError(StorageError::Damaged, _file.string() + " is damaged.");
    }
    // Files that were only removed would have been copied.
    if (_confirmed > 0)
        throw StorageError(StorageError::Unreachable,
            _file.string() + " has gone. Bring it back, or start the server again for new clubs.");
}

void Store::recover(bool fromCopy, bool hasLosses)
{
    // As long as the file can't be written to, each call would save it once more.
    if (!fromCopy && _isSaved)
        return;
    const auto next = beside(".restored");
    if (fromCopy)
        File(beside(COPY)).copyTo(File(next)); // first, since the disk may be full
    const auto former = saveDamagedFile(fromCopy);
    _isSaved = true;
    if (hasLosses)
        _damaged = former;
    notify(_file.string() + " was damaged or gone. The clubs go on "
        + (hasLosses ? "from an earlier moment: the latest actions are missing." : "without a loss.")
        + (fs::exists(former) ? " What was there is kept as " + former.string() + "." : ""));
    if (!fromCopy)
        return;
    File(beside(JOURNAL)).remove(); // it belongs to the former database
    fs::rename(next, _file);
}

// Also saves the journal, which may have changes that the file lacks. A file that will be replaced gets a second name
// where the disk can do that, since it may be unreadable. It isn't moved: another program that opens it at that moment
// would begin new clubs.
fs::path Store::saveDamagedFile(bool isReplaced) const
{
    auto time = std::time(nullptr);
    const auto name = [&] { return beside(".damaged-" + std::to_string(time)); };
    while (fs::exists(name()))
        ++time;
    const auto save = [&](const fs::path& part, const fs::path& saved) {
        std::error_code failed;
        if (isReplaced)
            fs::create_hard_link(part, saved, failed);
        if (!isReplaced || failed)
            File(part).copyTo(File(saved));
    };
    if (fs::exists(_file))
        save(_file, name());
    if (hasContent(beside(JOURNAL)))
        save(beside(JOURNAL), name() += JOURNAL);
    return name();
}

// Removes copies left by programs that were killed while copying.
void Store::removeUnfinishedCopies() const
{
    std::error_code ignored;
    for (const auto& each : fs::directory_iterator(fs::absolute(_file).parent_path(), ignored))
        if (each.path().filename().native().starts_with(beside(UNFINISHED).filename().native())
            && each.last_write_time(ignored) < fs::file_time_type::clock::now() - std::chrono::hours(1))
            fs::remove(each, ignored);
}

Store::Copied Store::copy(Database& database) const
{
    const auto next = beside(UNFINISHED + std::to_string(getpid()) + "-" + std::to_string(std::uintptr_t(this)));
    double progress = 0;
    std::vector<Unreached> unreached;
    try {
        removeUnfinishedCopies();
        File(next).write("");
        database.run("VACUUM INTO ?", { next.native() });
        progress = progressOf(next);
        if (progress > 0) {
            unreached = findUnreached(next);
            fs::rename(next, beside(COPY));
        }
    } catch (const StorageError& error) {
        progress = error.kind == StorageError::Damaged ? -1 : 0;
    } catch (const std::system_error&) {
        // The disk is full or missing.
    }
    std::error_code ignored;
    fs::remove(next, ignored);
    return { progress >= 0, std::move(unreached) };
}

void Store::finishCopy(Copied copied)
{
    _unreached = std::move(copied.unreached);
    if (!copied.isSound)
        _database = nullptr;
}

void Store::collectCopy(bool wait)
{
    if (_copying.valid() && (wait || _copying.wait_for(std::chrono::seconds(0)) == std::future_status::ready))
        finishCopy(_copying.get());
}

void Store::makeCopy()
{
    collectCopy(true);
    if (_database && !isInMemory())
        finishCopy(copy(*_database));
}

void Store::copyInBackground(const std::function<void()>& done)
{
    closeIfTorn();
    collectCopy(true);
    if (!_database || isInMemory() || !hasContent(_file))
        return done();
    const auto work = [this, done] {
        Copied copied { true };
        try {
            Database database(_file, Database::Look);
            copied = copy(database);
        } catch (const std::exception&) {
            // The next call meets the same error.
        }
        done();
        return copied;
    };
    try {
        _copying = std::async(std::launch::async, work);
    } catch (const std::system_error&) {
        // No thread could be started. The next hourly copy may succeed.
        done();
    }
}

bool Store::removeUnreached()
{
    constexpr std::size_t AT_ONCE = 100;
    collectCopy(false);
    if (_unreached.empty())
        return _copying.valid();
    try {
        const auto count = atomically([&] {
            // Opening the database may have found these records anew.
            const auto count = std::min(_unreached.size(), AT_ONCE);
            // A record that was saved since that copy may be needed again.
            for (const auto& [kind, id, mark] : std::span(_unreached).last(count))
                if (_database->readOne("SELECT mark FROM records WHERE kind = ? AND id = ?", { kind, id }) == mark)
                    remove(kind, id);
            return count;
        });
        _unreached.resize(_unreached.size() - count);
    } catch (const StorageError&) {
        // The next copy finds these records again.
        _unreached.clear();
    }
    return !_unreached.empty() || _copying.valid();
}

void Store::closeIfTorn()
{
    if (!_database || !_database->isTorn())
        return;
    makeCopy();
    _database = nullptr;
}

void Store::begin()
{
    closeIfTorn();
    open();
    _database->run("BEGIN IMMEDIATE");
    _isChanging = true;
    _change = 0;
}

void Store::commit()
{
    std::uint64_t changes = 0;
    if (_change) {
        std::uint64_t sum = 0;
        _database->run("SELECT sum, changes FROM total", {}, [&](Database::Row row) {
            sum = numberIn(row[0]) + _change;
            changes = numberIn(row[1]) + 1;
        });
        _database->run("UPDATE total SET sum = ?, changes = ?", { std::to_string(sum), std::to_string(changes) });
    }
    _database->run("COMMIT");
    _isChanging = false;
    if (!changes)
        return;
    _confirmed = double(changes);
    if (_count)
        _count.seekp(0) << changes << std::flush;
}

void Store::rollBack() noexcept
{
    if (std::exchange(_isChanging, false))
        _database->rollBack();
}

// A second try uses another file, or the same one if it turns out to be sound.
bool Store::isWorthAnotherTry(const StorageError& error)
{
    if (error.kind == StorageError::Damaged)
        return !isInMemory() && std::exchange(_database, nullptr);
    if (!_notified.ends_with(error.what())) // as the start may have told
        notify("A call has failed. " + std::string(error.what()));
    return false;
}

Value Store::readAll(std::string_view kind, const char* query, Database::Texts values)
{
    if (!_isChanging)
        closeIfTorn();
    open();
    auto records = Value::list();
    try {
        _database->run(query, values, [&](Database::Row row) {
            if (numberIn(row[2]) != markOf(kind, row[0], row[1]))
                throw DataError("It is not what was written.");
            records.push(readJson(row[1]));
        });
    } catch (const DataError& error) {
        throw StorageError(StorageError::Damaged, error.what());
    }
    return records;
}

Value Store::load(std::string_view kind, const Id& id)
{
    return readAll(kind, "SELECT id, record, mark FROM records WHERE kind = ? AND id = ?", { kind, id })[0];
}

Value Store::list(std::string_view kind, std::string_view beginning)
{
    return readAll(kind, "SELECT id, record, mark FROM records WHERE kind = ? AND id >= ? AND id < ?",
        { kind, beginning, std::string(beginning) + BEHIND_ALL });
}

// Saving an equal record writes nothing.
bool Store::replace(std::string_view kind, std::string_view id, std::string_view record)
{
    bool isThere = false;
    std::uint64_t former = 0;
    _database->run("SELECT record, mark FROM records WHERE kind = ? AND id = ?", { kind, id }, [&](Database::Row row) {
        isThere = row[0] == record;
        former = numberIn(row[1]);
    });
    if (isThere)
        return false;
    _change -= former;
    if (record.empty()) {
        _database->run("DELETE FROM records WHERE kind = ? AND id = ?", { kind, id });
        return true;
    }
    const auto mark = markOf(Kind::named(kind).name, id, record);
    _change += mark;
    _database->run("INSERT OR REPLACE INTO records (kind, id, record, mark) VALUES (?, ?, ?, ?)",
        { kind, id, record, std::to_string(mark) });
    return true;
}

void Store::save(std::string_view kind, const Id& id, const Value& record)
{
    atomically([&] { return replace(kind, id, writeJson(record)); });
}

std::string Store::saveOnce(std::string_view kind, std::string_view beginning, const Value& record)
{
    const auto text = writeJson(record);
    return atomically([&] {
        auto mark = markOf(kind, {}, text);
        std::string id, former;
        // Somebody can make a record on purpose that has the same mark as another one. Each keeps its own id.
        do {
            id = std::string(beginning) + std::to_string(mark++);
            former = _database->readOne("SELECT record FROM records WHERE kind = ? AND id = ?", { kind, id });
        } while (!former.empty() && former != text);
        if (former.empty())
            replace(kind, id, text);
        return id;
    });
}

void Store::remove(std::string_view kind, const Id& id)
{
    atomically([&] { return replace(kind, id, {}); });
}

}
