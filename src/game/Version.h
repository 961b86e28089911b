#pragma once

namespace game {

struct Version {
    static constexpr double version = 7.41;
    static constexpr auto buildHash = "14:46"; // a label, only shown behind the version
};

}
