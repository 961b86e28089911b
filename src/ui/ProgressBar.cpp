/*
 * Shows a bar inside a clip container and uncovers it from the left with a mask, so that the bar
 * keeps its full width at any progress.
 */
#include "ui/ProgressBar.h"

namespace ui {

ProgressBar::ProgressBar()
    : _clip(make<Container>())
    , _mask(make<Quad>(1, 1))
{
    addChild(_clip);
}

void ProgressBar::addBar(Ref<DisplayObject> bar)
{
    _bar = _clip->put(std::move(bar));
    setForeground(_bar);
}

void ProgressBar::updateWidth()
{
    Progress::updateWidth();
    if (!_bar)
        return;
    // The bar is also the foreground, which the base has just stretched to the full width. This
    // replaces that.
    _bar->setX(spacingBar.marginL);
    _bar->setWidth(std::max(0.0, w() - spacingBar.marginH()));
}

void ProgressBar::updateHeight()
{
    Progress::updateHeight();
    if (!_bar)
        return;
    _bar->setY(spacingBar.marginT);
    _bar->setHeight(std::max(0.0, h() - spacingBar.marginV()));
}

void ProgressBar::update()
{
    _clip->setVisible(progress() > 0);
    const bool partly = _bar && progress() < 1;
    _clip->setMask(partly ? _mask : nullptr);
    if (!partly)
        return;
    _mask->setPosition(spacingBar.marginL, spacingBar.marginT);
    // At progress 0.5, a width of 210 with margins of 5 on either side gives a mask 100 wide.
    _mask->setSize(std::max(0.0, progress() * (w() - spacingBar.marginH())), std::max(0.0, h() - spacingBar.marginV()));
}

}
