#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

namespace gallery {

using namespace ui;

// The game's colours, by their names in art/flat/club.gpl.
constexpr Color NAVY = 0x14315c, NIGHT = 0x0e2345, INK = 0x1b2433, ROYAL = 0x2668c4, SKY = 0x8ed0f2, GOLD = 0xfac83c;

// The pictures of the main atlas.
Ref<Texture> picture(const std::string& name);
// One that stretches. Its grid stands in its source, too.
ScaleGridTexture stretched(const std::string& name, const Rectangle& grid);

// What lies behind every page of the game.
Ref<Texture> backdrop();

// One of the game's fonts: font_white, font_black, or one of them with _small.
TextSettings letters(const std::string& font = "font_white");
// As large as its text.
Ref<Text> label(const std::string& text, const std::string& font = "font_white");

}
