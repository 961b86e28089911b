/*
 * Draws a piece of gear with a row of stars along its lower edge, which setGear() adapts to the
 * level and centres again.
 */
#include "game/market/VGear.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Gear.h"
#include "ui/Image.h"

namespace game {

constexpr int STARS = 3;

void VGear::construct()
{
    Container::construct();
    _image = &add<Image>(G::theme().texture("gear_shoes"));
    _stars = &add<Container>();
    for (int i = 0; i < STARS; ++i)
        _stars->add<Image>(G::theme().texture("icon_small_quality")).setScale(0.5);
    _stars->setW(_image->width());
    layOutStars();
}

void VGear::setGear(Ref<Gear> gear)
{
    _gear = std::move(gear);
    _image->setTexture(G::theme().texture("gear_" + _gear->type));
    _image->setColor(_gear->level < 0 ? BLACK : WHITE); // a silhouette of what the club lacks
    // Level -1 shows no star, level 0 the first one, and level 2 or more all three.
    for (int i = 0; i < STARS; ++i)
        _stars->children()[std::size_t(i)]->setVisible(_gear->level >= i);
    // The number of visible stars may have changed, so the row has to be centred anew.
    layOutStars();
}

void VGear::layOutStars()
{
    LayoutHorizontal(*_stars, 0, "center").update();
    _stars->setY(_image->height() - _stars->height());
}

}
