#pragma once

#include "runtime/File.h"
#include "server/Forward.h"

#include <optional>

namespace server {

struct VersionedName {
    std::string plain;
    // 0 without one.
    double version = 0;

    // images/logo_12.png is images/logo.png at version 12.
    static VersionedName read(std::string_view name);
};

// The files in config/ and assets/ of a folder, asked for by name and version. Nobody gets at what else is in it.
class StaticFiles {
public:
    explicit StaticFiles(Folder folder)
        : _folder(std::move(folder))
    {
    }

    // By folder and name. A file's version rises with each change.
    Value versions() const;
    // A name without a version, or with one that the file has reached.
    std::optional<File> find(std::string_view path) const;
    // Of the maker's web site: tou.php, policy.php, support.php.
    std::optional<File> page(std::string_view path) const;

private:
    Folder _folder;
};

}
