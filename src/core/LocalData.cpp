/*
 * Keeps a record in memory and writes it to an AMF file in the "stores" folder. save() puts a
 * write off and lets callers share one promise, while saveNow() takes that promise over and
 * settles it at once. Both go through the virtual write() and writeNow(), so a subclass can change
 * what is written.
 */
#include "core/LocalData.h"

#include "core/Program.h"
#include "runtime/Amf.h"
#include "runtime/DataError.h"

namespace core {

LocalData::LocalData(std::string name)
    : _name(std::move(name))
    , _file(Files::current().storage().folder("stores").file(_name + ".amf"))
{
    Files::current().finish();
    if (_file.isMissing())
        return;
    try {
        Value stored = readAmf(_file.read());
        if (stored.isRecord())
            _data = std::move(stored);
    } catch (const DataError& damaged) {
        // Damaged content counts as no data, so the next save replaces it. Any other failure is
        // kept in _unread, which blocks writing, because the file may still be good.
        log<LocalData>().error("couldn't load sharedObject", _name, damaged.what());
    } catch (...) {
        _unread = Failure::caught();
        log<LocalData>().error("couldn't load sharedObject", _name, *_unread);
    }
}

Promise<> LocalData::save()
{
    if (!_pending) {
        _pending.emplace();
        _timer = Loop::current().after(10ms, [self = Ref<LocalData>(this)] {
            self->_ending.end();
            // _pending is emptied before write() runs, so a save() from then on starts a new timer
            // instead of joining a write that may lack its changes.
            std::exchange(self->_pending, std::nullopt)->resolve(self->write().otherwise([](const Failure& failure) {
                log<LocalData>().error("save: failed", failure);
                throw failure;
            }));
        });
        _ending = Program::current().signalEnding.listen(life(), [this] { saveNow(); });
    }
    return _pending->promise();
}

Promise<> LocalData::saveNow()
{
    const Ref<LocalData> self(this); // the timer may hold the last reference
    _timer.end();
    _ending.end();
    // Callers of an earlier save() get their result from this write.
    const auto saved = std::exchange(_pending, std::nullopt).value_or(Deferred<>());
    try {
        Files::current().finish();
        writeNow();
        saved.resolve();
    } catch (...) {
        const auto failure = Failure::caught();
        log<LocalData>().error("save: failed", failure);
        saved.reject(failure);
    }
    return saved.promise();
}

void LocalData::clear()
{
    _data = Value::record();
    try {
        Files::current().finish();
        _file.remove();
        // Reached only if the removal worked; otherwise writing stays blocked.
        _unread.reset();
    } catch (...) {
        log<LocalData>().error("clear: failed", Failure::caught());
    }
}

void LocalData::onDispose()
{
    if (_pending)
        saveNow();
}

Promise<> LocalData::writeStore(const Value& content)
{
    return _unread ? rejectedWith(*_unread) : writeFile(_file, content);
}

void LocalData::writeStoreNow(const Value& content)
{
    if (_unread)
        throw Failure(*_unread);
    _file.write(writeAmf(content));
}

Promise<> LocalData::writeFile(const File& file, const Value& content)
{
    const Deferred<> written;
    Files::current().write(
        file, writeAmf(content), [written] { written.resolve(); },
        [written](const std::exception_ptr& thrown) { written.reject(Failure::of(thrown)); });
    return written.promise();
}

}
