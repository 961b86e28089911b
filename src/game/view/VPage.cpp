#include "game/view/VPage.h"

#include "framework/view/VMiniGameLoading.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

constexpr double FOG_ALPHA = 0.7;

void VPage::addFog()
{
    _fog = make<Quad>(100, 100, 0);
    _fog->setAlpha(FOG_ALPHA);
    insertChild(_fog, 0);
    _fog->setWidth(w());
    _fog->setHeight(h());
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
    if (_fog) {
        _fog->setWidth(width);
        _fog->setHeight(height);
    }
    if (_loading)
        _loading->resize(width, height);
}

}
