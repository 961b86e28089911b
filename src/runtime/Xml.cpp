/*
 * Parses text into a pugixml document and writes it back; a failed parse throws out of the
 * constructor, so no half-read object remains.
 */
#include "runtime/Xml.h"

#include "runtime/DataError.h"

#include <pugixml.hpp>
#include <sstream>

namespace runtime {

Xml::Xml(std::string_view text)
    : _document(std::make_unique<pugi::xml_document>())
{
    const auto result = _document->load_buffer(text.data(), text.size());
    if (!result)
        throw DataError(std::string("Not XML: ") + result.description());
}

Xml::~Xml() = default;

std::string Xml::toText() const
{
    std::ostringstream text;
    _document->save(text);
    return text.str();
}

}
