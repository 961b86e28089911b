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

// The records can't be read or kept now. Those that are there stay as they are.
class StorageError : public std::runtime_error {
public:
    enum Kind { Unreachable, DiskFull, Damaged, Newer };

    StorageError(Kind failure, const std::string& reason)
        : std::runtime_error(reason)
        , kind(failure)
    {
    }

    // Of the system.
    explicit StorageError(const std::system_error& error)
        : StorageError(error.code() == std::errc::no_space_on_device ? DiskFull : Unreachable, error.what())
    {
    }

    const Kind kind;
};

// An SQLite file. What fails throws a StorageError.
class Database {
public:
    using Texts = std::initializer_list<std::string_view>;
    using Row = std::span<const std::string_view>;

    // Makes the file where there is none, for its user alone. One that is only looked at keeps its journal as it is.
    enum Use { Look, Work };
    Database(std::filesystem::path file, Use use);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // The queries last as long as the program. Calls it for each row that is found.
    void run(const char* query, Texts values, const std::function<void(Row)>& row);
    void run(const char* query, Texts values = {}) { run(query, values, {}); }
    // The first column of the last row; empty without one.
    std::string readOne(const char* query, Texts values = {});
    // Does nothing where SQLite has done it by itself.
    void rollBack() noexcept;

    // Somebody has taken the file or its journal away since the last time, has cut them, or put others in their place.
    // What this connection knows can still be read.
    bool isTorn();

private:
    sqlite3_stmt* prepare(const char* query, Texts values);
    void keepJournal() const;
    [[noreturn]] void fail() const;

    struct Part {
        std::filesystem::path path;
        std::uint64_t identity = 0;
        std::uintmax_t size = 0;
    };

    const std::filesystem::path _file;
    std::vector<Part> _parts;
    sqlite3* _connection = nullptr;
    std::map<const char*, sqlite3_stmt*> _prepared;
};

}
