#pragma once

#include "framework/AssetsCache.h"

namespace framework {

// Pictures come in several sizes, each in a folder of its own.
class AssetsDefinitions : public AssetsCache {
public:
    static const std::map<std::string, double, std::less<>>& definitionScales();

    // The name of the folder.
    const std::string& definition() const { return _definition; }
    void setDefinition(std::string definition);
    // Pixels to a point; 1 for a folder that is not known.
    double definitionScale() const { return _scale; }

protected:
    std::string _a(const std::string& name) const { return _definition + "/" + name; }
    std::string _f(const std::string& name) const { return _definition + "/fonts/" + name; }
    // The same for all sizes.
    static std::string _s(const std::string& name) { return "sounds/" + name; }

private:
    std::string _definition = "SD";
    double _scale = 1;
};

}
