#include "services/config/ConfigAPIAir.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/Program.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "services/ExternalAPI.h"
#include "services/network/NetworkAPI.h"

#include <algorithm>

namespace services {

constexpr Millis TABLE_LIMIT = 5s, FILE_LIMIT = 20s;

ConfigAPIAir::ConfigAPIAir(
    double build, const std::string& remoteConfigUrl, std::string configFolder, std::string versionFile)
    : _build(build)
    , _configFolder(std::move(configFolder))
    , _versionFile(std::move(versionFile))
    , _shared(make<LocalData>("config2"))
    , _tables(make<LoaderFolder>(remoteConfigUrl))
    , _files(make<LoaderFolder>(remoteConfigUrl))
{
    // Catches callers that pass an address in place of the folder's name.
    if (_configFolder.empty() || _configFolder.find("http") != std::string::npos)
        throw Failure(Failure::Kind::Exception, "UPDATE CONFIG CONSTRUCTOR");
    _tables->setTimeLimit(TABLE_LIMIT);
    _files->setTimeLimit(FILE_LIMIT);
    auto& files = Program::current().files;
    _stored = make<FileLoaderFolder>(files.storage().folder(_configFolder));
    _packaged = make<FileLoaderFolder>(files.install().folder(_configFolder));
}

void ConfigAPIAir::construct()
{
    if (_shared->data()["build"] == Value(_build))
        return;
    clear();
    _shared->data().set("build", _build);
    _shared->save();
}

void ConfigAPIAir::clear()
{
    log<ConfigAPIAir>().info("clear");
    try {
        Program::current().files.storage().folder(_configFolder).remove();
    } catch (...) {
        log<ConfigAPIAir>().error("clear: failed deleting directory", Failure::caught());
    }
    _shared->clear();
}

bool ConfigAPIAir::isConnected() const { return external() && external()->network->isConnected(); }

Value ConfigAPIAir::packagedVersions() const
{
    const auto table = Program::current().files.install().folder(_configFolder).file(_versionFile);
    try {
        if (table.exists())
            return readJson(table.readText());
    } catch (...) {
        log<ConfigAPIAir>().error("loadLocalVersioning error:", Failure::caught());
    }
    return Value::record();
}

void ConfigAPIAir::seedVersions()
{
    auto& versions = _shared->data().at("versions");
    if (!versions.isRecord()) {
        versions = packagedVersions();
        log<ConfigAPIAir>().info("loadLocalVersioning:", versions);
        _shared->save();
    }
    if (!versions[_configFolder].isRecord())
        versions.set(_configFolder, Value::record());
}

Promise<Value> ConfigAPIAir::loadVersioning()
{
    seedVersions();
    Value table;
    if (isConnected()) {
        try {
            table = unboxed(co_await _tables->load(_versionFile));
        } catch (const Failure& failure) {
            log<ConfigAPIAir>().warn("loadVersioning: using the stored table", failure);
        }
    }
    if (!table.isRecord())
        table = _shared->data()["versions"];
    if (table.has(_configFolder))
        setVersions(table[_configFolder]);
    _files->setVersions(getVersions());
    log<ConfigAPIAir>().info("loadVersioning ok:", table);
    co_return table;
}

Promise<Value> ConfigAPIAir::load()
{
    const Value table = co_await loadVersioning();
    auto files = getVersions();
    for (const auto& [path, version] : getVersions().entries()) {
        try {
            Program::current().files.storage().folder(_configFolder).file(path);
        } catch (const DataError& error) {
            log<ConfigAPIAir>().error("load: refused a path", path);
            files.remove(path);
        }
    }
    const auto loaded = co_await loadFiles(files, table);
    _shared->data().set("lastDate", Program::current().clock.now());
    _shared->save();
    co_return loaded;
}

Promise<Value> ConfigAPIAir::loadFile(std::string path, double version)
{
    bool asked = isConnected() && storedVersions()[path].number(0) < version;
    if (asked) {
        try {
            co_return co_await download(path, version);
        } catch (const Failure& failure) {
            log<ConfigAPIAir>().warn("loadFile: download failed", path, failure);
        }
    }
    std::optional<Failure> failed;
    for (const auto& folder : { _stored, _packaged }) {
        try {
            const auto content = unboxed(co_await folder->load(path));
            if (folder == _stored && !co_await isUsable(path, content))
                throw Err(Err::LOAD_FILE_INVALID_DATA, path);
            co_return content;
        } catch (const Failure& failure) {
            failed = failure;
        }
        // A stored file that is damaged is downloaded again before the packaged one is read, which may be much older.
        const bool needsHost = folder == _packaged || failed->code() != Err::LOAD_FILE_MISSING;
        if (!needsHost || !isConnected() || std::exchange(asked, true))
            continue;
        try {
            co_return co_await download(path, version);
        } catch (const Failure& failure) {
            failed = failure;
        }
    }
    throw Failure(*failed);
}

Promise<Value> ConfigAPIAir::download(std::string path, double version)
{
    const auto content = co_await _files->load(path);
    if (!co_await isUsable(path, unboxed(content)))
        throw Err(Err::LOAD_FILE_INVALID_DATA, path);
    const auto saving = _stored->save(content, path);
    co_await saving.silent();
    if (saving.resolved()) // else the disk may be full
        storedVersions().set(path, version);
    co_return unboxed(content);
}

Promise<bool> ConfigAPIAir::isUsable(std::string path, Value content)
{
    Value packaged;
    try {
        packaged = unboxed(co_await _packaged->load(path));
    } catch (const Failure&) {
        co_return true;
    }
    const auto isIn = [&](const Value::Entry& entry) { return content.has(entry.key); };
    co_return content.type() == packaged.type()
        && (packaged.size() == 0 || !packaged.isRecord() || std::ranges::any_of(packaged.entries(), isIn));
}

}
