/*
 * Finds files below a folder for requests, and lists their versions, which are modification times
 * in seconds. versions() walks config and assets recursively. find() wants a path that begins with
 * one of these two, and tries the literal name before the one that VersionedName::read() splits.
 * page() maps a .php name to a stored .html file.
 */
#include "server/host/StaticFiles.h"

#include <algorithm>
#include <charconv>
#include <chrono>

namespace server {

namespace fs = std::filesystem;

constexpr std::string_view FOLDERS[] { "config", "assets" };

static double versionOf(const fs::path& file)
{
    const auto changed = std::chrono::file_clock::to_sys(fs::last_write_time(file));
    return double(std::chrono::duration_cast<std::chrono::seconds>(changed.time_since_epoch()).count());
}

static Value versionsIn(const fs::path& folder)
{
    auto versions = Value::record();
    for (const auto& entry : fs::directory_iterator(folder)) {
        const auto name = entry.path().filename().string();
        if (entry.is_directory())
            versions.set(name, versionsIn(entry.path()));
        else if (entry.is_regular_file())
            versions.set(name, versionOf(entry.path()));
    }
    return versions;
}

Value StaticFiles::versions() const
{
    auto versions = Value::record();
    for (const auto name : FOLDERS) {
        const auto folder = _folder.folder(name);
        versions.set(name, folder.exists() ? versionsIn(folder.path()) : Value::record());
    }
    return versions;
}

std::optional<File> StaticFiles::find(std::string_view path) const
{
    // Without a slash, the whole path is taken as the folder's name.
    const auto slash = std::min(path.find('/'), path.size());
    if (std::ranges::find(FOLDERS, path.substr(0, slash)) == std::end(FOLDERS))
        return {};
    const auto folder = _folder.folder(path.substr(0, slash));
    // substr() throws for a start beyond the end: "config" has slash 6 and size 6, so 7 is cut to
    // 6.
    const auto asked = path.substr(std::min(slash + 1, path.size()));
    if (const auto plain = folder.file(asked); plain.exists())
        return plain;
    const auto [name, version] = VersionedName::read(asked);
    const auto file = folder.file(name);
    // A file changed at second 100 is found as version 90 or 100, but not as 101, which it hasn't
    // reached.
    if (!version || !file.exists() || version > versionOf(file.path()))
        return {};
    return file;
}

std::optional<File> StaticFiles::page(std::string_view path) const
{
    constexpr std::string_view END = ".php";
    if (!path.ends_with(END))
        return {};
    path.remove_suffix(END.size());
    const auto file = _folder.folder("pages").file(std::string(path) + ".html");
    return file.exists() ? std::optional(file) : std::nullopt;
}

VersionedName VersionedName::read(std::string_view name)
{
    const auto point = name.rfind('.'), line = name.rfind('_', point);
    if (point == name.npos || line == name.npos)
        return { std::string(name) };
    double version = 0;
    const auto* end = name.data() + point;
    // The number must reach exactly to the point, so logo_big.png, or an underscore in a folder's
    // name, counts as no version.
    if (std::from_chars(name.data() + line + 1, end, version).ptr != end)
        return { std::string(name) };
    return { std::string(name.substr(0, line)) + std::string(name.substr(point)), version };
}

}
