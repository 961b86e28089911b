#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

namespace gallery {

using namespace ui;

// The game's colours, by their names in art/flat/club.gpl.
constexpr Color NAVY = 0x14315c, NIGHT = 0x0e2345, INK = 0x1b2433, ROYAL = 0x2668c4, SKY = 0x8ed0f2, GOLD = 0xfac83c;

// Returns a picture of the game's main atlas.
Ref<Texture> picture(const std::string& name);
// Returns a picture whose corners keep their size when it is stretched. The grid is the part between them.
ScaleGridTexture stretched(const std::string& name, const Rectangle& grid);

// Returns the picture behind the game's pages.
Ref<Texture> backdrop();

// Returns the settings of one of the game's fonts: font_white, font_black, or one of these with _small.
TextSettings letters(const std::string& font = "font_white");
// Returns a text in one of these fonts. Its box is as large as the letters.
Ref<Text> label(const std::string& text, const std::string& font = "font_white");

}
