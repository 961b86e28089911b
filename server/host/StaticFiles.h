#pragma once

#include "runtime/File.h"
#include "server/Forward.h"

#include <optional>

namespace server {

// The name of a file, which may contain a version.
struct VersionedName {
    std::string plain; // name without the version
    double version = 0; // 0 for a name without a version

    // Splits a name: images/logo_12.png is images/logo.png at version 12.
    static VersionedName read(std::string_view name);
};

// Serves three parts of a folder: config/ and assets/ by name and version, and the pages of the web site.
class StaticFiles {
public:
    explicit StaticFiles(Folder folder)
        : _folder(std::move(folder))
    {
    }

    // Returns the version of each file, by folder and name. It rises with each change.
    Value versions() const;
    // Finds a file by a name without a version, or with one that the file has reached.
    std::optional<File> find(std::string_view path) const;
    // Finds a page of the web site by its name, such as tou.php.
    std::optional<File> page(std::string_view path) const;

private:
    Folder _folder;
};

}
