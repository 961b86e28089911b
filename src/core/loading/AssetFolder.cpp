/*
 * Holds what all folders share: the way from a name to an address, and the calls that are passed
 * down the chain.
 */
#include "core/loading/AssetFolder.h"

#include "runtime/Text.h"

namespace core {

AssetFolder::AssetFolder(std::string prefix, Ref<AssetFolder> next)
    : path(std::move(prefix))
    , fallback(std::move(next))
{
}

Ref<AssetFolder> AssetFolder::setTimeLimit(Millis limit)
{
    // Read when a loader is set up, so running loads keep their limit.
    _timeLimit = limit;
    return this;
}

Ref<AssetFolder> AssetFolder::setFormatUri(Format format)
{
    _formatUri = std::move(format);
    return this;
}

Ref<AssetFolder> AssetFolder::setFormatUrl(Format format)
{
    _formatUrl = std::move(format);
    return this;
}

std::string AssetFolder::getUrl(const std::string& uri)
{
    // With the path "img/" and a formatUri that adds ".png", "a" becomes "img/a.png", which
    // formatUrl then receives whole.
    const auto url = path + (_formatUri ? _formatUri(*this, uri) : uri);
    return _formatUrl ? _formatUrl(*this, url) : url;
}

std::string AssetFolder::getExtension(std::string_view uri)
{
    // The query goes first, since it may contain dots: "a.PNG?v=1.2" gives "png".
    const auto name = uri.substr(0, uri.find('?'));
    const auto point = name.rfind('.');
    return point == name.npos ? "" : toLower(name.substr(point + 1));
}

void AssetFolder::setVersions(const Value& versions, const std::string& keyPrefix)
{
    if (fallback)
        fallback->setVersions(versions, keyPrefix);
}

void AssetFolder::purge()
{
    if (fallback)
        fallback->purge();
}

}
