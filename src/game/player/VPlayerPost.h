#pragma once

#include <functional>
#include <map>
#include <string>

namespace game {

// The badge of a player's post.
class VPlayerPost {
public:
    using ByPost = std::map<std::string, std::string, std::less<>>;
    static inline ByPost COLORS;
    static inline ByPost NAMES; // for those that don't show their code
};

}
