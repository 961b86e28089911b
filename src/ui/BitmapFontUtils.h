#pragma once

#include "runtime/Xml.h"
#include "ui/Forward.h"

// Edits descriptions of bitmap fonts before they are registered. The given one stays as it is.
namespace ui::BitmapFontUtils {

// 0 changes nothing.
struct Adjustment {
    int xadvance = 0; // more, but for blanks
    int yoffset = 0; // more
    int spaceWidth = 0;
};
Ref<Xml> adjustXML(const Xml& font, const Adjustment& adjustment);
// For a picture of another size.
Ref<Xml> scaleFontXML(const Xml& font, double scale);

}
