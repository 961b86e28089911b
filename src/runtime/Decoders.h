#pragma once

#include "runtime/Ref.h"

#include <cstdint>
#include <functional>
#include <span>

namespace runtime {

// What makes something to show or to hear of the bytes of a file. Called beside the loop; throws for what it can't
// read.
struct Decoders {
    using Decode = std::function<Ref<Object>(std::span<const std::uint8_t>)>;

    static Decode picture;
    static Decode sound;
};

}
