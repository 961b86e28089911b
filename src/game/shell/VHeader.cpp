/*
 * Builds a bar from two buttons, two currency counters and the next match, decides which parts are
 * visible, and lays them out for a given width. construct() creates the parts and fixes the
 * height, setup() merges new data into the kept state and derives the visibility from that state,
 * and setW() places the parts. setup() leaves the next match alone, so callers reach it through
 * nextMatch().
 */
#include "game/shell/VHeader.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/shell/VNextMatch.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "ui/Button.h"

namespace game {

constexpr int SHADOW = 5; // height of the shadow, which lies over the page

void VHeader::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _background = &add<Image>(theme.texture("header_background"));
    setH(_background->height() - SHADOW);
    _money = &add<VHeaderCurrency>("money");
    _premium = &add<VHeaderCurrency>("premium");
    const auto addButton = [&](const std::string& picture, const char* name) {
        const auto button
            = put(theme.createButtonImage({}, theme.texture(picture + "_up"), theme.texture(picture + "_down")));
        button->setName(name);
        return button;
    };
    _backButton = addButton("button_red_left", "back");
    _closeButton = addButton("button_red_cross", "home");
    _nextMatch = &add<VNextMatch>();
    _nextMatch->setVisible(false);
    setup({});
}

void VHeader::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.full.applyTo(_full);
    data.backFn.applyTo(_backButton->click);
    data.closeFn.applyTo(_closeButton->click);
    data.moneyFn.applyTo(_money->click);
    data.premiumFn.applyTo(_premium->click);

    // Tests the kept state instead of `data`, so a call that gives only some fields still gets the
    // right visibility from the earlier ones.
    _backButton->setVisible(_full && _backButton->click);
    _closeButton->setVisible(_full && _closeButton->click);
    for (auto* shown : each(_background, _money, _premium))
        shown->setVisible(_full);
    if (!_team)
        return;
    _onMoney = _team->signalMoneyChanged.listen(shown(), [this] { showMoney(); });
    showMoney();
}

void VHeader::showMoney()
{
    _money->setTextLabel(G::lang().numberShort(_team->money()));
    _premium->setTextLabel(G::lang().number(_team->premium()));
}

void VHeader::setW(double w)
{
    Container::setW(w);
    const double gap = G::theme().gap;
    _background->setWidth(w);
    _backButton->setX(gap);
    _closeButton->setX(w - _closeButton->w() - gap);

    // Comes before the counters, because their free space is measured from the x() of this part
    // and of the buttons.
    _nextMatch->setX(half(w - _nextMatch->w()));
    // The counters stand on both sides of the next match.
    const auto center = [](VHeaderCurrency& counter, double left, double right) {
        // With left = 100, right = 300 and a counter 80 wide, 120 remain free, so the counter
        // starts at 100 + 60 = 160.
        counter.setX(left + half(right - left - counter.w()));
    };
    center(*_money, _backButton->x() + _backButton->w() + gap, _nextMatch->x() - gap);
    center(*_premium, _nextMatch->x() + _nextMatch->w() + gap, _closeButton->x() - gap);
    // h() excludes the shadow, so the parts are centred on the bar itself.
    for (auto* part : each<Button>(_backButton, _closeButton, _money, _premium, _nextMatch))
        part->setY(half(h() - part->h()));
}

}
