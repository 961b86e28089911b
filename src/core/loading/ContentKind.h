#pragma once

#include "core/Forward.h"
#include "runtime/Box.h"

namespace core {

// What the bytes of a file become, and back. Texts, JSON, bytes and AMF 3 come as a Box.
struct ContentKind {
    // Runs beside the loop. Throws for bytes of another kind.
    Ref<Object> (*read)(Bytes bytes);
    // Null for what is never written.
    Bytes (*write)(const Ref<Object>& content) = nullptr;

    static const ContentKind TEXT, XML, JSON, BINARY, AMF, ATF, BITMAP, MP3;

    // Bytes for any extension that it does not know.
    static const ContentKind& of(std::string_view extension);
};

}
