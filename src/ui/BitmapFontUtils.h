#pragma once

#include "runtime/Xml.h"
#include "ui/Forward.h"

// Edits descriptions of bitmap fonts before they are registered. Each function returns a changed copy.
namespace ui::BitmapFontUtils {

// Changes to a bitmap font, in pixels. 0 leaves a value unchanged.
struct Adjustment {
    int xadvance = 0; // added to the advance of each letter
    int yoffset = 0; // added to the offset of each letter
    int spaceWidth = 0; // the new advance of a space
    bool ignoreWhiteSpaces = true; // spaces and tabs don't get the additional advance
};
Ref<Xml> adjustXML(const Xml& font, const Adjustment& adjustment);
// Scales all lengths of the font, for a picture of another size.
Ref<Xml> scaleFontXML(const Xml& font, double scale);

}
