/*
 * Defines the kinds of content as pairs of plain functions, and chooses one by file extension.
 * Readers take the bytes over and return an object; writers get such an object back and produce
 * bytes. The functions keep no state, so a loader can pass one to another thread without passing
 * itself.
 */
#include "core/loading/ContentKind.h"

#include "core/Err.h"
#include "runtime/Amf.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "runtime/Text.h"
#include "runtime/Xml.h"
#include "runtime/gpu/Bitmap.h"
#include "runtime/sound/Sound.h"

#include <map>
#include <stdexcept>

namespace core {

static Bytes bytesOf(std::string_view text) { return { text.begin(), text.end() }; }

// Shared by BINARY and ATF, whose boxes hold bytes.
static Bytes writeBytes(const Ref<Object>& content)
{
    const auto value = unboxed(content);
    return { value.bytes().begin(), value.bytes().end() };
}

const ContentKind ContentKind::TEXT {
    [](Bytes bytes) { return boxed(asText(bytes)); },
    [](const Ref<Object>& content) { return bytesOf(unboxed(content).text()); },
};

// Writing needs an Xml object: the cast throws std::bad_cast for another type.
const ContentKind ContentKind::XML {
    [](Bytes bytes) -> Ref<Object> { return make<Xml>(asText(bytes)); },
    [](const Ref<Object>& content) { return bytesOf(dynamic_cast<const Xml&>(*content).toText()); },
};

const ContentKind ContentKind::JSON {
    [](Bytes bytes) { return boxed(readJson(asText(bytes))); },
    [](const Ref<Object>& content) { return bytesOf(writeJson(unboxed(content))); },
};

const ContentKind ContentKind::BINARY {
    [](Bytes bytes) { return boxed(std::move(bytes)); },
    writeBytes,
};

const ContentKind ContentKind::AMF {
    [](Bytes bytes) { return boxed(readAmf(bytes)); },
    [](const Ref<Object>& content) { return writeAmf(unboxed(content)); },
};

const ContentKind ContentKind::ATF {
    [](Bytes bytes) {
        // Looks at the bytes before they are moved into the box. Only this mark is tested; the
        // rest stays undecoded.
        if (!asText(bytes).starts_with("ATF"))
            throw Err(Err::LOAD_FILE_INVALID_DATA);
        return boxed(std::move(bytes));
    },
    writeBytes,
};

const ContentKind ContentKind::BITMAP { [](Bytes bytes) -> Ref<Object> {
    try {
        return Bitmap::decode(std::move(bytes));
    } catch (const DataError&) {
        // Turned into an Err, whose code LoaderBase::convert() keeps when it adds the address.
        throw Err(Err::LOAD_FILE_INVALID_DATA);
    }
} };

const ContentKind ContentKind::MP3 { [](Bytes bytes) -> Ref<Object> { return Sound::decode(bytes); } };

// The result is a reference to one of the constants, not a copy, because loaders recognise a kind
// by its address. The search is exact, so "PNG" would give BINARY.
const ContentKind& ContentKind::of(std::string_view extension)
{
    static const std::map<std::string_view, const ContentKind*> KINDS {
        { "jpg", &BITMAP },
        { "png", &BITMAP },
        { "fnt", &XML },
        { "xml", &XML },
        { "atf", &ATF },
        { "amf", &AMF },
        { "mp3", &MP3 },
        { "json", &JSON },
        { "txt", &TEXT },
        { "atlas", &TEXT },
    };
    const auto found = KINDS.find(extension);
    return found == KINDS.end() ? BINARY : *found->second;
}

}
