/*
 * Owns a parsed XML document. pugi's class is only declared here, so the destructor is defined
 * where that type is complete.
 */
#pragma once

#include "runtime/Object.h"

#include <memory>
#include <string>
#include <string_view>

namespace pugi {
class xml_document;
}

namespace runtime {

class Xml : public Object {
public:
    // Throws a DataError for what is not XML.
    explicit Xml(std::string_view text);
    ~Xml() override;

    const pugi::xml_document& document() const { return *_document; }
    pugi::xml_document& document() { return *_document; }
    std::string toText() const;

private:
    std::unique_ptr<pugi::xml_document> _document;
};

}
