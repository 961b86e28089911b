/*
 * Edits a font description by copying its XML and walking through the copy with a function that
 * changes attributes in place. adjustXML() changes only "char" elements, while scaleFontXML() goes
 * by attribute names, whatever the element.
 */
#include "ui/BitmapFontUtils.h"

#include "runtime/Numbers.h"

#include <pugixml.hpp>

#include <algorithm>

namespace ui {

// Returns a copy of the font, after calling the function for each of its elements.
template <class F> static Ref<Xml> changed(const Xml& font, const F& change)
{
    struct Walker : pugi::xml_tree_walker {
        explicit Walker(const F& call)
            : change(call)
        {
        }
        bool for_each(pugi::xml_node& node) override
        {
            change(node);
            // Returning false would end the walk at this node.
            return true;
        }
        const F& change;
    } walker(change);
    auto copy = make<Xml>(font.toText());
    copy->document().traverse(walker);
    return copy;
}

Ref<Xml> BitmapFontUtils::adjustXML(const Xml& font, const Adjustment& adjustment)
{
    // The attribute is a handle into the document, so assigning to this copy changes the node. A
    // missing or empty attribute is left alone.
    const auto add = [](pugi::xml_attribute attribute, int more) {
        if (more && *attribute.value())
            attribute = parseInt(attribute.value()) + more;
    };
    return changed(font, [&](pugi::xml_node letter) {
        constexpr int TAB = 9, SPACE = 32;
        if (std::string_view(letter.name()) != "char")
            return;
        const int id = parseInt(letter.attribute("id").value());
        if (!adjustment.ignoreWhiteSpaces || (id != SPACE && id != TAB))
            add(letter.attribute("xadvance"), adjustment.xadvance);
        add(letter.attribute("yoffset"), adjustment.yoffset);
        // Comes after the addition, so that it wins: with xadvance 2 and spaceWidth 8, a space
        // advances by 8, even if ignoreWhiteSpaces is false.
        if (id == SPACE && adjustment.spaceWidth)
            letter.attribute("xadvance") = adjustment.spaceWidth;
    });
}

Ref<Xml> BitmapFontUtils::scaleFontXML(const Xml& font, double scale)
{
    constexpr std::string_view LENGTHS[] { "size", "lineHeight", "scaleW", "scaleH", "x", "y", "width", "height",
        "xoffset", "yoffset", "xadvance", "amount" };
    return changed(font, [&](pugi::xml_node node) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            // Rounds down, below zero too: at a scale of 0.5, a width of 25 becomes 12 and a
            // yoffset of -3 becomes -2.
            if (std::ranges::find(LENGTHS, attribute.name()) != std::end(LENGTHS))
                attribute = toInt(std::floor(parseInt(attribute.value()) * scale));
        }
    });
}

}
