#pragma once

#include "core/Promise.h"
#include "runtime/Box.h"

namespace core {

// Loads files by name. Folders can form a chain: a FileLoaderFolder loads a file that it lacks from the next folder. A
// failed download doesn't use the chain.
class AssetFolder : public Object {
public:
    explicit AssetFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);

    // Put in front of every name.
    std::string path;
    // The next folder in the chain, or null.
    Ref<AssetFolder> fallback;

    // Limits the time of each load; 0 is no limit.
    Ref<AssetFolder> setTimeLimit(Millis limit);
    // formatUri changes a name before the path is put in front, formatUrl the address after that.
    using Format = Fn<std::string(AssetFolder& folder, const std::string& text)>;
    Ref<AssetFolder> setFormatUri(Format format);
    Ref<AssetFolder> setFormatUrl(Format format);

    // The extension tells the type of the content. If it is empty, the extension of the name does.
    virtual Promise<Ref<Object>> load(std::string uri, std::string ext = {}) = 0;

    // Returns the address from which a file is loaded.
    virtual std::string getUrl(const std::string& uri);
    // Returns the extension in lower case, without the dot.
    static std::string getExtension(std::string_view uri);

    // Sets the versions of downloaded files, also in the next folders. The keys are paths, nested or flat; for the file
    // that load() calls "a.png", the key is `keyPrefix` + "a.png".
    virtual void setVersions(const Value& versions, const std::string& keyPrefix = {});
    // Cancels all running loads of this folder and of those behind it in the chain. The folders can still be used.
    virtual void purge();

protected:
    void onDispose() override { purge(); }

    Millis _timeLimit { 0 };

private:
    Format _formatUri;
    Format _formatUrl;
};

}
