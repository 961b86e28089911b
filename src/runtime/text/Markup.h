#pragma once

#include "runtime/text/TextLayout.h"

namespace runtime {

struct Markup {
    std::u32string text;
    std::vector<TextLayout::Span> spans;
};

// Reads <b>, <i>, <u>, <p>, <br>, <font color face size> and <a> with the entities of HTML's five signs and of
// numbers. Everything else is text.
Markup readMarkup(std::string_view source, const TextFormat& format);

}
