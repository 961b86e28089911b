#pragma once

#include "core/Forward.h"
#include "runtime/Box.h"

namespace core {

// Turns the bytes of a file into an object, and back. Texts, JSON, bytes and AMF 3 become a Box.
struct ContentKind {
    // Runs on another thread. Throws if the bytes are not of this kind.
    Ref<Object> (*read)(Bytes bytes);
    // Null for kinds that are never written.
    Bytes (*write)(const Ref<Object>& content) = nullptr;

    static const ContentKind TEXT, XML, JSON, BINARY, AMF, ATF, BITMAP, MP3;

    // The extension is in lower case, without the dot. Returns BINARY for an unknown one.
    static const ContentKind& of(std::string_view extension);
};

}
