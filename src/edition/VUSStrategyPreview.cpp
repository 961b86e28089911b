/*
 * Shows the picture of a play, centred on a plain background and scaled to fit. setup() and
 * resize() both end in place(), so the play and the size may come in either order.
 */
#include "edition/VUSStrategyPreview.h"

#include "edition/USTheme.h"
#include "game/G.h"
#include "ui/Image.h"

#include <numbers>

namespace edition {

constexpr double MARGIN = 20;

void VUSStrategyPreview::construct()
{
    Container::construct();
    _background = &add<Image>(G::theme().flatTexture);
    _picture = &add<Image>();
}

void VUSStrategyPreview::setup(const Data& data)
{
    data.strategy.applyTo(_strategy);
    data.rtl.applyTo(_rtl);
    data.rotate180.applyTo(_rotate180);
    _picture->setTexture(_strategy ? static_cast<USTheme&>(G::theme()).playPicture(_strategy) : nullptr);
    place();
}

void VUSStrategyPreview::resize(double width, double height)
{
    Container::resize(width, height);
    _background->setSize(width, height);
    place();
}

void VUSStrategyPreview::place()
{
    const auto& texture = _picture->texture();
    // Without a picture, or without room inside the margins, the former placement stays.
    if (!texture || !(w() > 2 * MARGIN && h() > 2 * MARGIN))
        return;
    // The smaller ratio keeps the whole picture inside: 400 by 200 in a box of 240 by 240 gives
    // min(200 / 400, 200 / 200) = 0.5.
    const double scale = std::min((w() - 2 * MARGIN) / texture->width(), (h() - 2 * MARGIN) / texture->height());
    // Undoes the former turn before the picture is measured and placed anew.
    _picture->setRotation(0);
    _picture->readjustSize();
    _picture->alignPivot();
    _picture->setScaleX(_rtl ? -scale : scale);
    _picture->setScaleY(scale);
    _picture->setRotation(_rotate180 ? std::numbers::pi : 0);
    _picture->setPosition(w() / 2, h() / 2);
}

}
