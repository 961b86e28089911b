/*
 * Puts layers behind the content of a page: a fog at the bottom and, above it, a plate or a
 * picture. The add methods create them, and cover() fits those that exist to the present size, so
 * it runs after each addition, each resize and the arrival of the picture. The loading display is
 * made on first use and then reused.
 */
#include "game/view/VPage.h"

#include "framework/view/VMiniGameLoading.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

constexpr double FOG_ALPHA = 0.7;

void VPage::init()
{
    VView::init();
    title->setVisible(false);
}

void VPage::addFog()
{
    _fog = make<Quad>(100, 100, 0);
    _fog->setAlpha(FOG_ALPHA);
    insertChild(_fog, 0);
    cover();
}

void VPage::addPlate()
{
    addFog();
    _plate = make<Image>(G::theme().flatTexture);
    insertChild(_plate, 1);
    cover();
}

void VPage::addStadium()
{
    addFog();
    _stadium = make<Image>(G::assets().emptyTexture);
    _stadium->setTouchable(false);
    insertChild(_stadium, 1);
    G::assets()
        .loadTexture("page_stadium")
        .then(life(),
            [this](const Ref<Texture>& texture) {
                // Replaces the empty texture. The size of the new picture has to be taken over
                // before cover() scales it.
                _stadium->setTexture(texture);
                _stadium->readjustSize();
                cover();
            })
        .silent();
}

void VPage::showFog(bool shown)
{
    _fog->setVisible(shown);
    if (_stadium)
        showStadium(shown);
}

void VPage::showStadium(bool shown) { _stadium->setVisible(shown); }

void VPage::cover()
{
    if (_fog) {
        _fog->setSize(w(), h());
    }
    if (_plate) {
        const double margin = G::theme().gap;
        // The plate reaches one margin beyond the content on each side: with a margin of 10, an
        // inner width of 400 gives 420.
        _plate->setPosition(innerL() - margin, innerT() - margin);
        _plate->setSize(innerW() + 2 * margin, innerH() + 2 * margin);
    }
    if (_stadium) {
        _stadium->scaleOutBounds(toUint(w()), toUint(h()));
        _stadium->setPosition(half(w() - _stadium->width()), half(h() - _stadium->height()));
    }
}

void VPage::showLoading()
{
    endLoadingDelay();
    if (!_loading)
        _loading = G::theme().createLoadingModal();
    _loading->resize(w(), h());
    _loading->show();
    addChild(_loading);
}

void VPage::hideLoading()
{
    endLoadingDelay();
    if (_loading)
        _loading->hide();
}

void VPage::cleanup()
{
    VView::cleanup();
    hideLoading();
}

void VPage::resize(double width, double height)
{
    VView::resize(width, height);
    cover();
    if (_loading)
        _loading->resize(width, height);
}

}
