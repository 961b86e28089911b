#pragma once

#include "core/loading/AssetFolder.h"
#include "core/loading/LoaderBase.h"

namespace core {

// Serves files from one archive, which is loaded whole at the start. Each file is removed from memory when it is
// served. Files that the archive doesn't have, or not any more, come from the next folder.
class ArchiveFolder : public AssetFolder {
public:
    ArchiveFolder(std::string archive, Ref<AssetFolder> next);

    // Waits for the archive. Rejects if it can't be loaded; all files then come from the next folder.
    Promise<> loadCache() const { return _loading.promise(); }
    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;

protected:
    void construct() override;
    virtual Ref<LoaderBase> createLoader();

    std::string _url; // of the archive

private:
    Deferred<> _loading;
    Value _archive;
};

// Reads an archive that came with the program, and whose path there is given instead of a URL.
class ArchiveFileFolder : public ArchiveFolder {
public:
    using ArchiveFolder::ArchiveFolder;

protected:
    Ref<LoaderBase> createLoader() override;
};

}
