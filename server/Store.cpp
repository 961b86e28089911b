/*
 * Keeps JSON records by kind and id in a SQLite file, and notices when they are no longer what was
 * written. Reads and changes pass through open(), which on first use checks the file and then
 * either renews the copy beside it or goes on from that copy. Changes run between begin() and
 * commit(): replace() gathers in _change how the sum over all records moves, and commit() writes
 * the new sum in the same transaction.
 */
#include "server/Store.h"

#include "runtime/DataError.h"
#include "runtime/File.h"
#include "runtime/Json.h"

#include <ctime>
#include <sqlite3.h>
#include <unistd.h>

namespace server {

namespace fs = std::filesystem;

constexpr auto MEMORY = ":memory:";
// While another program writes to the same file.
constexpr int PATIENCE = 5000;

// The sum over all records stands in the file, too: it tells whether they still are what was written.
static std::uint64_t markOf(std::string_view kind, std::string_view id, std::string_view record)
{
    constexpr std::uint64_t PRIME = 1099511628211u;
    std::uint64_t mark = 14695981039346656037u;
    for (const auto part : { kind, id, record }) {
        for (const unsigned char byte : part)
            mark = (mark ^ byte) * PRIME;
        // No byte is 256, so this marks the end of a part. Without it, "a" and "bc" would give the
        // same mark as "ab" and "c".
        mark = (mark ^ 256) * PRIME;
    }
    return mark;
}

// The view points into SQLite's memory and ends with the next step or reset of the statement, so
// it has to be used up or copied within the row's function.
static std::string_view textAt(sqlite3_stmt* row, int column)
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
    return { text ? text : "", std::size_t(sqlite3_column_bytes(row, column)) };
}

Store::Store(fs::path file)
    : _file(std::move(file))
{
    try {
        open();
    } catch (const StorageError&) {
        // Each call tries again, and tells of it.
    }
}

Store::~Store() { disconnect(); }

bool Store::isInMemory() const { return _file == MEMORY; }

fs::path Store::beside(std::string_view ending) const { return fs::path(_file) += ending; }

void Store::open()
{
    if (_database)
        return;
    connect(_file);
    // The copy is renewed only from a file just found sound. Otherwise damage would overwrite what
    // restore() needs.
    if (!isSound())
        restore();
    else
        makeCopy();
}

void Store::connect(const fs::path& file)
{
    try {
        // To SQLite an empty file is a new database. Making it here lets the system's error code
        // tell a full disk from other failures.
        if (!isInMemory() && !fs::exists(file))
            File(file).write("");
    } catch (const std::system_error& error) {
        const bool isFull = error.code() == std::errc::no_space_on_device;
        throw StorageError(isFull ? StorageError::DiskFull : StorageError::Unreachable, error.what());
    }
    if (sqlite3_open(file.c_str(), &_database) != SQLITE_OK) {
        // The message belongs to the connection, which exists even when opening fails, so it is
        // copied before disconnect() closes it.
        const std::string reason = sqlite3_errmsg(_database);
        disconnect();
        throw StorageError(StorageError::Unreachable, reason);
    }
    sqlite3_busy_timeout(_database, PATIENCE);
}

void Store::disconnect()
{
    // SQLite refuses to close a connection that still has statements.
    for (const auto& [query, statement] : _prepared)
        sqlite3_finalize(statement);
    _prepared.clear();
    sqlite3_close(std::exchange(_database, nullptr));
}

// Makes the tables of a new one. It stays connected only when it is sound.
bool Store::isSound()
{
    try {
        run("PRAGMA journal_mode = WAL");
        run("PRAGMA synchronous = FULL");
        run("CREATE TABLE IF NOT EXISTS records (kind TEXT, id TEXT, record TEXT, PRIMARY KEY (kind, id)) WITHOUT "
            "ROWID");
        run("CREATE TABLE IF NOT EXISTS total (sum TEXT)");
        // One transaction, so that no other program can write between adding up the records and
        // reading their sum. begin() calls open() again, which returns at once since _database is
        // set.
        return atomically([this] {
            std::uint64_t sum = 0;
            run("SELECT kind, id, record FROM records", {},
                [&](auto* row) { sum += markOf(textAt(row, 0), textAt(row, 1), textAt(row, 2)); });
            const auto known = readOne("SELECT sum FROM total");
            if (known.empty())
                run("INSERT INTO total VALUES (?)", { std::to_string(sum) });
            return (known.empty() || known == std::to_string(sum)) && readOne("PRAGMA quick_check(1)") == "ok";
        });
    } catch (const StorageError& error) {
        disconnect();
        // Only damage may lead to restore(). A full disk or a locked file says nothing against the
        // records, so that error goes on to the caller.
        if (error.kind == StorageError::Damaged)
            return false;
        throw;
    }
}

void Store::makeCopy()
{
    if (isInMemory())
        return;
    // Another program may be making its own.
    const auto next = beside(".copy-" + std::to_string(getpid()) + "-" + std::to_string(std::uintptr_t(this)));
    try {
        File(next).write("");
        run("VACUUM INTO ?", { next.native() });
        // Renaming replaces the former copy in one step, so a copy that is half written never
        // stands under that name.
        fs::rename(next, beside(".copy"));
    } catch (const std::exception&) {
        std::error_code ignored;
        fs::remove(next, ignored);
    }
}

void Store::restore()
{
    const auto copy = beside(".copy"), next = beside(".restored");
    const auto refuse = [this] { throw StorageError(StorageError::Damaged, _file.string() + " is damaged."); };
    disconnect();
    if (!fs::exists(copy))
        refuse();
    // Works on a duplicate, so that the copy itself stays as it was if anything below fails.
    File(copy).copyTo(File(next));
    connect(next);
    if (!isSound())
        refuse();
    // Closing the last connection moves the journal into the file, which must be complete by
    // itself before it is renamed.
    disconnect();
    const auto former = beside(".damaged-" + std::to_string(std::time(nullptr)));
    // Copied rather than moved, so that there is a file under the usual name until the rename
    // below replaces it.
    File(_file).copyTo(File(former));
    // What was not yet in the file itself belongs to it, and to no other one.
    if (const auto journal = beside("-wal"); fs::exists(journal))
        fs::rename(journal, fs::path(former) += "-wal");
    fs::remove(beside("-shm"));
    fs::rename(next, _file);
    _damaged = former;
    connect(_file);
    if (!isSound())
        refuse();
}

void Store::begin()
{
    open();
    // Takes the write lock at once, so the records and the sum that are read during the change
    // can't be altered by another program before COMMIT.
    run("BEGIN IMMEDIATE");
    _isChanging = true;
    _change = 0;
}

void Store::commit()
{
    if (_change) {
        // Unsigned numbers wrap around, so a decrease works too: replacing a mark of 7 by one of 3
        // makes _change 2^64 - 4, and a sum of 100 becomes 96.
        const auto sum = std::stoull(readOne("SELECT sum FROM total")) + _change;
        run("UPDATE total SET sum = ?", { std::to_string(sum) });
    }
    run("COMMIT");
    // Cleared only after COMMIT has succeeded. If that throws, rollBack() still has something to
    // undo.
    _isChanging = false;
}

void Store::rollBack() noexcept
{
    // Does nothing after a commit. It calls SQLite directly because run() can throw, which would
    // end the program here.
    if (std::exchange(_isChanging, false))
        sqlite3_exec(_database, "ROLLBACK", nullptr, nullptr, nullptr);
}

// Reads the connection's last error, so it has to be called before any other use of the
// connection.
void Store::fail() const
{
    const int code = sqlite3_errcode(_database);
    throw StorageError(code == SQLITE_FULL                    ? StorageError::DiskFull
            : code == SQLITE_CORRUPT || code == SQLITE_NOTADB ? StorageError::Damaged
                                                              : StorageError::Unreachable,
        sqlite3_errmsg(_database));
}

sqlite3_stmt* Store::prepare(const char* query, std::initializer_list<std::string_view> values)
{
    auto& statement = _prepared[query];
    if (!statement && sqlite3_prepare_v2(_database, query, -1, &statement, nullptr) != SQLITE_OK)
        fail();
    int position = 0;
    for (const auto value : values) // no text at all would be NULL, which equals nothing
        if (sqlite3_bind_text(
                statement, ++position, value.empty() ? "" : value.data(), int(value.size()), SQLITE_TRANSIENT)
            != SQLITE_OK)
            fail();
    return statement;
}

template <class F> void Store::run(const char* query, std::initializer_list<std::string_view> values, F row)
{
    // Resets the statement on every way out, also when row throws. prepare() can't bind new values
    // to one that is still running.
    struct Running {
        ~Running() { sqlite3_reset(statement); }
        sqlite3_stmt* const statement;
    } running { prepare(query, values) };
    int step = sqlite3_step(running.statement);
    for (; step == SQLITE_ROW; step = sqlite3_step(running.statement))
        row(running.statement);
    if (step != SQLITE_DONE)
        fail();
}

void Store::run(const char* query, std::initializer_list<std::string_view> values)
{
    run(query, values, [](auto*) { });
}

std::string Store::readOne(const char* query, std::initializer_list<std::string_view> values)
{
    std::string text;
    run(query, values, [&](auto* row) { text = textAt(row, 0); });
    return text;
}

Value Store::readAll(const char* query, std::initializer_list<std::string_view> values)
{
    open();
    auto records = Value::list();
    try {
        run(query, values, [&](auto* row) { records.push(readJson(textAt(row, 0))); });
    } catch (const DataError& error) {
        throw StorageError(StorageError::Damaged, error.what());
    }
    return records;
}

Value Store::load(std::string_view kind, std::string_view id)
{
    // Kind and id are the primary key, so there is one record at most.
    return readAll("SELECT record FROM records WHERE kind = ? AND id = ?", { kind, id })[0];
}

Value Store::list(std::string_view kind, std::string_view beginning)
{
    // The comparison with >= lets SQLite start at the right place in the key, and substr decides.
    // "12" finds "12" and "120" but not "13"; an empty beginning finds the whole kind.
    return readAll("SELECT record FROM records WHERE kind = ?1 AND id >= ?2 AND substr(id, 1, length(?2)) = ?2",
        { kind, beginning });
}

// What is there already costs no write.
void Store::replace(std::string_view kind, std::string_view id, std::string_view record)
{
    const auto former = readOne("SELECT record FROM records WHERE kind = ? AND id = ?", { kind, id });
    if (former == record)
        return;
    // The former mark is taken out of the sum and the new one put in, so the other records needn't
    // be read.
    if (!former.empty())
        _change -= markOf(kind, id, former);
    // An empty text stands for no record, which is how remove() deletes.
    if (record.empty())
        return run("DELETE FROM records WHERE kind = ? AND id = ?", { kind, id });
    _change += markOf(kind, id, record);
    run("INSERT OR REPLACE INTO records VALUES (?, ?, ?)", { kind, id, record });
}

void Store::save(std::string_view kind, std::string_view id, const Value& record)
{
    atomically([&] {
        replace(kind, id, writeJson(record));
        return true;
    });
}

void Store::remove(std::string_view kind, std::string_view id)
{
    atomically([&] {
        replace(kind, id, {});
        return true;
    });
}

}
