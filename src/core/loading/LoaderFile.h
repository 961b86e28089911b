#pragma once

#include "core/loading/LoaderBase.h"
#include "runtime/File.h"

namespace core {

// Loads a file of a local folder, or writes one.
class LoaderFile : public LoaderBase {
public:
    // How many files are read at once, except pictures, which share the queue of the downloads. Must be set before the
    // first LoaderFile is made.
    static unsigned FILE_QUEUE_LENGTH;

    // The path is relative to the folder.
    LoaderFile(std::string path, Folder folder, const ContentKind& kind);

    Promise<Ref<Object>> load() override;

    // Resolves when the file is written. Does not wait in the queue.
    Promise<> save(const Ref<Object>& content);
    // Likewise writes bytes as they are, whatever the kind of the file.
    Promise<> saveBytes(Bytes bytes);
    // Writes the file before it returns.
    Promise<> saveNow(const Ref<Object>& content);
    // Also true while the file is being written: a load then gets the new content.
    static bool exists(const File& file);

protected:
    Queue& loadQueue() override;
    // Tries an installed file again from a copy in the storage, before it rejects the promise.
    void abort(const Failure& failure) override;

private:
    Bytes bytesOf(const Ref<Object>& content) const;
    // Rejects the promise of a failed save, and returns it.
    Promise<> refuse(const Failure& failure);

    Folder _directory;
};

}
