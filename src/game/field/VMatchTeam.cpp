/*
 * Stacks a shirt, a team name and a button, and centres each in the given width. setup() ends with
 * setW(), because a new team changes the width of the name.
 */
#include "game/field/VMatchTeam.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/team/VTeamName.h"
#include "ui/Button.h"

namespace game {

void VMatchTeam::construct()
{
    Container::construct();
    auto& theme = G::theme();
    const double gap = theme.gap;
    _shirt = &add<Image>(theme.texture("shirt_blue", "misc2"));
    _name = &add<VTeamName>();
    _name->setY(_shirt->height() - 2 * gap);
    _lineUp = put(theme.createButton(G::lang().t("strategy.title"), theme.texture("icon_change")));
    _lineUp->setW(Theme::buttonMediumW);
    _lineUp->setY(_name->y() + _name->h() + gap);
    _touch = make<TouchListener>(this);
    _touch->click = [this] {
        // Reads the team at the time of the click, so a later setup() needs no new listener.
        if (_team)
            _clickFn(_team);
    };
}

void VMatchTeam::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.clickFn.applyTo(_clickFn);
    data.strategyFn.applyTo(_lineUp->click);
    _shirt->setTexture(G::theme().texture(data.dom.value() ? "shirt_blue" : "shirt_red", "misc2"));
    _name->setVisible(bool(_team));
    _name->setTeam(_team);
    _lineUp->setVisible(_lineUp->click && _team && _team->me);
    setW(w());
}

void VMatchTeam::setW(double w)
{
    Container::setW(w);
    // Makes the name as narrow as its flag and its letters, so that it can be centred.
    _name->setW(w);
    // Measured within the full width set just before, not the one left by a former team. If the
    // label starts at 30 and its letters end at 61.2, the name is 92 wide, and 14 from the left in
    // a width of 120.
    _name->setW(std::min(w, _name->label().x() + std::ceil(_name->label().textBounds().right())));
    _lineUp->setW(std::min(w, Theme::buttonMediumW));
    _shirt->setX(half(w - _shirt->width()));
    _name->setX(half(w - _name->w()));
    _lineUp->setX(half(w - _lineUp->w()));
}

}
