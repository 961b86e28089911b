/*
 * Finds a picture's path from the chosen definition and the set of known files. setFiles() fills
 * that set and _a() consults it, so until a list is set the result is the path in SD.
 */
#include "framework/AssetsDefinitions.h"

#include "core/ObjectUtils.h"

namespace framework {

const std::map<std::string, double, std::less<>>& AssetsDefinitions::definitionScales()
{
    static const std::map<std::string, double, std::less<>> scales { { "LD", 0.5 }, { "SD", 1 }, { "HD", 2 } };
    return scales;
}

void AssetsDefinitions::setDefinition(std::string definition) { _definition = std::move(definition); }

double AssetsDefinitions::scaleOf(const std::string& path)
{
    // "HD/fonts/a" gives "HD" and so 2. Without a slash the whole text is looked up, which lets
    // definitionScale() pass the bare definition.
    const auto found = definitionScales().find(path.substr(0, path.find('/')));
    return found == definitionScales().end() ? 1 : found->second;
}

static std::string withoutExtension(const std::string& path) { return path.substr(0, path.rfind('.')); }

void AssetsDefinitions::setFiles(const Value& versions, const std::string& prefix)
{
    _files.clear();
    const auto files = ObjectUtils::flatten(versions);
    for (const auto& [path, version] : files.entries()) {
        if (path.starts_with(prefix))
            _files.insert(withoutExtension(path.substr(prefix.size())));
    }
}

std::string AssetsDefinitions::_a(const std::string& name) const
{
    const auto path = _definition + "/" + name;
    return _files.contains(withoutExtension(path)) ? path : "SD/" + name;
}

}
