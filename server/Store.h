#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <filesystem>
#include <map>
#include <stdexcept>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// The records can't be read or kept now. Those that are there stay as they are.
class StorageError : public std::runtime_error {
public:
    enum Kind { Unreachable, DiskFull, Damaged };

    StorageError(Kind failure, const std::string& reason)
        : std::runtime_error(reason)
        , kind(failure)
    {
    }

    const Kind kind;
};

// What lasts: records by kind and id. What can't be read is never taken for missing: it throws a StorageError, as does
// what can't be kept. A copy of the file lies beside it, and takes its place when it has got damaged.
class Store {
public:
    // ":memory:" for one that lasts as long as this object.
    explicit Store(std::filesystem::path file);
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    const std::filesystem::path& file() const { return _file; }
    // Where the damaged file lies whose place the copy has taken; empty when it was sound.
    const std::filesystem::path& damaged() const { return _damaged; }
    // In the place of the former one, which stays when this fails: clubs can be played without. Made at each start,
    // too.
    void makeCopy();

    // Undefined when there is none.
    Value load(std::string_view kind, std::string_view id);
    // Those whose ids begin so, in the order of their ids.
    Value list(std::string_view kind, std::string_view beginning = {});
    void save(std::string_view kind, std::string_view id, const Value& record);
    void remove(std::string_view kind, std::string_view id);

    // Takes back what the function saved when it throws. When it returns, all of it is on the disk. Inside another such
    // function it is a part of that one.
    template <class F> auto atomically(F&& function)
    {
        if (_isChanging)
            return function();
        struct Change {
            explicit Change(Store& changed)
                : store(changed)
            {
                store.begin();
            }
            ~Change() { store.rollBack(); }
            Store& store;
        } change(*this);
        auto result = function();
        commit();
        return result;
    }

private:
    void open();
    void connect(const std::filesystem::path& file);
    void disconnect();
    void restore();
    bool isSound();
    bool isInMemory() const;
    std::filesystem::path beside(std::string_view ending) const;

    void begin();
    void commit();
    void rollBack() noexcept;

    sqlite3_stmt* prepare(const char* query, std::initializer_list<std::string_view> values);
    // Calls it for each row that is found.
    template <class F> void run(const char* query, std::initializer_list<std::string_view> values, F row);
    void run(const char* query, std::initializer_list<std::string_view> values = {});
    std::string readOne(const char* query, std::initializer_list<std::string_view> values = {});
    Value readAll(const char* query, std::initializer_list<std::string_view> values);
    // An empty one is none.
    void replace(std::string_view kind, std::string_view id, std::string_view record);
    [[noreturn]] void fail() const;

    std::filesystem::path _file;
    std::filesystem::path _damaged;
    sqlite3* _database = nullptr;
    std::map<const char*, sqlite3_stmt*> _prepared;
    bool _isChanging = false;
    std::uint64_t _change = 0; // of the sum over all records
};

}
