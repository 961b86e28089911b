/*
 * Adds a second file to LocalData and puts a rising write count into both copies. load() compares
 * the counts, takes the second copy if it is newer or the first is empty, and repairs the first
 * from it. Each later write raises the count and goes to both files.
 */
#include "core/LocalDataDisk.h"

#include "core/Await.h"
#include "runtime/Amf.h"
#include "runtime/DataError.h"
#include "runtime/Files.h"
#include "runtime/Json.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"

#include <algorithm>

namespace core {

static constexpr auto ID = "__id__";

LocalDataDisk::LocalDataDisk(std::string name, std::string appId)
    : LocalData(std::move(name))
    , _appId(std::move(appId))
    , _file(Files::current().storage().file(_appId + "." + this->name() + ".amf"))
    , _oldFile(Files::current().storage().file(_appId + "." + this->name() + ".json"))
{
}

static Promise<Bytes> bytesOf(const File& file)
{
    const Deferred<Bytes> read;
    Files::current().read(
        file, [read](Bytes bytes) { read.resolve(std::move(bytes)); },
        [read](const std::exception_ptr& thrown) { read.reject(Failure::of(thrown)); });
    return read.promise();
}

Promise<> LocalDataDisk::load()
{
    log<LocalDataDisk>().info("load:", name());
    Value stored;
    // Starts with the reason why the first copy couldn't be read, if any. It matters below only if
    // neither copy gave data.
    auto unread = this->unread();
    try {
        if (!_file.isMissing())
            stored = readAmf(co_await bytesOf(_file));
        else if (!_oldFile.isMissing())
            stored = readJson(asText(co_await bytesOf(_oldFile)));
    } catch (const DataError& damaged) {
        log<LocalDataDisk>().error("load: failed", name(), damaged.what());
    } catch (...) {
        unread = Failure::caught();
        log<LocalDataDisk>().error("load: failed", name(), *unread);
    }
    if (!data().size() && !stored.size())
        _unknown = unread;

    const auto writes = [](const Value& copy) { return toUint(copy[ID].number()); };
    // With count 7 in the file and 5 in the data, the file wins; with equal counts the data stays.
    // The count is still part of the data here, so a store that was saved empty has size 1 and
    // isn't taken for a missing one.
    const bool newer = data().has(ID) && stored.has(ID) && writes(stored) > writes(data());
    if (stored.isRecord() && stored.size() && (newer || !data().size())) {
        log<LocalDataDisk>().info("load: backing up from file", name());
        // Must come before the move, which gives up the content. The count is written along with
        // it.
        writeStore(stored);
        data() = std::move(stored);
    }
    // A save during the reading above may have raised _writes already, so it must not go down.
    _writes = std::max(_writes, writes(data()));
    // Users of data() don't see the count. A second load() would have none to compare, so it could
    // not tell a newer file.
    data().remove(ID);
}

void LocalDataDisk::clear()
{
    LocalData::clear();
    try {
        _unknown.reset();
        _file.remove();
        _oldFile.remove();
    } catch (...) {
        log<LocalDataDisk>().error("clear: failed", name(), Failure::caught());
    }
}

Value LocalDataDisk::dataWithCount()
{
    Value content = data();
    content.set(ID, ++_writes);
    return content;
}

Promise<> LocalDataDisk::write()
{
    if (_unknown)
        return rejectedWith(*_unknown);
    const Value content = dataWithCount();
    const auto store = writeStore(content);
    const auto file = writeFile(_file, content).otherwise([name = name()](const Failure& failure) {
        log<LocalDataDisk>().error("save: file write failed", name, failure);
        throw failure;
    });
    // A failure is passed on only if the first copy's write was rejected. If just the second file
    // failed, it is logged and the save still succeeds.
    return store.after([file] { return file; }).otherwise([store](const Failure& failure) {
        if (store.rejected())
            throw failure;
    });
}

void LocalDataDisk::writeNow()
{
    if (_unknown)
        throw Failure(*_unknown);
    const Value content = dataWithCount();
    bool stored = true;
    try {
        writeStoreNow(content);
    } catch (...) {
        stored = false;
    }
    try {
        _file.write(writeAmf(content));
    } catch (...) {
        log<LocalDataDisk>().error("save: file write failed", name(), Failure::caught());
        // One written copy is enough. If both fail, the caller gets the failure of the second.
        if (!stored)
            throw;
    }
}

}
