#pragma once

#include "framework/AssetsCache.h"

#include <set>

namespace framework {

// Finds the folder of each picture. Pictures exist in several definitions (sizes), each in its own folder. If the
// chosen folder lacks a picture, the one in SD is used.
class AssetsDefinitions : public AssetsCache {
public:
    static const std::map<std::string, double, std::less<>>& definitionScales();

    // The name of the chosen definition, which is also its folder: "LD", "SD" or "HD".
    const std::string& definition() const { return _definition; }
    // To be chosen before pictures are loaded: those of another definition aren't found any more.
    void setDefinition(std::string definition);
    // Pixels per point; 1 for an unknown definition.
    double definitionScale() const { return scaleOf(_definition); }
    // Takes the list of existing files from a record of their versions by path. Only paths with the prefix count.
    // Pictures missing from the list are looked for in SD, which every host has; without a list, all are.
    void setFiles(const Value& versions, const std::string& prefix);

protected:
    // Return the path of a picture, or of a font, in the chosen folder or in SD.
    std::string _a(const std::string& name) const;
    std::string _f(const std::string& name) const { return _a("fonts/" + name); }
    // Returns the scale of the definition with whose folder the path begins.
    static double scaleOf(const std::string& path);
    // Returns the path of a sound, which is the same for all definitions.
    static std::string _s(const std::string& name) { return "sounds/" + name; }

private:
    std::string _definition = "SD";
    std::set<std::string, std::less<>> _files; // paths without prefix and extension
};

}
