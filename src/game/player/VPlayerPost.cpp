/*
 * Draws a label over a background image and looks up both by the post's code in the two static
 * tables.
 */
#include "game/player/VPlayerPost.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

void VPlayerPost::construct()
{
    Container::construct();
    _background = &add<Image>(G::theme().texture("position_background"));
    _label = put(G::theme().createTextBlack()).get();
    _label->setSize(_background->width(), _background->height());
}

static std::string find(const VPlayerPost::ByPost& table, const std::string& post, const std::string& otherwise)
{
    const auto found = table.find(post);
    return found == table.end() ? otherwise : found->second;
}

void VPlayerPost::setPost(std::string post)
{
    _post = std::move(post);
    // The tables are read at each call, so a changed table affects a badge only from its next
    // setPost().
    _label->setText(find(NAMES, _post, _post));
    setBackgroundColor(find(COLORS, _post, ""));
}

void VPlayerPost::setBackgroundColor(const std::string& color)
{
    // "blue" gives "position_background_blue", so a colour in the table needs a texture of that
    // name.
    _background->setTexture(G::theme().texture("position_background" + (color.empty() ? "" : "_" + color)));
}

}
