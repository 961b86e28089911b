#pragma once

#include "server/Forward.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// Thrown when records can't be read or saved at the moment. The existing ones are left untouched.
class StorageError : public std::runtime_error {
public:
    // Newer: written by a newer version of this program.
    enum Kind { Unreachable, DiskFull, Damaged, Newer };

    StorageError(Kind failure, const std::string& reason)
        : std::runtime_error(reason)
        , kind(failure)
    {
    }

    // Wraps an error of the operating system.
    explicit StorageError(const std::system_error& error)
        : StorageError(error.code() == std::errc::no_space_on_device ? DiskFull : Unreachable, error.what())
    {
    }

    const Kind kind;
};

// An SQLite file that no other program can open meanwhile. Methods throw a StorageError when they fail.
class Database {
public:
    using Texts = std::initializer_list<std::string_view>;
    using Row = std::span<const std::string_view>;

    // Creates a missing file, readable only by its user. Both uses can read and write. They only differ at the end:
    // Work merges the journal into the file, unless they are damaged; Look leaves both as they are.
    enum Use { Look, Work };
    Database(std::filesystem::path file, Use use);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // Runs a query with `values` for its question marks. Calls `row` for each row found, whose texts only last until
    // `row` returns. Statements are cached by the address of the query, so it must be a literal or static.
    void run(const char* query, Texts values, const std::function<void(Row)>& row);
    void run(const char* query, Texts values = {}) { run(query, values, {}); }
    // Returns the first column of the last row; empty when there is no row.
    std::string readOne(const char* query, Texts values = {});
    // Rolls back the current transaction, unless SQLite has already done so.
    void rollBack() noexcept;

    // True when the file or its journal has been removed, cut or replaced since the last call; the first call returns
    // false. This connection can still read what it has cached.
    bool isTorn();

private:
    sqlite3_stmt* prepare(const char* query, Texts values);
    void keepJournal() const;
    [[noreturn]] void fail() const;

    // The file or its journal, as isTorn() found it last.
    struct Part {
        std::filesystem::path path;
        std::uint64_t identity = 0; // inode; 0 when there was no such file
        std::uintmax_t size = 0;
    };

    const std::filesystem::path _file;
    std::vector<Part> _parts;
    sqlite3* _connection = nullptr;
    std::map<const char*, sqlite3_stmt*> _prepared;
};

}
