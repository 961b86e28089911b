#include "core/loading/AssetFolder.h"

#include <algorithm>

namespace core {

AssetFolder::AssetFolder(std::string prefix, Ref<AssetFolder> next)
    : path(std::move(prefix))
    , fallback(std::move(next))
{
}

Ref<AssetFolder> AssetFolder::setTimeLimit(Millis limit)
{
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
    const auto url = path + (_formatUri ? _formatUri(*this, uri) : uri);
    return _formatUrl ? _formatUrl(*this, url) : url;
}

std::string AssetFolder::getExtension(std::string_view uri)
{
    const auto name = uri.substr(0, uri.find('?'));
    const auto point = name.rfind('.');
    if (point == name.npos)
        return {};
    std::string extension(name.substr(point + 1));
    std::ranges::transform(
        extension, extension.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return extension;
}

void AssetFolder::setVersions(const Value&, const std::string&) { }

void AssetFolder::purge()
{
    if (fallback)
        fallback->purge();
}

}
