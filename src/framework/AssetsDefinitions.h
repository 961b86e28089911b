#pragma once

#include "framework/AssetsCache.h"

#include <set>

namespace framework {

// Pictures come in several sizes, each in a folder of its own. What the chosen one lacks is taken from SD.
class AssetsDefinitions : public AssetsCache {
public:
    static const std::map<std::string, double, std::less<>>& definitionScales();

    // The name of the folder.
    const std::string& definition() const { return _definition; }
    void setDefinition(std::string definition);
    // Pixels to a point; 1 for a folder that is not known.
    double definitionScale() const { return scaleOf(_definition); }
    // All that there are, by path below the folders. What nobody has told of is in SD: every host has that.
    void setFiles(const Value& versions, const std::string& prefix);

protected:
    std::string _a(const std::string& name) const;
    std::string _f(const std::string& name) const { return _a("fonts/" + name); }
    // By the folder, with which a path begins.
    static double scaleOf(const std::string& path);
    // The same for all sizes.
    static std::string _s(const std::string& name) { return "sounds/" + name; }

private:
    std::string _definition = "SD";
    std::set<std::string, std::less<>> _files; // without their extensions
};

}
