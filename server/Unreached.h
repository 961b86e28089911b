#pragma once

#include "server/Forward.h"

#include <filesystem>
#include <string>
#include <vector>

namespace server {

// A record that no call can get to any more.
struct Unreached {
    std::string kind;
    std::string id;
};

// In a file that nobody changes. None when it can't be searched.
std::vector<Unreached> findUnreached(const std::filesystem::path& file);

}
