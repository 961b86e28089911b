#include "server/store/Database.h"

#include "runtime/File.h"

#include <cerrno>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace server {

namespace fs = std::filesystem;

constexpr std::string_view MEMORY = ":memory:";
constexpr auto TAKEN = "another program uses it, or the disk can't lock files";
// Milliseconds to wait while another program has the file, such as a server that is ending. Each call waits as long.
constexpr int PATIENCE = 1000;
// Milliseconds to wait while this program writes to the file through another connection.
constexpr int OWN_PATIENCE = 5000;

Database::Database(fs::path file, Use use)
    : _file(std::move(file))
{
    const bool isFile = _file != MEMORY;
    try {
        if (isFile && !fs::exists(_file))
            File(_file).write("");
    } catch (const std::system_error& error) {
        throw StorageError(error);
    }
    try {
        // By default SQLite shares the file with other programs through a second one, which it maps into memory. The
        // system would end the program when the disk can't read that one, or has no room for a change of it, as happens
        // with Btrfs.
        if (sqlite3_open_v2(_file.c_str(), &_connection, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, "unix-excl")
            != SQLITE_OK)
            fail();
    } catch (const StorageError&) {
        sqlite3_close(_connection);
        throw;
    }
    // Whoever works with a file has looked at it before, so no other program has it.
    sqlite3_busy_timeout(_connection, use == Look ? PATIENCE : OWN_PATIENCE);
    if (use == Look)
        keepJournal();
    if (isFile)
        for (const auto* ending : { "", "-wal" })
            _parts.push_back({ fs::path(_file) += ending });
}

Database::~Database()
{
    for (const auto& [query, statement] : _prepared)
        sqlite3_finalize(statement);
    sqlite3_close(_connection);
}

void Database::rollBack() noexcept
{
    if (!sqlite3_get_autocommit(_connection))
        sqlite3_exec(_connection, "ROLLBACK", nullptr, nullptr, nullptr);
}

// Without this, closing the connection would merge the journal into the file.
void Database::keepJournal() const { sqlite3_db_config(_connection, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr); }

bool Database::isTorn()
{
    bool isTorn = false;
    for (auto& part : _parts) {
        struct stat found {};
        const bool isThere = !stat(part.path.c_str(), &found);
        const auto size = isThere ? std::uintmax_t(found.st_size) : 0;
        isTorn |= part.identity && (found.st_ino != part.identity || size < part.size);
        part = { part.path, found.st_ino, size };
    }
    if (isTorn)
        keepJournal();
    return isTorn;
}

// Our queries are valid, so a file that can't answer them is damaged.
void Database::fail() const
{
    const int code = sqlite3_errcode(_connection), exact = sqlite3_extended_errcode(_connection);
    // The file is cut, or the disk can't read its start. SQLite reports other unreadable parts as SQLITE_CORRUPT.
    const bool isUnreadable = exact == SQLITE_IOERR_SHORT_READ || exact == SQLITE_IOERR_CORRUPTFS;
    const bool isDamaged = code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR || isUnreadable;
    if (isDamaged)
        keepJournal();
    // For want of room SQLite also fails to make the files beside the database, with other codes.
    const bool isFile = (code == SQLITE_IOERR && !isUnreadable) || code == SQLITE_CANTOPEN;
    const bool isFull = code == SQLITE_FULL || (isFile && sqlite3_system_errno(_connection) == ENOSPC);
    throw StorageError(isFull ? StorageError::DiskFull
            : isDamaged       ? StorageError::Damaged
                              : StorageError::Unreachable,
        _file.string() + ": " + (code == SQLITE_BUSY ? TAKEN : sqlite3_errmsg(_connection)));
}

sqlite3_stmt* Database::prepare(const char* query, Texts values)
{
    auto& statement = _prepared[query];
    if (!statement && sqlite3_prepare_v2(_connection, query, -1, &statement, nullptr) != SQLITE_OK)
        fail();
    int position = 0;
    for (const auto value : values) // a null pointer would be bound as NULL, which equals nothing
        if (sqlite3_bind_text(
                statement, ++position, value.empty() ? "" : value.data(), int(value.size()), SQLITE_TRANSIENT)
            != SQLITE_OK)
            fail();
    return statement;
}

void Database::run(const char* query, Texts values, const std::function<void(Row)>& row)
{
    struct Running {
        ~Running() { sqlite3_reset(statement); }
        sqlite3_stmt* const statement;
    } running { prepare(query, values) };
    std::vector<std::string_view> columns(std::size_t(sqlite3_column_count(running.statement)));
    int step = sqlite3_step(running.statement);
    for (; step == SQLITE_ROW; step = sqlite3_step(running.statement)) {
        for (int column = 0; auto& text : columns) {
            const auto* found = reinterpret_cast<const char*>(sqlite3_column_text(running.statement, column));
            text = { found ? found : "", std::size_t(sqlite3_column_bytes(running.statement, column++)) };
        }
        if (row)
            row(columns);
    }
    if (step != SQLITE_DONE)
        fail();
}

std::string Database::readOne(const char* query, Texts values)
{
    std::string text;
    run(query, values, [&](Row row) { text = row.front(); });
    return text;
}

}
