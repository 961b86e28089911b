#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

namespace gallery {

using namespace ui;

// The game's colours, by their names in art/flat/club.gpl.
constexpr Color NAVY = 0x14315c, NIGHT = 0x0e2345, INK = 0x1b2433, ROYAL = 0x2668c4, SKY = 0x8ed0f2, GOLD = 0xfac83c;

// Returns a picture of the main atlas.
Ref<Texture> picture(const std::string& name);
// Returns a picture that stretches. Its grid stands in the picture's source, too.
ScaleGridTexture stretched(const std::string& name, const Rectangle& grid);

// Returns the background of every page of the game.
Ref<Texture> backdrop();

// Returns the settings of one of the game's fonts: font_white, font_black, or one of these with _small.
TextSettings letters(const std::string& font = "font_white");
// Returns a text whose box is as large as its letters.
Ref<Text> label(const std::string& text, const std::string& font = "font_white");

}
