#include "server/Store.h"

#include "runtime/Json.h"

#include <sqlite3.h>
#include <stdexcept>

namespace server {

Store::Store(const std::filesystem::path& file)
{
    if (file.has_parent_path())
        std::filesystem::create_directories(file.parent_path());
    if (sqlite3_open(file.c_str(), &_database) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(_database);
        sqlite3_close(_database);
        throw std::runtime_error("Cannot open " + file.string() + ": " + reason);
    }
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = NORMAL");
    run("CREATE TABLE IF NOT EXISTS records (kind TEXT, id TEXT, record TEXT, PRIMARY KEY (kind, id)) WITHOUT ROWID");
}

Store::~Store()
{
    for (const auto& [query, statement] : _prepared)
        sqlite3_finalize(statement);
    sqlite3_close(_database);
}

sqlite3_stmt* Store::prepare(const char* query, std::initializer_list<std::string_view> values)
{
    auto& statement = _prepared[query];
    if (!statement && sqlite3_prepare_v2(_database, query, -1, &statement, nullptr) != SQLITE_OK)
        throw std::runtime_error(std::string("Store: ") + sqlite3_errmsg(_database));
    int position = 0;
    for (const auto value : values) // no text at all would be NULL, which equals nothing
        sqlite3_bind_text(
            statement, ++position, value.empty() ? "" : value.data(), int(value.size()), SQLITE_TRANSIENT);
    return statement;
}

void Store::run(const char* query, std::initializer_list<std::string_view> values)
{
    auto* statement = prepare(query, values);
    while (sqlite3_step(statement) == SQLITE_ROW) { }
    if (sqlite3_reset(statement) != SQLITE_OK)
        throw std::runtime_error(std::string("Store: ") + sqlite3_errmsg(_database));
}

Value Store::readAll(const char* query, std::initializer_list<std::string_view> values)
{
    auto* statement = prepare(query, values);
    auto records = Value::list();
    while (sqlite3_step(statement) == SQLITE_ROW) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
        records.push(readJson({ text, std::size_t(sqlite3_column_bytes(statement, 0)) }));
    }
    sqlite3_reset(statement);
    return records;
}

Value Store::load(std::string_view kind, std::string_view id)
{
    return readAll("SELECT record FROM records WHERE kind = ? AND id = ?", { kind, id })[0];
}

Value Store::list(std::string_view kind, std::string_view beginning)
{
    return readAll("SELECT record FROM records WHERE kind = ?1 AND id >= ?2 AND substr(id, 1, length(?2)) = ?2",
        { kind, beginning });
}

void Store::save(std::string_view kind, std::string_view id, const Value& record)
{
    run("INSERT OR REPLACE INTO records VALUES (?, ?, ?)", { kind, id, writeJson(record) });
}

void Store::remove(std::string_view kind, std::string_view id)
{
    run("DELETE FROM records WHERE kind = ? AND id = ?", { kind, id });
}

}
