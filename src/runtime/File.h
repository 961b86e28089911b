#pragma once

#include "runtime/Value.h"

#include <filesystem>
#include <functional>

namespace runtime {

// A file that may not be there yet. Each operation works at once and throws a std::system_error when it fails; Files
// has those that do not hold up the loop.
class File {
public:
    explicit File(std::filesystem::path path)
        : _path(std::move(path))
    {
    }

    const std::filesystem::path& path() const { return _path; }

    bool exists() const;
    Bytes read() const;
    std::string readText() const;
    // Reads it as it is now, whenever and on whatever thread it is called, also when another has taken its place.
    std::function<Bytes()> reader() const;

    // Writes beside the file, then replaces it: at any moment there is the old or the new one, never half of one. Only
    // its owner can read it. Makes the folders that are missing.
    void write(std::span<const std::uint8_t> bytes) const;
    void write(std::string_view text) const;
    void copyTo(const File& target) const { target.write(read()); }

    // Does nothing when there is none.
    void remove() const;

private:
    std::filesystem::path _path;
};

class Folder {
public:
    explicit Folder(std::filesystem::path path)
        : _path(std::move(path))
    {
    }

    // Where a program keeps what it stores for this user.
    static Folder ofUser(const std::string& program);
    // Where the running program is installed.
    static Folder ofProgram();

    const std::filesystem::path& path() const { return _path; }

    // The only way from a name to a path. Throws a DataError for a name that leads out of the folder.
    File file(std::string_view name) const { return File(confine(name)); }
    Folder folder(std::string_view name) const { return Folder(confine(name)); }

    bool exists() const;
    // With all that is in it.
    void remove() const;

private:
    std::filesystem::path confine(std::string_view name) const;

    std::filesystem::path _path;
};

}
