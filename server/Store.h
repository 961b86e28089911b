#pragma once

#include "core/JSONUtils.h"
#include "server/Database.h"
#include "server/Forward.h"
#include "server/Kinds.h"
#include "server/Unreached.h"

#include <chrono>
#include <concepts>
#include <fstream>
#include <future>

namespace server {

// What lasts: records by kind and id. What can't be read is never taken for missing: it throws a StorageError, as does
// what can't be kept.
//
// Which file the clubs go on from is decided at the start, and again when a call meets damage or the file has gone:
//  - Only a sound one counts: SQLite finds no fault, and the records add up to the sum that stands beside them.
//  - clubs.db is taken when it holds all that was ever confirmed; clubs.db.count says how many changes those were.
//  - Else that one is taken which holds the most: clubs.db, or clubs.db.copy.
//  - What was there before is kept as clubs.db.damaged-TIME. Players and whoever runs the server hear what is missing.
//  - One that a newer program has written is refused, and all stays as it is.
//  - When none is sound, all stay as they are and every call is refused. New clubs begin only where there is nothing.
// The copy is made from a sound file at each start and every hour, and checked before it takes the former one's place.
// It also shows which records nobody can reach any more: those are removed, a few at a time.
class Store {
public:
    // Who runs the server hears of what has happened to the file.
    using Tell = std::function<void(const std::string&)>;

    // ":memory:" for one that lasts as long as this object.
    explicit Store(std::filesystem::path file, Tell tell = {});
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    const std::filesystem::path& file() const { return _file; }
    // Where that lies which was there before the clubs went on from an earlier moment; empty when nothing is missing.
    // There is none when the file had gone.
    const std::filesystem::path& damaged() const { return _damaged; }
    // The former one stays when this fails: clubs can be played without.
    void makeCopy();
    // The same while calls go on. The function is called at its end, on another thread.
    void copyAside(const std::function<void()>& done);
    // Removes some of the records that the last copy has shown to be out of reach. True while there may be more.
    bool forget();

    // Of a record: a text, or the digits of a number.
    struct Id : std::string {
        Id(const std::convertible_to<std::string_view> auto& text)
            : std::string(std::string_view(text))
        {
        }
        Id(std::integral auto number)
            : std::string(std::to_string(number))
        {
        }
    };
    // Undefined when there is none.
    Value load(std::string_view kind, const Id& id);
    // Null when there is none.
    template <class T> Ref<T> read(std::string_view kind, const Id& id)
    {
        const Value record = load(kind, id);
        return record.isRecord() ? core::JSONUtils::fromJSON(make<T>(), record) : nullptr;
    }
    // Those whose ids begin so, in the order of their ids.
    Value list(std::string_view kind, std::string_view beginning = {});
    void save(std::string_view kind, const Id& id, const Value& record);
    template <std::derived_from<core::Model> T> void save(std::string_view kind, const Id& id, const T& record)
    {
        if (Kind::named(kind).type != &core::ModelType::of<T>())
            throw std::logic_error("Kind::all() names another class for " + std::string(kind) + ".");
        save(kind, id, record.toJSON());
    }
    void remove(std::string_view kind, const Id& id);
    // Under an id that begins so, which it returns. Equal ones get the same.
    std::string saveOnce(std::string_view kind, std::string_view beginning, const Value& record);

    // Takes back what the function saved when it throws. When it returns, all of it is on the disk. Inside another such
    // function it is a part of that one. Where it meets damage it is called again, with the file that is sound.
    template <class F> auto atomically(F&& function)
    {
        if (_isChanging)
            return function();
        try {
            return change(function);
        } catch (const StorageError& error) {
            if (!isWorthAnotherTry(error))
                throw;
        }
        return change(function);
    }

    // Since the outermost such function has begun.
    bool hasChanged() const { return _change != 0; }

private:
    template <class F> auto change(F& function)
    {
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

    void open();
    void choose();
    void goOn(bool fromCopy, bool isMissing);
    std::filesystem::path putAside() const;
    struct Copied {
        bool isSound;
        std::vector<Unreached> unreached {};
    };
    void removeUnfinishedCopies() const;
    Copied copy(Database& database) const;
    void take(Copied copied);
    void takeCopyAside(bool wait);
    void tell(const std::string& news);
    bool isInMemory() const;
    std::filesystem::path beside(std::string_view ending) const;

    void begin();
    void commit();
    void rollBack() noexcept;
    bool isWorthAnotherTry(const StorageError& error);

    Value readAll(std::string_view kind, const char* query, Database::Texts values);
    // An empty one is none. True when it has changed.
    bool replace(std::string_view kind, std::string_view id, std::string_view record);

    const std::filesystem::path _file;
    const Tell _tell;
    std::string _told;
    std::filesystem::path _damaged;
    std::unique_ptr<Database> _database;
    std::fstream _count;
    // Looking at damaged files takes its time, and most calls needn't wait for it.
    std::chrono::steady_clock::time_point _nextLook {};
    bool _isChanging = false;
    std::uint64_t _change = 0; // of the sum over all records
    std::vector<Unreached> _unreached;
    std::future<Copied> _copying; // ends before the rest
};

}
