/*
 * Reads files through descriptors, and replaces them by filling a temporary neighbour, flushing it
 * to the disk and renaming it over the target. A lock on the neighbour keeps writers of the same
 * file apart, and lasts until its Descriptor closes. Failed system calls end in fail(), which
 * turns errno into an exception. Folder finds the base folders and checks names before they become
 * paths.
 */
#include "runtime/File.h"

#include "runtime/DataError.h"

#include <fcntl.h>
#include <memory>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace runtime {

namespace fs = std::filesystem;

// Reads errno, so nothing that may change it can come between the failed call and this one.
[[noreturn]] static void fail(const char* what, const fs::path& path)
{
    throw std::system_error(errno, std::generic_category(), what + path.string());
}

namespace {

    // Owns an open descriptor and closes it once. Construction throws if opening failed, so an
    // existing object holds a valid one unless it was moved from.
    class Descriptor {
    public:
        Descriptor(int opened, const fs::path& path)
            : _opened(opened)
        {
            if (_opened < 0)
                fail("Cannot open ", path);
        }
        Descriptor(Descriptor&& other) noexcept
            : _opened(std::exchange(other._opened, -1))
        {
        }
        Descriptor& operator=(Descriptor&&) = delete;
        ~Descriptor()
        {
            if (_opened >= 0)
                close(_opened);
        }
        operator int() const { return _opened; }

    private:
        int _opened;
    };

}

static Descriptor openToRead(const fs::path& path) { return { open(path.c_str(), O_RDONLY | O_CLOEXEC), path }; }

template <class Content> static Content readAll(const Descriptor& file, const fs::path& path)
{
    struct stat found {};
    if (fstat(file, &found))
        fail("Cannot read ", path);
    Content content(std::size_t(found.st_size), 0);
    for (std::size_t done = 0;;) {
        // pread() leaves the shared file position alone, so one descriptor can be read repeatedly
        // and by several threads at once.
        const auto count = pread(file, content.data() + done, content.size() - done, off_t(done));
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            fail("Cannot read ", path);
        done += std::size_t(count);
        // A count of 0 means that the file is empty or has shrunk since fstat(), and the content
        // is cut to what was read. Bytes added after fstat() are left out.
        if (count == 0 || done == content.size()) {
            content.resize(done);
            return content;
        }
    }
}

// Opens a temporary file and locks it. Reuses the file of a process that died.
static Descriptor openBeside(const fs::path& beside)
{
    for (;;) {
        Descriptor file(open(beside.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0600), beside);
        if (flock(file, LOCK_EX))
            fail("Cannot lock ", beside);
        // Another process may have renamed the file meanwhile.
        struct stat locked {}, named {};
        if (fstat(file, &locked) || stat(beside.c_str(), &named) || locked.st_ino != named.st_ino)
            continue;
        // Old content could be longer than the new. Emptying it in open() would come before the
        // lock and could destroy what another writer is filling.
        if (ftruncate(file, 0))
            fail("Cannot write ", beside);
        return file;
    }
}

bool File::exists() const
{
    std::error_code ignored;
    return fs::is_regular_file(_path, ignored);
}

bool File::isMissing() const
{
    std::error_code ignored;
    return fs::status(_path, ignored).type() == fs::file_type::not_found;
}

Bytes File::read() const { return readAll<Bytes>(openToRead(_path), _path); }

std::string File::readText() const { return readAll<std::string>(openToRead(_path), _path); }

std::function<Bytes()> File::reader() const
{
    // Opening now ties the function to the present file, as a rename doesn't affect an open
    // descriptor. It is shared because std::function needs a copyable target and a Descriptor can
    // only be moved.
    return [file = std::make_shared<const Descriptor>(openToRead(_path)), path = _path] {
        return readAll<Bytes>(*file, path);
    };
}

static bool writeAll(int file, std::span<const std::uint8_t> bytes)
{
    while (!bytes.empty()) {
        const auto count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR)
            return false;
        // An interrupted call counts as 0 bytes, so the same rest is tried again. A partial write
        // goes on after its last byte.
        bytes = bytes.subspan(std::size_t(std::max<ssize_t>(count, 0)));
    }
    return true;
}

// Makes missing folders, which only the user can open.
static void createFolder(const fs::path& folder)
{
    if (folder.empty() || fs::is_directory(folder))
        return;
    createFolder(folder.parent_path());
    // Another process may have made the folder since the check, which is just as good.
    if (mkdir(folder.c_str(), 0700) && errno != EEXIST)
        fail("Cannot make ", folder);
}

void File::write(std::span<const std::uint8_t> bytes) const
{
    createFolder(_path.parent_path());
    // "save.dat" is written as "save.dat.new" in the same folder, since rename() can't cross file
    // systems.
    const auto beside = fs::path(_path) += ".new";
    const auto file = openBeside(beside);
    // The new file must be on the disk before it replaces the old one.
    if (writeAll(file, bytes) && !fdatasync(file) && !rename(beside.c_str(), _path.c_str()))
        return;
    // unlink() may overwrite errno, and the first failure is the one to report.
    const auto reason = errno;
    unlink(beside.c_str());
    errno = reason;
    fail("Cannot write ", _path);
}

void File::write(std::string_view text) const
{
    write(std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

void File::copyTo(const File& target) const { target.write(read()); }

void File::remove() const
{
    // ENOTDIR means that a parent in the path is no folder, so there can be no such file either.
    if (unlink(_path.c_str()) && errno != ENOENT && errno != ENOTDIR)
        fail("Cannot remove ", _path);
}

Folder Folder::ofUser(const std::string& program)
{
    const auto from = [](const char* name) {
        const char* found = std::getenv(name);
        return fs::path(found ? found : "");
    };
    // A relative path is ignored like a missing one, since it would depend on the working folder.
    if (const auto data = from("XDG_DATA_HOME"); data.is_absolute())
        return Folder(data / program);
    auto home = from("HOME");
    if (!home.is_absolute()) {
        const auto* user = getpwuid(getuid());
        if (!user)
            fail("No home folder for ", program);
        home = user->pw_dir;
    }
    return Folder(home / ".local/share" / program);
}

Folder Folder::ofProgram() { return Folder(fs::read_symlink("/proc/self/exe").parent_path()); }

bool Folder::exists() const
{
    std::error_code ignored;
    return fs::is_directory(_path, ignored);
}

void Folder::remove() const { fs::remove_all(_path); }

fs::path Folder::confine(std::string_view name) const
{
    // Resolves the dots by text alone, so the path need not exist: "a/../b" becomes "b", while
    // "a/../../b" becomes "../b" and is refused.
    const auto inside = fs::path(name).lexically_normal();
    const bool leaves = inside.is_absolute() || (!inside.empty() && *inside.begin() == "..");
    // System calls would end the path at a null character, and so use another name than the one
    // checked.
    if (leaves || name.find('\0') != name.npos)
        throw DataError("This name leads out of its folder: " + std::string(name));
    return _path / inside;
}

}
