/*
 * Reads and writes files of a local folder for one loader, whose promise carries the outcome.
 * Reads take turns in a shared queue, while saves go to the program's file service at once. load()
 * and saveBytes() return before the work is done; saveNow() writes before it returns. A failed
 * load ends in abort(), which may start load() again from a copy in the storage. A failed save
 * goes straight to LoaderBase::abort() and is not repeated.
 */
#include "core/loading/LoaderFile.h"

#include "core/Err.h"
#include "core/Program.h"
#include "runtime/gpu/Bitmap.h"

#include <map>

namespace core {

unsigned LoaderFile::FILE_QUEUE_LENGTH = 64;

namespace {

    struct FileQueue : Queue {
        FileQueue()
            : Queue(LoaderFile::FILE_QUEUE_LENGTH)
        {
        }
    };

    // Files that are being written. An entry expires at the end of its write.
    struct Writes {
        // Holds no write alive. An expired entry stays in the map but counts as absent, until
        // another write of the same path replaces it.
        std::map<std::filesystem::path, std::weak_ptr<void>> running;
    };

}

LoaderFile::LoaderFile(std::string path, Folder folder, const ContentKind& kind)
    : LoaderBase(std::move(path), kind)
    , _directory(std::move(folder))
{
    // Makes the queue if there is none yet, which is when FILE_QUEUE_LENGTH is read.
    Program::current().shared<FileQueue>();
}

// Pictures share the queue of the downloads.
Queue& LoaderFile::loadQueue()
{
    // Kinds are compared by address, so a loader must be given the ContentKind object itself and
    // not a copy of it.
    return &_kind == &ContentKind::BITMAP ? LoaderBase::loadQueue() : Program::current().shared<FileQueue>();
}

Promise<Ref<Object>> LoaderFile::load()
{
    timeoutStart();
    try {
        if (&_kind == &ContentKind::BITMAP)
            promise()
                .then([file = _directory.file(url)](
                          const Ref<Object>& content) { dynamic_cast<Bitmap&>(*content).reloadFrom(file.reader()); })
                .silent();
        Program::current().files.read(_directory.file(url),
            untilCleared([this](Bytes bytes) { convert(std::move(bytes)); }),
            untilCleared([this](const std::exception_ptr& error) {
                const auto failed = Failure::of(error);
                log<LoaderFile>().error("read error:", failed);
                abort(failed);
            }));
    } catch (...) {
        const auto failed = Failure::caught();
        log<LoaderFile>().error("load: open stream failed", _directory.path().string(), url);
        abort(failed);
    }
    return promise();
}

// Some systems do not let a program read all files that were installed with it. The failed load is tried again with a
// copy in the storage, which can be read.
void LoaderFile::abort(const Failure& failure)
{
    const auto& files = Program::current().files;
    const bool final = failure.kind() == Failure::Kind::Error
        && (failure.code() == Err::CANCELLED || failure.code() == Err::LOAD_FILE_MISSING);
    // This ends the retries: once _directory is the storage, its path differs from that of the
    // install folder, and the next failure goes to the caller.
    const bool installed = _directory.path() == files.install().path() && &_kind != &ContentKind::BITMAP;
    if (final || !installed || promise().completed())
        return LoaderBase::abort(failure);

    log<LoaderFile>().error("Android permission error, copying to storage", url, failure);
    // Ends the failed attempt before another begins on the same loader. The promise stays open, so
    // the caller sees only how the second attempt ends.
    clear();
    try {
        _directory.file(url).copyTo(files.storage().file(url));
    } catch (...) {
        const auto failed = Failure::caught();
        log<LoaderFile>().error("Error copying file to storage", failed);
        return LoaderBase::abort(Err(Err::LOAD_FILE_FAILED, url));
    }
    _directory = files.storage();
    load();
}

Bytes LoaderFile::bytesOf(const Ref<Object>& content) const
{
    // Thrown inside the try blocks of save() and saveNow(), so the caller gets a rejected promise
    // and no exception.
    if (!_kind.write)
        throw std::runtime_error("LoaderFileMP3: write unsupported");
    return _kind.write(content);
}

Promise<> LoaderFile::refuse(const Failure& failure)
{
    log<LoaderFile>().error("save: write failed", _directory.path().string(), url);
    LoaderBase::abort(failure);
    return promise();
}

bool LoaderFile::exists(const File& file)
{
    const auto& writes = Program::current().shared<Writes>().running;
    const auto write = writes.find(file.path());
    return (write != writes.end() && !write->second.expired()) || file.exists();
}

Promise<> LoaderFile::save(const Ref<Object>& content)
{
    try {
        return saveBytes(bytesOf(content));
    } catch (...) {
        return refuse(Failure::caught());
    }
}

Promise<> LoaderFile::saveBytes(Bytes bytes)
{
    try {
        timeoutStart();
        const auto file = _directory.file(url);
        // Marks the write as running. The success callback shares this pointer; when the callback
        // is dropped, the entry in Writes expires, so a failed write needs no cleaning up.
        const auto write = std::make_shared<File>(file);
        Program::current().shared<Writes>().running[file.path()] = write;
        Program::current().files.write(file, std::move(bytes), untilCleared([this, write] { success(); }),
            untilCleared([this](const std::exception_ptr& error) {
                const auto failed = Failure::of(error);
                log<LoaderFile>().error("write error:", failed);
                LoaderBase::abort(failed);
            }));
    } catch (...) {
        return refuse(Failure::caught());
    }
    return promise();
}

Promise<> LoaderFile::saveNow(const Ref<Object>& content)
{
    try {
        const auto bytes = bytesOf(content);
        // Lets running writes end first, or an older save() of the same path could put its content
        // over this one.
        Program::current().files.finish();
        _directory.file(url).write(bytes);
        success();
    } catch (...) {
        return refuse(Failure::caught());
    }
    return promise();
}

}
