#pragma once

#include "runtime/Value.h"

#include <filesystem>
#include <functional>

namespace runtime {

// A file, which may not exist yet. Its operations block, and throw a std::system_error on failure. Files has operations
// that do not block.
class File {
public:
    explicit File(std::filesystem::path path)
        : _path(std::move(path))
    {
    }

    const std::filesystem::path& path() const { return _path; }

    bool exists() const;
    // False also when the disk can't tell now: whoever replaces what seems to be missing would lose it.
    bool isMissing() const;
    Bytes read() const;
    std::string readText() const;
    // Returns a function that reads the present file, on any thread, even after another file has replaced it.
    std::function<Bytes()> reader() const;

    // Replaces the file as a whole, so that it is never half written. Only the user can read the file. Makes missing
    // folders.
    void write(std::span<const std::uint8_t> bytes) const;
    void write(std::string_view text) const;
    void copyTo(const File& target) const;

    // Does nothing if there is no file.
    void remove() const;

private:
    std::filesystem::path _path;
};

// A folder, which may not exist yet.
class Folder {
public:
    explicit Folder(std::filesystem::path path)
        : _path(std::move(path))
    {
    }

    // Returns the folder for what a program stores for this user.
    static Folder ofUser(const std::string& program);
    // Returns the folder in which the running program is installed.
    static Folder ofProgram();

    const std::filesystem::path& path() const { return _path; }

    // These turn a name into a path, and throw a DataError for a name that leads out of the folder.
    File file(std::string_view name) const { return File(confine(name)); }
    Folder folder(std::string_view name) const { return Folder(confine(name)); }

    bool exists() const;
    // Removes the folder and everything in it.
    void remove() const;

private:
    std::filesystem::path confine(std::string_view name) const;

    std::filesystem::path _path;
};

}
