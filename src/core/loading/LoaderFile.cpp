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

    // Each held until its end.
    struct Writes {
        std::map<std::filesystem::path, std::weak_ptr<void>> running;
    };

}

LoaderFile::LoaderFile(std::string path, Folder folder, const ContentKind& kind)
    : LoaderBase(std::move(path), kind)
    , _directory(std::move(folder))
{
    Program::current().kept<FileQueue>();
}

// Pictures share the places of the downloads.
Queue& LoaderFile::places()
{
    return &_kind == &ContentKind::BITMAP ? LoaderBase::places() : Program::current().kept<FileQueue>();
}

Promise<Ref<Object>> LoaderFile::load()
{
    timeoutStart();
    try {
        if (&_kind == &ContentKind::BITMAP)
            promise()
                .then([file = _directory.file(url)](
                          const Ref<Object>& content) { dynamic_cast<Bitmap&>(*content).keepIn(file.reader()); })
                .silent();
        Program::current().files.read(_directory.file(url), heard([this](Bytes bytes) { convert(std::move(bytes)); }),
            heard([this](const std::exception_ptr& error) {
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

// Some systems do not let a program read all that came with it; a copy in the storage can be read.
void LoaderFile::abort(const Failure& failure)
{
    const auto& files = Program::current().files;
    const bool final = failure.kind() == Failure::Kind::Error
        && (failure.code() == Err::CANCELLED || failure.code() == Err::LOAD_FILE_MISSING);
    const bool installed = _directory.path() == files.install().path() && &_kind != &ContentKind::BITMAP;
    if (final || !installed || promise().completed())
        return LoaderBase::abort(failure);

    log<LoaderFile>().error("Android permission error, copying to storage", url, failure);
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
    const auto& writes = Program::current().kept<Writes>().running;
    const auto write = writes.find(file.path());
    return (write != writes.end() && !write->second.expired()) || file.exists();
}

Promise<> LoaderFile::save(const Ref<Object>& content)
{
    try {
        timeoutStart();
        const auto file = _directory.file(url);
        const auto write = std::make_shared<File>(file);
        Program::current().kept<Writes>().running[file.path()] = write;
        Program::current().files.write(
            file, bytesOf(content), heard([this, write] { success(); }), heard([this](const std::exception_ptr& error) {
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
        Program::current().files.finish();
        _directory.file(url).write(bytes);
        success();
    } catch (...) {
        return refuse(Failure::caught());
    }
    return promise();
}

}
