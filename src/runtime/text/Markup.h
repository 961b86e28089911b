#pragma once

#include "runtime/text/TextLayout.h"

namespace runtime {

struct Markup {
    std::u32string text;
    std::vector<TextLayout::Span> spans;
};

// Reads the tags <b>, <i>, <u>, <p>, <br>, <font color face size> and <a>, which only underlines, and entities such as
// &amp; and &#38;. Everything else is text.
Markup readMarkup(std::string_view source, const TextFormat& format);

}
