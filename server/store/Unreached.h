#pragma once

#include "server/Forward.h"

#include <filesystem>
#include <string>
#include <vector>

namespace server {

// A record that no call can reach any more.
struct Unreached {
    std::string kind;
    std::string id;
    std::string mark; // checksum of the content
};

// Searches a file that nobody changes meanwhile. Returns nothing when the search fails.
std::vector<Unreached> findUnreached(const std::filesystem::path& file);

}
