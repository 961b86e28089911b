/*
 * Places a flag and a name side by side, the name taking the width that the flag leaves. setTeam()
 * fills both but doesn't place them; setW() does.
 */
#include "game/team/VTeamName.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"

namespace game {

void VTeamName::construct()
{
    Container::construct();
    _flag = &add<VFlag>();
    _label = put(createLeft(G::theme().textSettingsWhite)).get();
    _label->setHeight(_flag->h());
    setH(_flag->h());
}

void VTeamName::setTeam(const Ref<Team>& team)
{
    _flag->setVisible(bool(team));
    _flag->setCountry(team ? team->country : "");
    _label->setText(team ? team->name() : "");
    _label->setColor(team ? team->color() : WHITE);
}

void VTeamName::setW(double w)
{
    Container::setW(w);
    // With a w of 200, a flag of 30 and a gap of 10, the label is 160 wide. It starts at 40, or at
    // 0 with alignRight, where the flag is at 170. A flag without width needs no gap.
    const double room = _flag->w() > 0 ? _flag->w() + G::theme().gap : 0;
    _flag->setX(alignRight ? w - _flag->w() : 0);
    _label->setX(alignRight ? 0 : room);
    _label->setWidth(std::max(0.0, w - room));
}

}
