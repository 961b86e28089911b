#pragma once

#include "core/Promise.h"
#include "runtime/Box.h"

namespace core {

// Where files are asked for by name. Folders form a chain: what one does not have, the next is asked for.
class AssetFolder : public Object {
public:
    explicit AssetFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);

    // Stands in front of every name.
    std::string path;
    Ref<AssetFolder> fallback;

    // For each load; 0 is none.
    Ref<AssetFolder> setTimeLimit(Millis limit);
    // Changes the name before, and the address after the path was put in front.
    using Format = Fn<std::string(AssetFolder& folder, const std::string& text)>;
    Ref<AssetFolder> setFormatUri(Format format);
    Ref<AssetFolder> setFormatUrl(Format format);

    // The extension tells the kind of the content; without one, that of the name does.
    virtual Promise<Ref<Object>> load(std::string uri, std::string ext = {}) = 0;

    virtual std::string getUrl(const std::string& uri);
    // In lower case, without the point.
    static std::string getExtension(std::string_view uri);

    // Versions by path, nested or flat. The prefix stands in front of a name there.
    virtual void setVersions(const Value& versions, const std::string& prefix = {});
    // Ends all loads under way, down the chain; the folder can still be used.
    virtual void purge();

protected:
    void onDispose() override { purge(); }

    Millis _timeLimit { 0 };

private:
    Format _formatUri;
    Format _formatUrl;
};

}
