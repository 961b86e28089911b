#pragma once

#include "core/loading/LoaderBase.h"
#include "runtime/File.h"

namespace core {

// Loads a file of a local folder, or writes one.
class LoaderFile : public LoaderBase {
public:
    // How many files are read at once. Counts when the first of these is made.
    static unsigned FILE_QUEUE_LENGTH;

    // The path is relative to the folder.
    LoaderFile(std::string path, Folder folder, const ContentKind& kind);

    Promise<Ref<Object>> load() override;

    // Resolves when it is written. It neither waits for a place nor holds one.
    Promise<> save(const Ref<Object>& content);
    Promise<> saveNow(const Ref<Object>& content);
    // Also while it is still being written: who loads it now gets what was saved.
    static bool exists(const File& file);

protected:
    Queue& places() override;
    void abort(const Failure& failure) override;

private:
    Bytes bytesOf(const Ref<Object>& content) const;
    Promise<> refuse(const Failure& failure);

    Folder _directory;
};

}
