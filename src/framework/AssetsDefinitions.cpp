#include "framework/AssetsDefinitions.h"

namespace framework {

const std::map<std::string, double, std::less<>>& AssetsDefinitions::definitionScales()
{
    static const std::map<std::string, double, std::less<>> scales { { "LD", 0.5 }, { "SD", 1 }, { "HD", 2 } };
    return scales;
}

void AssetsDefinitions::setDefinition(std::string definition)
{
    const auto& scales = definitionScales();
    const auto found = scales.find(definition);
    _scale = found == scales.end() ? 1 : found->second;
    _definition = std::move(definition);
}

}
