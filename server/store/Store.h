#pragma once

#include "core/JSONUtils.h"
#include "server/Forward.h"
#include "server/store/Database.h"
#include "server/store/Kinds.h"
#include "server/store/Unreached.h"

#include <chrono>
#include <concepts>
#include <fstream>
#include <future>
#include <memory>

namespace server {

// Stores records by kind and id. Throws a StorageError when a record can't be read or saved: a damaged record is never
// treated as missing.
//
// The file to use, here clubs.db, is chosen at the start, and again when a call finds it damaged or missing:
// - A file is sound when SQLite finds no fault, and the records match the stored checksum.
// - clubs.db is used when it is sound and has all confirmed changes. clubs.db.count tells how many those are; a running
//   server also remembers their number.
// - Otherwise the more complete of clubs.db and clubs.db.copy is used. The former clubs.db is saved as
//   clubs.db.damaged-TIME, and whoever runs the server is told. If changes may be missing, damaged() is set, so that
//   the players can be told, too.
// - A file by a newer program is left untouched, and every call is refused.
// - When neither file is sound, both are left untouched and every call is refused. New clubs are only started where
//   there is no file, and never by a server whose disk has gone while it ran.
//
// A copy is made at each start; the owner has to ask for later ones. It is checked before it replaces the former copy,
// and shows which records no call can reach any more. Those stay until removeUnreached() is called.
class Store {
public:
    // Called with news about the file, for whoever runs the server.
    using Notify = std::function<void(const std::string&)>;

    // Doesn't throw if no file can be used: the calls do. ":memory:" keeps the records only as long as this object
    // lives.
    explicit Store(std::filesystem::path file, Notify notify = {});
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    const std::filesystem::path& file() const { return _file; }
    // Path at which the former file was saved, if the latest changes may be missing; otherwise empty, even when both
    // the file and its copy had disappeared. If only the file had, there is nothing at the path.
    const std::filesystem::path& damaged() const { return _damaged; }
    // Another number whenever the clubs go on from anything but the last confirmed change, or others take their place.
    int era() const { return _era; }
    // Replaces the copy. If that fails, the former copy stays, and the game goes on.
    void makeCopy();
    // Makes the copy on another thread, while calls go on. `done` is always called: on that thread once the copy is
    // finished, or at once on this thread when no copy can be made.
    void copyInBackground(const std::function<void()>& done);
    // Removes some of the records that the last copy has shown to be out of reach. Returns true while there may be
    // more.
    bool removeUnreached();

    // The id of a record, made from a text or a whole number.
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
    // Returns undefined when there is no such record.
    Value load(std::string_view kind, const Id& id);
    // Returns null when there is no such record.
    template <class T> Ref<T> read(std::string_view kind, const Id& id)
    {
        const Value record = load(kind, id);
        return record.isRecord() ? core::JSONUtils::fromJSON(make<T>(), record) : nullptr;
    }
    // Returns a list of the records whose ids start with `beginning`, sorted by their ids as texts. The ids are left
    // out.
    Value list(std::string_view kind, std::string_view beginning = {});
    void save(std::string_view kind, const Id& id, const Value& record);
    template <std::derived_from<core::Model> T> void save(std::string_view kind, const Id& id, const T& record)
    {
        if (Kind::named(kind).type != &core::ModelType::of<T>())
            throw std::logic_error("Kind::all() names another class for " + std::string(kind) + ".");
        save(kind, id, record.toJSON());
    }
    void remove(std::string_view kind, const Id& id);
    // Saves a record under an id made of `beginning` and its content, and returns the id. Equal records share one.
    std::string saveOnce(std::string_view kind, std::string_view beginning, const Value& record);

    // Runs a function as a transaction. When it returns, its changes are on the disk; when it throws, they are rolled
    // back. A nested call joins the outer transaction, which alone saves or rolls back the changes of both. If the file
    // turns out to be damaged, the function is called once more with a sound one.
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

    // True when the current transaction has changed a record.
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
    void chooseFile();
    // Goes on with the copy or with the file itself. `hasLosses` tells that confirmed changes are missing.
    void recover(bool fromCopy, bool hasLosses);
    // Returns the path of the saved file. `isReplaced` tells that the clubs go on with another one.
    std::filesystem::path saveDamagedFile(bool isReplaced) const;
    struct Copied {
        bool isSound; // false when the copied file turned out to be damaged
        std::vector<Unreached> unreached {};
    };
    void removeUnfinishedCopies() const;
    // Replaces the file clubs.db.copy.
    Copied copy(Database& database) const;
    // Remembers the unreached records. Closes the database if its copy was damaged.
    void finishCopy(Copied copied);
    // Calls finishCopy() for a copy made in the background, if it is finished or `wait` is true.
    void collectCopy(bool wait);
    void notify(const std::string& news);
    bool isInMemory() const;
    std::filesystem::path beside(std::string_view ending) const; // path of the file with that ending added

    // Closes a database whose files were cut, removed or replaced, after copying what it still knows.
    void closeIfTorn();
    void begin();
    void commit();
    void rollBack() noexcept;
    // Returns true after closing a damaged database, so that the next try chooses a file again. Tells whoever runs the
    // server about other errors.
    bool isWorthAnotherTry(const StorageError& error);

    Value readAll(std::string_view kind, const char* query, Database::Texts values);
    // Saves the text of a record, or removes the record when the text is empty. Returns false when the store has an
    // equal record already.
    bool replace(std::string_view kind, std::string_view id, std::string_view record);

    const std::filesystem::path _file;
    const Notify _notify;
    std::string _notified; // last news, which isn't repeated
    std::filesystem::path _damaged;
    bool _isSaved = false; // whether the damaged file was saved, until a file is in use again
    std::unique_ptr<Database> _database;
    double _confirmed = 0; // number of confirmed changes, for when the folder goes and comes back as it was
    std::string _origin; // id of the file with these changes
    int _era = 0;
    std::fstream _count; // the file with the number of confirmed changes
    // When damaged files may be checked again. That takes time, so calls until then are refused at once.
    std::chrono::steady_clock::time_point _nextLook {};
    bool _isChanging = false; // true during a transaction
    std::uint64_t _change = 0; // change of the checksum over all records by the current transaction
    std::vector<Unreached> _unreached; // records that the last copy has shown to be out of reach
    std::future<Copied> _copying; // declared last, so that it ends before the members that it uses are destroyed
};

}
