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
    std::string mark; // of its content, as the store has written it
};

// In a file that nobody changes. None when it can't be searched.
std::vector<Unreached> findUnreached(const std::filesystem::path& file);

}
