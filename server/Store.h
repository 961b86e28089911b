#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <filesystem>
#include <map>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// What lasts: records by kind and id.
class Store {
public:
    // ":memory:" for one that lasts as long as this object.
    explicit Store(const std::filesystem::path& file);
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    // Undefined when there is none.
    Value load(std::string_view kind, std::string_view id);
    // Those whose ids begin so, in the order of their ids.
    Value list(std::string_view kind, std::string_view beginning = {});
    void save(std::string_view kind, std::string_view id, const Value& record);
    void remove(std::string_view kind, std::string_view id);

    // Takes back what the function saved when it throws.
    template <class F> auto atomically(F&& function)
    {
        struct Change {
            explicit Change(Store& changed)
                : store(changed)
            {
                store.run("BEGIN");
            }
            ~Change() { store.run(done ? "COMMIT" : "ROLLBACK"); }
            Store& store;
            bool done = false;
        } change(*this);
        auto result = function();
        change.done = true;
        return result;
    }

private:
    sqlite3_stmt* prepare(const char* query, std::initializer_list<std::string_view> values);
    void run(const char* query, std::initializer_list<std::string_view> values = {});
    Value readAll(const char* query, std::initializer_list<std::string_view> values);

    sqlite3* _database = nullptr;
    std::map<const char*, sqlite3_stmt*> _prepared;
};

}
